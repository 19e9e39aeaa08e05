import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { Version } from '@/core/util/Version';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import {
  CReqGetAnnounceRewardPara,
  CReqGetNewbieActivityInfo,
  CReqGetNewbieReward,
  CReqGetNewPlayerGiftMsgPara,
  CReqLookAdGetRewardMsgPara,
  CReqLotteryMsgPara,
  CReqQueryAnnounceInfoPara,
  CReqQueryLotteryInfoMsgPara,
  CReqQueryNewPlayerGiftMsgPara,
  CReqQuerySignInfoPara,
  CReqReportShareInfoMsgPara,
  CReqSignInPara,
  LUCKY_WHEEL_ID,
  SIGN_ID,
  TARVO_LOOKAD_REQUUEST_TYPE,
} from '@/protocol/lobby/activityCenter';
import { textOf } from '@/text';
import { claim, claimEarned } from './claims';
import { ask, type DoneOf } from './send';
import { signed } from './signed';

/** Gifts that one question can name. */
const MOST_GIFTS = 8;

const nothing = () => {};

/** What the activities of new players go by. */
const newcomer = () => ({
  Version: Version.Current.VersionCode,
  CountryID: DataModelManager.getModel('SessionModel').CountryID,
});

/** Daily sign-in, lucky wheel, gifts for new players, gems for ads, announcements. */
export const activityCenter = {
  /** Calls back with 0 while today is still to be signed, and with 1 when it is or nobody can say. */
  reqQuerySignInfoPara(done: DoneOf<typeof CReqQuerySignInfoPara> = nothing, ShownDay = 0) {
    ask(signed(new CReqQuerySignInfoPara()).fill({ SignID: SIGN_ID, ShownDay }), (_result, answer) => {
      if (!answer) {
        done(1);
        return;
      }
      if (answer.ResultID.tvalue !== 0) {
        UIManager.getInstance().ask({
          mainText: textOf('DailyBonus.Lobby_Bonus_reqFailed'),
          singleText: textOf('AlertText.Button_Common_Yes'),
        });
        return;
      }
      done(isSignedToday(answer.ConsecLoginDays.tvalue, answer.SignInDetail.tvalue) ? 1 : 0, answer);
    });
  },

  reqSignInPara(done: DoneOf<typeof CReqSignInPara> = nothing, ShownDay = 0) {
    claim(signed(new CReqSignInPara()).fill({ SignID: SIGN_ID, ShownDay }), done);
  },

  /** Asks for the fields of the lucky wheel and the turns that are left. */
  reqQueryLotteryInfoMsgPara(done: DoneOf<typeof CReqQueryLotteryInfoMsgPara> = nothing) {
    const request = signed(new CReqQueryLotteryInfoMsgPara()).fill({ ActivityID: LUCKY_WHEEL_ID });
    ask(request, done);
  },

  /** Tells that the game was shared, which brings a turn. */
  reqReportShareInfoMsgPara(done: DoneOf<typeof CReqReportShareInfoMsgPara> = nothing) {
    const request = signed(new CReqReportShareInfoMsgPara());
    ask(request.fill({ ActivityID: LUCKY_WHEEL_ID, Count: 1 }), done);
  },

  /** Turns the lucky wheel. */
  reqLotteryMsgPara(done: DoneOf<typeof CReqLotteryMsgPara> = nothing) {
    const request = signed(new CReqLotteryMsgPara()).fill({ ActivityID: LUCKY_WHEEL_ID });
    claimEarned(request, done);
  },

  reqQueryNewPlayerGiftMsgPara(
    giftIds: readonly number[],
    done: DoneOf<typeof CReqQueryNewPlayerGiftMsgPara> = nothing,
  ) {
    if (!Array.isArray(giftIds) || giftIds.length === 0) {
      MirvoFacade.getLogger().error(`reqQueryNewPlayerGiftMsgPara wrong gift ids ${giftIds}`);
      return undefined;
    }
    const GiftID = giftIds.slice(0, MOST_GIFTS);
    ask(signed(new CReqQueryNewPlayerGiftMsgPara()).fill({ GiftID }), done);
  },

  reqGetNewPlayerGiftMsgPara(GiftID: number, done: DoneOf<typeof CReqGetNewPlayerGiftMsgPara> = nothing) {
    claim(signed(new CReqGetNewPlayerGiftMsgPara()).fill({ GiftID }), done);
  },

  /** Gems for a watched ad; `type` is a value of `TARVO_LOOKAD_REQUUEST_TYPE`. */
  reqLookAdGetReward(Type: number, done: DoneOf<typeof CReqLookAdGetRewardMsgPara> = nothing) {
    const request = signed(new CReqLookAdGetRewardMsgPara()).fill({ Type });
    const isEarned = Type === TARVO_LOOKAD_REQUUEST_TYPE.EN_TARVO_GET_LOOKAD_REWARD;
    (isEarned ? claimEarned : ask)(request, done);
  },

  /** Asks for the gifts of the first days. */
  reqActivityCenterMsgPara(done: DoneOf<typeof CReqGetNewbieActivityInfo> = nothing, ShownDay = 0) {
    ask(signed(new CReqGetNewbieActivityInfo()).fill({ ...newcomer(), ShownDay }), done);
  },

  /** Takes the gift of today, or of the day that is shown. */
  reqGetNewbieReward(done: DoneOf<typeof CReqGetNewbieReward> = nothing, ShownDay = 0) {
    claim(signed(new CReqGetNewbieReward()).fill({ ...newcomer(), ShownDay }), done);
  },

  ReqQueryAnnounceInfoPara(done: DoneOf<typeof CReqQueryAnnounceInfoPara> = nothing) {
    ask(signed(new CReqQueryAnnounceInfoPara()), done);
  },

  ReqGetAnnounceRewardPara(AnnounceID: number, done: DoneOf<typeof CReqGetAnnounceRewardPara> = nothing) {
    claim(signed(new CReqGetAnnounceRewardPara()).fill({ AnnounceID }), done);
  },
};

/** Bit 0 stands for day 1. The highest bit is the sign of the result, so that its day never counts as signed. */
function isSignedToday(day: number, signedDays: number): boolean {
  return (signedDays & (1 << (day - 1))) > 0;
}
