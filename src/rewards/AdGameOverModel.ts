import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { toast } from '@/core/ui/toast';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  type CRspGetADRewardMsgPara,
  MSGID_C2S_TARVO_GET_AD_REWARD,
  MSGID_C2S_TARVO_REQ_AD_INFO,
} from '@/protocol/lobby/ads';
import type { TCMD_NOTIFY_SETTLE_RESULT } from '@/protocol/logic';
import { TLV_TYPE } from '@/protocol/logic/enums';
import { textOf } from '@/text';
import { AdConfirmKey } from './AdsModel';
import { adOffer, asksFirst } from './adOffers';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The hall has told what a video after the match gives. */
    MatchVideoTold: undefined;
    /** The player has the reward of the video after a match. */
    GameOverGetAdRewarded: undefined;
  }
}

/** What a video gives. */
export interface AdReward {
  ItemID: number;
  ItemCount: number;
}

type Rewarded = Pick<InstanceType<typeof CRspGetADRewardMsgPara>, 'RewardInfoList'>;

const hall = () => MirvoFacade.getHallManager();

/** The rewarded video after an online match: the game server gives leave for it, and the hall pays. */
class AdGameOver {
  /** The game server's leave to watch it; empty when there is none. */
  token = '';
  /** Videos that are left today. */
  private leftNum = 0;
  private rewards: AdReward[] = [];
  private hasAdConfirmAlert = false;

  constructor() {
    MessageCenter.addListen(this, this.clearMsgInfo, MessageIDS.MsgID_ChangeSceneEnd);
  }

  /** Takes the leave from the settlement of a match. */
  handleTLVInfo({ TLVInfo }: InstanceType<typeof TCMD_NOTIFY_SETTLE_RESULT>): void {
    const unit = TLVInfo.tvalue.find(({ Type }) => Type.tvalue === TLV_TYPE.EM_DOWN_TLV_SETTLE_AD_INFO);
    const token = unit?.Value.SettleADInfo.Token.tvalue;
    if (token === undefined || token === this.token) return;
    this.clearMsgInfo();
    this.token = token;
    if (token) this.cReqADInfoMsgPara();
  }

  /** Forgets the last match. */
  clearMsgInfo(): void {
    this.token = '';
    this.leftNum = 0;
    this.rewards = [];
  }

  private cReqADInfoMsgPara(): void {
    const { token } = this;
    hall().reqGameOverADMsgPara(MSGID_C2S_TARVO_REQ_AD_INFO, token, (_result, answer) => {
      if (answer?.ResultID.tvalue !== 0 || token !== this.token) return;
      this.leftNum = answer.LeftNum.tvalue;
      this.keep(answer);
      MessageCenter.sendMessage('MatchVideoTold');
    });
  }

  /** Takes the reward of a video that was watched with this leave. The player may have left its match by now. */
  cRepGetADRewardMsgPara(token: string): void {
    hall().reqGameOverADMsgPara(MSGID_C2S_TARVO_GET_AD_REWARD, token, (_result, answer) => {
      if (!answer) return; // the line was lost: the player hears what has become of it
      if (answer.ResultID.tvalue !== 0) toast(textOf('DailyBonus.Lobby_Bonus_collect_failed'));
      else if (token === this.token) {
        this.keep(answer);
        MessageCenter.sendMessage(MessageIDS.MsgID_GameOverGetAdRewarded);
      } else OnOnlyRefreshCoins();
    });
  }

  private keep({ RewardInfoList }: Rewarded): void {
    this.rewards = RewardInfoList.tvalue.map(({ ItemID, ItemCount }) => ({
      ItemID: ItemID.tvalue,
      ItemCount: ItemCount.tvalue,
    }));
  }

  /** Whether the player may watch a video for the match that he has won or lost. */
  isShowAdEntry(hasWon = true): boolean {
    const offer = adOffer(hasWon ? 'SettleWin' : 'SettleLose');
    const isShown = offer !== undefined && this.leftNum > 0 && this.getRewardNum() > 0;
    this.hasAdConfirmAlert = isShown && asksFirst(offer, AdConfirmKey.SETTLE_AUTO);
    return isShown;
  }

  /** Whether the player is asked before the video. */
  isConfirmAlert = (): boolean => this.hasAdConfirmAlert;

  getRewardInfo = (): AdReward | undefined => this.rewards[0];
  getRewardNum = (): number => this.rewards[0]?.ItemCount ?? 0;
}

const model = new AdGameOver();

export const AdGameOverModel = { getInstance: () => model };
