import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { toast } from '@/core/ui/toast';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type {
  CRspLotteryMsgPara,
  CRspQueryLotteryInfoMsgPara,
  TLotteryItem,
} from '@/protocol/lobby/activityCenter';
import { textOf } from '@/text';
import { AdManager } from './AdManager';
import { isAdOffered } from './adOffers';

/** What a field of the wheel gives. */
export interface Prize {
  type: number;
  id: number;
  num: number;
}

const prizeOf = ({ Type, ID, Num }: InstanceType<typeof TLotteryItem>): Prize => ({
  type: Type.tvalue,
  id: ID.tvalue,
  num: Num.tvalue,
});

const wheel = {
  /** Turns of today: those allowed, and those used. Absent until the hall has told them. */
  totalTime: undefined as number | undefined,
  usedTime: undefined as number | undefined,
  /** Seconds to wait after a turn. */
  coldTime: 0,
  /** Clockwise, from the top. */
  itemInfo: [] as Prize[],
  /** The hall was asked for all this, and has not answered. */
  isUnheard: false,
};

/** The wheel's entries read the turns where those of all videos are. */
function tellTurns(): void {
  const ads = DataModelManager.getModel('AdsModel');
  const place = AdManager.getInstance().getIdLucky();
  ads.setWatchCount(place, wheel.usedTime ?? 0);
  ads.setWatchTotal(place, wheel.totalTime ?? 0);
  ads.setCoolingCdTime(place, wheel.coldTime);
}

/** The lucky wheel: a few turns a day, each for a video. The hall turns it. */
export const SharePresentModel = {
  getLotteryData: (): Readonly<typeof wheel> => wheel,

  /** Asks for the fields and the turns, and tells all who show them. */
  refresh(): void {
    MirvoFacade.getHallManager().reqQueryLotteryInfoMsgPara((_result, answer) => {
      wheel.isUnheard = !answer;
      if (!answer) return;
      SharePresentModel.cRspQueryLotteryInfoMsgPara(answer);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryData);
      MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLotteryRedDot);
    });
  },

  /** A turn was taken: the next one has to wait. */
  beginPause(): void {
    LocalManager.setAppAdCoolCdTime(AdManager.getInstance().getIdLucky(), clock.now());
  },

  cRspQueryLotteryInfoMsgPara(answer: InstanceType<typeof CRspQueryLotteryInfoMsgPara>): void {
    // Its answer may have been lost.
    if (wheel.usedTime !== undefined && wheel.usedTime < answer.UsedTime.tvalue) {
      SharePresentModel.beginPause();
    }
    wheel.totalTime = answer.TotalTime.tvalue;
    wheel.usedTime = answer.UsedTime.tvalue;
    wheel.coldTime = answer.ColdTime.tvalue;
    wheel.itemInfo = answer.ItemInfo.tvalue.map(prizeOf);
    tellTurns();
  },

  /** Takes a turn and gives its prize. After a refused one the hall is asked how many are left. */
  CRspLotteryMsgPara(answer?: InstanceType<typeof CRspLotteryMsgPara>): Prize | undefined {
    if (!answer) return undefined;
    if (answer.ResultID.tvalue !== 0) {
      toast(textOf('DailyBonus.Lobby_Bonus_collect_failed'));
      wheel.totalTime = 0;
      tellTurns();
      SharePresentModel.refresh();
      return undefined;
    }
    wheel.totalTime = answer.TotalTime.tvalue;
    wheel.usedTime = answer.UsedTime.tvalue;
    wheel.coldTime = answer.ColdTime.tvalue;
    tellTurns();
    return prizeOf(answer.ItemInfo);
  },

  /** The wheel is on offer. */
  isShowLottery: (): boolean => isAdOffered('PlayToSpin') && SharePresentModel.isLottery(),

  /** Turns are left. */
  isLottery: (): boolean => wheel.usedTime !== undefined && wheel.usedTime < (wheel.totalTime ?? 0),
};

// Whoever logs in next has his own turns.
MessageCenter.addListen(
  SharePresentModel,
  () => {
    wheel.usedTime = undefined;
  },
  'LoggedOut',
);
MessageCenter.addListen(
  SharePresentModel,
  () => wheel.isUnheard && SharePresentModel.refresh(),
  MessageIDS.MsgID_HallIsBack,
);
