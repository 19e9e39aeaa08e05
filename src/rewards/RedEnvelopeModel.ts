import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { environment } from '@/engine';
import type { Done } from '@/hall/send';
import { AbTestModel } from '@/login/AbTestModel';
import { SNSReport } from '@/login/reports/SNSReport';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  type CRspGenRedEvnelopeData,
  type CRspGetRedEvnelopeReward,
  type CRspQueryRedEvnelopeInfo,
  E_RED_ENVELOPE_STATUS,
  E_TEST_PLAN,
} from '@/protocol/lobby/welfare';
import { textOf } from '@/text';

/** Whose envelope it is, and which. */
export interface EnvelopeLink {
  SrcUin: number;
  Token: string;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The link that a friend has shared, when the player came by one. */
    WindowID_RedEnvelopePanel: EnvelopeLink | undefined;
  }
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The window is to show a friend's envelope. */
    InitRedEnvelopePanel: EnvelopeLink;
  }
}

type State = InstanceType<typeof CRspQueryRedEvnelopeInfo>;
type Switch = 'isOpen' | 'isShowIcon' | 'isAutoAlert';

/** This activity's number at the welfare service. */
const ConfigID = 4520001;

const hall = () => MirvoFacade.getHallManager();
const own = () => Number(MirvoFacade.getCore().playerInfo.uin);
const group = () => AbTestModel.getAbTestType(ConstDefine.AbTestId.RedEnvelope);

/** Envelopes with coins: whoever shares one can open it when a friend has joined, and so can the friend. */
class RedEnvelopes {
  /** The latest answer: of the player's envelopes, or of the friend whose link he followed. */
  private state?: State;
  /** The latest question was not answered: nothing is known of any envelope, and the counts are the old ones. */
  private hasFailed = false;
  /** The first envelope that can be opened, or else the first of all. */
  private index = 0;
  private isOwn = false;

  private get envelopes() {
    return this.hasFailed ? [] : (this.state?.RedEnvelopeInfo.tvalue ?? []);
  }

  /** Asks for the player's own envelopes. */
  reqQueryRedEvnelopeInfo(done?: Done<State>): void {
    this.query({ SrcUin: own(), Token: '' }, true, done);
  }

  private query(link: EnvelopeLink, isOwn: boolean, done?: Done<State>): void {
    this.isOwn = isOwn;
    const ask = { ConfigID, ...link, TestType: this.getABType() };
    hall().reqQueryRedEvnelopeInfo(ask, (result, answer) => {
      this.hasFailed = answer?.ResultID.tvalue !== 0;
      if (!this.hasFailed) this.state = answer;
      this.index = Math.max(
        0,
        this.envelopes.findIndex(({ Status }) => Status.tvalue === READY),
      );
      if (this.isOwn) MessageCenter.sendMessage(MessageIDS.MsgID_UpdateRedEnvelope);
      done?.(result, answer);
    });
  }

  /** Makes an envelope to share. */
  reqGenRedEvnelopeData(callback: Done<InstanceType<typeof CRspGenRedEvnelopeData>>): void {
    hall().reqGenRedEvnelopeData({ ConfigID, TestType: this.getABType(), callback });
  }

  /** Opens an envelope. */
  reqGetRedEvnelopeReward(
    link: EnvelopeLink,
    done: Done<InstanceType<typeof CRspGetRedEvnelopeReward>>,
  ): void {
    hall().reqGetRedEvnelopeReward({ ConfigID, ...link, TestType: this.getABType() }, done);
  }

  getRedEnvelopeInfo = () => this.envelopes[this.index];
  getToken = (): string => this.getRedEnvelopeInfo()?.Token.tvalue ?? '';
  getPartInNum = (): number => this.getRedEnvelopeInfo()?.PartInNum.tvalue ?? 0;
  /** The least and the most coins that an envelope can hold. */
  getRewardedRegion = (): number[] =>
    this.hasFailed ? [] : (this.state?.RewardItem.tvalue.map(({ Num }) => Num.tvalue) ?? []);
  hasShareCount = (): boolean => (this.state?.RemainShareNum.tvalue ?? 0) > 0;
  /** An envelope can be opened. */
  hasRewarded = (): boolean => this.envelopes.some(({ Status }) => Status.tvalue === READY);

  isValid = (): boolean => this.getCfgSwitch('isOpen');

  isShowIcon(): boolean {
    const hasOwn = this.isOwn && this.getRedEnvelopeInfo() !== undefined;
    return this.isValid() && this.getCfgSwitch('isShowIcon') && (this.hasShareCount() || hasOwn);
  }

  /** After a login: asks how the envelopes stand, and opens their window where that is wanted. */
  checkAutoAlert(): void {
    if (!this.isValid()) return;
    this.reqQueryRedEvnelopeInfo(() => {
      if (!this.getCfgSwitch('isAutoAlert') || !this.hasShareCount()) return;
      SceneManager.whenInLobby(() =>
        PopupsController.getInstance().addShowPopup({ windowId: windowID.WindowID_RedEnvelopePanel }),
      );
    });
  }

  /** Follows a friend's link. */
  linkAlert(link: EnvelopeLink): void {
    if (!this.isValid()) return;
    this.query(link, link.SrcUin === own(), () => {
      const windows = UIManager.getInstance();
      if (!this.envelopes.some(({ Token }) => Token.tvalue === link.Token)) {
        toast(textOf('RedEnvelope.HB_Collect_Fail'));
        this.reqQueryRedEvnelopeInfo();
      } else if (windows.GetWindow(windowID.WindowID_RedEnvelopePanel)) {
        MessageCenter.sendMessage(MessageIDS.MsgID_InitRedEnvelopePanel, link);
      } else windows.ShowWindow(windowID.WindowID_RedEnvelopePanel, link);
    });
  }

  /** A switch of the common table: one number for each platform, as in "0|1|0|0". */
  private getCfgSwitch(name: Switch): boolean {
    const switches = CommonCfgModel.getCommonDataByKey<Record<Switch, string>>('RedEnvelopePanel');
    return Boolean(Number(switches?.[name]?.split('|')[platform()]));
  }

  private getABType(): number {
    return group() === 'A' ? E_TEST_PLAN.ETP_TEST_A : E_TEST_PLAN.ETP_TEST_B;
  }

  reportABTest(type: number, subtype: number): void {
    SNSReport.notifyReport(type, subtype, 0, 0, 0, 0, group() === 'A' ? 1 : 2);
  }
}

const READY = E_RED_ENVELOPE_STATUS.ERES_HAS_NOT_REWARD;

/** The application on iOS and on Android, the Instant Games host on iOS, and all others. */
function platform(): number {
  if (environment.system === 'ios') return host.isInstantGame() ? 2 : 0;
  return environment.system === 'android' && !host.isInstantGame() ? 1 : 3;
}

export const RedEnvelopeModel = new RedEnvelopes();
