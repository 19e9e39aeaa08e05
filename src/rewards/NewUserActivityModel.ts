import { assign } from '@/base/assign';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelBase } from '@/core/model/DataModelBase';
import { DataModelManager } from '@/core/model/DataModelManager';
import { twoDigits } from '@/core/util/durations';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type CRspGetNewbieActivityInfo, EM_SHOW_TYPE } from '@/protocol/lobby/activityCenter';
import { stateOfDay } from './days';

/** The gift of one of the first days. */
export interface DayReward {
  /** From 1. */
  DayIndex: number;
  ItemType: number;
  ItemID: number;
  ItemNum: number;
}

const unknown = {
  /** Seconds since 1970. */
  beginTime: -1,
  endTime: -1,
  /** The player's day, from 1. */
  loginDays: -1,
  /** A value of `EM_SHOW_TYPE`; -1 until it is known. */
  showType: -1,
  /** Bit 0 for day 1: its gift was taken. */
  rewardDetail: -1,
  rewardInfo: undefined as DayReward[] | undefined,
  /** Today's gift waits. */
  redDotState: false,
  /** The day as the hall numbers it. */
  shownDay: 0,
};

/** The gifts of a new player's first days; the hall keeps them. */
export class NewUserActivityModel extends DataModelBase {
  beginTime = unknown.beginTime;
  endTime = unknown.endTime;
  loginDays = unknown.loginDays;
  showType = unknown.showType;
  rewardDetail = unknown.rewardDetail;
  rewardInfo = unknown.rewardInfo;
  redDotState = unknown.redDotState;
  shownDay = unknown.shownDay;
  /** Whether the lobby asks for them again after a match; absent until somebody decides. */
  canShow?: boolean;

  /** They are not over yet. */
  get isOpen(): boolean {
    return this.showType !== EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE;
  }

  /** Asks the hall, which is told the day that an open window shows; `done` is called also when it says nothing. */
  refresh(done?: (isKnown: boolean) => void, shownDay = 0): void {
    MirvoFacade.getHallManager().reqActivityCenterMsgPara((_result, answer) => {
      const isKnown = answer?.ResultID.tvalue === 0;
      if (isKnown) this.updateData(answer);
      done?.(isKnown);
    }, shownDay);
  }

  updateData(answer: InstanceType<typeof CRspGetNewbieActivityInfo>): void {
    assign<NewUserActivityModel>(this, {
      ...unknown,
      beginTime: Number(answer.BeginTime.tvalue),
      endTime: Number(answer.EndTime.tvalue),
      loginDays: answer.LoginDays.tvalue,
      showType: answer.ShowType.tvalue,
      rewardDetail: answer.RewardDetail.tvalue,
      rewardInfo: answer.RewardInfo.tvalue.map(({ DayIndex, ItemType, ItemID, ItemNum }) => ({
        DayIndex: DayIndex.tvalue,
        ItemType: ItemType.tvalue,
        ItemID: ItemID.tvalue,
        ItemNum: ItemNum.tvalue,
      })),
      shownDay: answer.ShownDay.tvalue,
    });
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateUserGiftIcon);
    this.initRedDot();
  }

  /** Whether today's gift waits to be taken. */
  initRedDot(): void {
    const { rewardInfo = [], loginDays, rewardDetail } = this;
    this.redDotState = rewardInfo.some(
      ({ DayIndex }) => stateOfDay(DayIndex, loginDays, rewardDetail) === 'today',
    );
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateUserRedDot);
  }

  /** The gift of a day was taken. */
  take(day: number): void {
    this.rewardDetail |= 1 << (day - 1);
    this.initRedDot();
  }

  /** From when to when, in the device's time: "2024-03-5 ~ 03-12 ". */
  eventTime(): string {
    const [begin, end] = [this.beginTime, this.endTime].map((seconds) => new Date(seconds * 1000));
    if (!begin || !end) return '';
    const day = (date: Date) => `${twoDigits(date.getMonth() + 1)}-${date.getDate()} `;
    return `${begin.getFullYear()}-${day(begin)}~ ${day(end)}`;
  }
}

declare module '@/core/model/DataModelManager' {
  interface DataModels {
    NewUserActivityModel: NewUserActivityModel;
  }
}
DataModelManager.register('NewUserActivityModel', NewUserActivityModel);
