import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { FlyCionCtrl } from '@/core/widgets/FlyCionCtrl';
import { ScreenShot } from '@/core/widgets/ScreenShot';
import { type GameNode, randomInt, registerComponent, world } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type EnvelopeLink, RedEnvelopeModel as envelopes } from '@/rewards/RedEnvelopeModel';
import { InviteContent } from '@/social/invite/InviteContent';
import { shareLinks } from '@/social/invite/ShareInviteManager';
import { shareLink } from '@/social/invite/shareLink';
import { textOf } from '@/text';

const WAITING = { showDelay: 3, closeTime: 30 };
/** Coins that fly as one. */
const HANDFUL = 200;
/** How the analytics name a share. */
const SHARED = 1000000;
const TITLES = ['HB_Share_Title1', 'HB_Share_Title2'];

const windows = () => UIManager.getInstance();
const own = () => Number(MirvoFacade.getCore().playerInfo.uin);

/** An envelope with coins: shared with friends, and opened when one has joined. */
export class RedEnvelopePanel extends UIBaseWindow {
  _BtnOpen!: GameNode;
  _BtnShare!: GameNode;
  _Tips!: GameNode;
  _Text1!: GameNode;
  _Text3!: GameNode;
  /** Pictures to share; hidden. */
  _ShareImages!: GameNode;

  /** The friend's envelope that the player came for. */
  private link?: EnvelopeLink;
  /** An envelope that was made here and that no answer has told of yet. */
  private made = '';

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.init, MessageIDS.MsgID_InitRedEnvelopePanel);
    MessageCenter.addListen(this, this.onReconnect, MessageIDS.MsgID_OnHandleReconnectSucc);
  }

  /** The player has shared his envelope in another application: a friend may have joined meanwhile. */
  private onReconnect(): void {
    const isOwn = () => this.isValid && this.node.active && !this.link;
    if (isOwn()) envelopes.reqQueryRedEvnelopeInfo((_result, answer) => answer && isOwn() && this.init());
  }

  override ShowWindow(link?: EnvelopeLink, callback?: (window: GameNode) => void): void {
    super.ShowWindow(link, callback);
    this.init(link);
  }

  private init(link?: EnvelopeLink): void {
    this.link = link;
    this.made = '';
    this.initUI();
  }

  private initUI(): void {
    const [num1, num2] = envelopes.getRewardedRegion();
    if (num1 === undefined || num2 === undefined) {
      this.close();
      return;
    }
    const isReady = envelopes.hasRewarded();
    const hasOne = this.made !== '' || envelopes.getRedEnvelopeInfo() !== undefined;
    const isWaiting = !isReady && hasOne && envelopes.getPartInNum() === 0;
    this._BtnOpen.active = isReady;
    this._BtnShare.active = !isReady;
    this._Tips.active = isWaiting;
    this._Text1.active = !isWaiting;
    setText(this._Text1, textOf(`RedEnvelope.${this.invitation(isReady)}`));
    setText(this._Text3, textOf('RedEnvelope.HB_Coins_Tips', { num1, num2 }));
  }

  private invitation(isReady: boolean): string {
    const friends = envelopes.getPartInNum();
    const isFriends = this.link !== undefined && this.link.SrcUin !== own();
    if (isFriends || (friends === 0 && isReady)) return 'HB_Can_Open_Tips';
    if (friends === 0) return 'HB_Open_Require';
    return friends === 1 ? 'HB_Join_One' : 'HB_Join_More';
  }

  // Opening

  _onBtnOpenTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    const envelope = this.link ?? { Token: envelopes.getToken(), SrcUin: own() };
    windows().showLoading(WAITING);
    envelopes.reqGetRedEvnelopeReward(envelope, (_result, answer) => {
      windows().hideLoading();
      const [reward] = answer?.ResultID.tvalue === 0 ? answer.RewardItem.tvalue : [];
      if (answer && !reward) toast(textOf('RedEnvelope.HB_Collect_Fail'));
      else if (reward) {
        const itemNum = reward.Num.tvalue;
        const rewardInfo = [{ itemId: reward.ID.tvalue, itemNum }];
        windows().CommonOpenReceiveAwardPanel({ rewardInfo, callback: () => playFlyCoin(itemNum) });
      }
      envelopes.reqQueryRedEvnelopeInfo(() => this.refreshUI());
    });
  }

  /** Shows the player's own envelopes, as long as there is something to do with them. */
  private refreshUI(): void {
    if (!this.node.active) return;
    if (envelopes.hasShareCount() || envelopes.hasRewarded()) this.init();
    else this.close();
  }

  // Sharing

  _onBtnShareTouchEnd(): void {
    const token = this.made || envelopes.getToken();
    if (token) this.inviteFriend(token);
    else if (!envelopes.hasShareCount()) toast(textOf('RedEnvelope.HB_Collect_Fail'));
    else {
      windows().showLoading(WAITING);
      envelopes.reqGenRedEvnelopeData((_result, answer) => {
        windows().hideLoading();
        this.made = answer?.ResultID.tvalue === 0 ? answer.Token.tvalue : '';
        if (!this.made) toast(textOf('AlertText.Common_Netword_Fail_timeout'));
        else if (this.node.active) {
          this.initUI();
          this.inviteFriend(this.made);
        }
      });
    }
  }

  private inviteFriend(token: string): void {
    if (!host.isInstantGame() && !UITool.isAndroid()) return;
    shareLink({
      shareParams: InviteContent.redEnvelope(token),
      page: shareLinks.LUCKY_BAG,
      picture: () => {
        const picture = pick(this._ShareImages.children);
        return picture && ScreenShot.getShareDataURL(picture);
      },
      text: textOf(`RedEnvelope.${pick(TITLES)}`),
    });
    reportEvent('custom_invite_act');
    reportEvent('custom_invite_act_facebook');
    envelopes.reportABTest(SHARED, ShareSubTypes.SST_RedEnvelope);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    if (this.link) envelopes.reqQueryRedEvnelopeInfo();
    this.link = undefined;
  }
}

const pick = <Item>(items: readonly Item[]): Item | undefined => items[randomInt(0, items.length - 1)];

function playFlyCoin(amount: number): void {
  const counter = world.canvas?.findDeep('CoinIconSpr');
  if (!counter) return;
  const parts = Math.ceil(amount / HANDFUL);
  FlyCionCtrl.getInstance().playMoveCion(amount / parts, parts, { x: 0, y: 0 }, counter, () =>
    OnOnlyRefreshCoins(),
  );
}

registerComponent('RedEnvelopePanel', RedEnvelopePanel);
