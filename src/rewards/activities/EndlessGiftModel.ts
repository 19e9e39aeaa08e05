import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { after } from '@/core/util/after';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type {
  ExtraExpInfo,
  FetchEndlessGiftRsp,
  GiftRewardInfo,
  RewardInfo,
} from '@/protocol/lobby/endlessGifts';
import { rewardStyle } from '@/shop/showGoods';
import { durationText } from '@/shop/timeLeft';
import { NextPeriod } from './NextPeriod';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Whether the chain could be fetched. */
    MsgID_FetchEndlessGiftResp: boolean;
    /** What is left of the period: in ms, and as a text. */
    MsgID_UpdateEndlessGiftTime: { leftTime: number; timeStr: string };
  }
}

/** How many steps of the chain stand on screen. */
export const ENDLESSTYPE = { None: 'None', Three: 'Three', Six: 'Six' } as const;
export type EndlessType = (typeof ENDLESSTYPE)[keyof typeof ENDLESSTYPE];

const typesOfServer: readonly EndlessType[] = [ENDLESSTYPE.Three, ENDLESSTYPE.Six];

/** A gift of the chain. */
export type GiftStep = ReturnType<typeof stepOf>;
/** What the steps fill by and by; each level gives rewards of its own. */
export type GiftLevel = ReturnType<typeof levelOf>;
export type GiftReward = ReturnType<typeof rewardOf>;

const TICK = 1000;
/** Seconds until a purchase has reached the hall; each further look for it waits twice as long, up to the longest. */
const delivery = { first: 1, longest: 60 };

/** The chain of gifts that are taken one after the other. The hall keeps it. */
export class EndlessGiftModel extends DataModelBase {
  private endlessIsOpen = 0;
  /** When the period ends or, while none runs, the next one begins; by the clock of this device. */
  private endTime = 0;
  private endlessType: EndlessType = ENDLESSTYPE.None;
  private endlessGiftInfo: readonly GiftStep[] = [];
  private extraExpInfo: GiftLevel | null = null;
  /** A gift was taken, and the window has not shown yet what that changes. */
  private isReceive = false;
  /** The gift that the player has paid for, until the hall has heard of it: nobody pays twice. */
  private paidGift = 0;
  private timer?: ReturnType<typeof clock.setInterval>;
  private readonly next = new NextPeriod(() => this.askForNext());

  constructor() {
    super();
    MessageCenter.addListen(this, () => this.reqFetchEndlessGift(), MessageIDS.MsgID_AskAnew);
    MessageCenter.addListen(this, () => this.notePaid(0), 'LoggedOut');
  }

  /** The player has paid for a gift; 0: none is waited for. */
  notePaid(rewardId: number): void {
    this.paidGift = rewardId;
  }

  /** The next gift is paid for, and the payment service has not delivered it yet. */
  get isDelivering(): boolean {
    return this.paidGift !== 0 && this.endlessGiftInfo[0]?.rewardId === this.paidGift;
  }

  /** Ms, in whole seconds: timers are a little late. */
  private get remainTime(): number {
    return Math.round((this.endTime - clock.now()) / TICK) * TICK;
  }

  /** Whether a free gift waits, as a number for the icon's dot. */
  getAwardCount(): number {
    const [first] = this.endlessGiftInfo;
    return first && !first.IsPayType && first.rewardList.length > 0 ? 1 : 0;
  }

  /** No gift is left. */
  getFinishState(): boolean {
    return this.endlessGiftInfo.length === 0;
  }

  getEnlessOpenState(): boolean {
    return this.endlessIsOpen === 1 && this.remainTime > 0;
  }

  getEndlessType = (): EndlessType => this.endlessType;
  getExtraExpInfo = (): GiftLevel | null => this.extraExpInfo;
  /** The gifts that are left, the next one first. */
  getEndlessGiftInfo = (): readonly GiftStep[] => this.endlessGiftInfo;
  getIsReceive = (): boolean => this.isReceive;
  setIsReceive(isReceive: boolean): void {
    this.isReceive = isReceive;
  }

  /** Asks for the chain as it stands. */
  reqFetchEndlessGift(done?: () => void): void {
    const ended = (isFetched: boolean) => {
      MessageCenter.sendMessage(MessageIDS.MsgID_FetchEndlessGiftResp, isFetched);
      done?.();
    };
    MirvoFacade.getHallManager().reqFetchEndlessGiftReq((_result, answer) => {
      const isFetched = answer?.ResultId.tvalue === 0;
      const wasDelivering = this.isDelivering;
      if (isFetched) this.take(answer);
      else if (this.remainTime <= 0) this.next.isUnknown();
      if (wasDelivering && !this.isDelivering) {
        this.isReceive = true;
        this.notePaid(0); // the next period has the same gifts
      }
      ended(isFetched);
    });
  }

  private take(answer: InstanceType<typeof FetchEndlessGiftRsp>): void {
    this.endTime = clock.now() + answer.RemainingTime.tvalue * 1000;
    this.endlessIsOpen = answer.IsOpen.tvalue;
    if (this.endlessIsOpen === 1) {
      this.endlessType = typesOfServer[answer.CurGiftType.tvalue] ?? ENDLESSTYPE.None;
      this.endlessGiftInfo = answer.CurGetGiftList.tvalue.map(stepOf);
      this.extraExpInfo = levelOf(answer.CurExtraExpInfo);
    }
    this.next.isKnown(this.remainTime);
    this.startOpenInterval();
  }

  private askForNext(): void {
    const wasClosed = this.endlessIsOpen !== 1;
    // Without a line the player is not told of a question that he has not asked.
    if (!MirvoFacade.getCore().isHallFerrinOpened()) this.next.isUnknown();
    else this.reqFetchEndlessGift(() => wasClosed && this.noticeEndlessLeftTime());
  }

  /** Takes a free gift. */
  reqGetRewardEndlessGift(id: number, done?: (isTaken: boolean) => void): void {
    MirvoFacade.getHallManager().reqGetRewardEndlessGiftReq(id, (_result, answer) => {
      const isTaken = answer?.ResultId.tvalue === 0;
      if (isTaken) this.showReceiveAwardPanel(false, answer.ReceiveRewardList.tvalue.map(rewardOf));
      else if (answer) this.reqFetchEndlessGift(); // it is another one's turn
      done?.(isTaken);
    });
  }

  /** Shows what a gift held, and asks for the chain when the player has seen it. */
  showReceiveAwardPanel(isBought: boolean, rewards: readonly GiftReward[]): void {
    const goOn = () => {
      this.isReceive = true;
      if (isBought) this.awaitDelivery(delivery.first);
      else this.reqFetchEndlessGift();
    };
    showRewards(rewards, goOn);
  }

  private awaitDelivery(seconds: number): void {
    const goOn = () => {
      if (this.isDelivering) this.awaitDelivery(Math.min(2 * seconds, delivery.longest));
    };
    after(seconds, () => {
      // Without a line the player is not told of a question that he has not asked.
      if (MirvoFacade.getCore().isHallFerrinOpened()) this.reqFetchEndlessGift(goOn);
      else goOn();
    });
  }

  /** How far the player is, for a window that still shows `shown`: a level that is completed is first seen full. */
  getProgress(shown: GiftLevel | null): {
    progress: number;
    exp: number;
    total: number;
    isFinished: boolean;
  } {
    const { extraExpInfo: now } = this;
    if (!now || !shown) return { progress: 0, exp: 0, total: 1, isFinished: false };
    if (now.curLevel > shown.curLevel) {
      return { progress: 1, exp: shown.curLevelTotalExp, total: shown.curLevelTotalExp, isFinished: false };
    }
    const exp = now.curLevelExp;
    const total = now.curLevelTotalExp > 0 ? now.curLevelTotalExp : Math.max(1, exp + 1);
    const progress = exp / total;
    const isFinished = progress >= 1 && this.getExtraAwardState(now) && this.getExtraAwardState(shown);
    return { progress, exp, total, isFinished };
  }

  /** Whether a level is completed and none follows. */
  getExtraAwardState(level: GiftLevel | null): boolean {
    return level !== null && level.curLevel > 0 && level.curLevelExp === level.curLevelTotalExp;
  }

  /** Tells how long the period still lasts. */
  noticeEndlessLeftTime(): void {
    if (this.endlessIsOpen !== 1) return;
    const leftTime = this.remainTime;
    const timeStr = durationText(leftTime / 1000);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateEndlessGiftTime, { leftTime, timeStr });
  }

  private startOpenInterval(): void {
    this.timer ??= clock.setInterval(() => this.tick(), TICK);
  }

  private stopOpenInterval(): void {
    clock.clearInterval(this.timer);
    this.timer = undefined;
  }

  private tick(): void {
    this.noticeEndlessLeftTime();
    if (this.remainTime <= 0) this.stopOpenInterval();
  }
}

/** Shows the rewards that this version knows. `closed` is called when the player has seen them, or when there are none. */
export function showRewards(rewards: readonly GiftReward[], closed: () => void): void {
  const rewardInfo = rewards
    .filter(({ rewardId }) => rewardStyle(rewardId))
    .map(({ rewardId, rewardNum }) => ({ itemId: rewardId, itemNum: rewardNum }));
  if (rewardInfo.length === 0) closed();
  else {
    SceneManager.whenInLobby(() =>
      UIManager.getInstance().CommonOpenReceiveAwardPanel({ rewardInfo, callback: closed }),
    );
  }
}

function rewardOf({ RewardId, RewardType, RewardNum }: InstanceType<typeof RewardInfo>) {
  return { rewardId: RewardId.tvalue, rewardType: RewardType.tvalue, rewardNum: RewardNum.tvalue };
}

function stepOf(gift: InstanceType<typeof GiftRewardInfo>, index: number) {
  return {
    /** Those before it come first. */
    lockState: index > 0,
    rewardId: gift.RewardId.tvalue,
    /** It is bought with money. */
    IsPayType: gift.IsPayType.tvalue === 1,
    /** Hundredths of a US dollar. */
    payPrice: gift.PayPrice.tvalue,
    payProductId: gift.PayProductId.tvalue,
    /** What it adds to the level. */
    extraExp: gift.ExtraExp.tvalue,
    rewardList: gift.GiftRewardList.tvalue.map(rewardOf),
  };
}

function levelOf(info: InstanceType<typeof ExtraExpInfo>) {
  return {
    curLevel: info.CurLevel.tvalue,
    curLevelExp: info.CurLevelExp.tvalue,
    curLevelTotalExp: info.CurLevelTotalExp.tvalue,
    curLevelReward: info.CurLevelRewardList.tvalue.map(rewardOf),
  };
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    EndlessGiftModel: EndlessGiftModel;
  }
}
DataModelManager.register('EndlessGiftModel', EndlessGiftModel);
