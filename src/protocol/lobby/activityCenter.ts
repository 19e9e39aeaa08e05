import { bytes, i16, i32, i64, list, message, record, secret, str, sub, text, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';

// Daily sign-in, lucky wheel, gifts for new players, gems for ads, announcements.

export const TARVO_MAX_TRANS_LEN = 128;
export const TARVO_MAX_REWARD_NUM = 32;
export const TARVO_MAX_TOKEN_NUM = 64;
export const TARVO_MAX_ANNOUNCE_NUM = 20;

export const MSGID_C2S_TARVO_QUERY_SIGN_IN_INFO = 18195;
export const MSGID_C2S_TARVO_SIGN_IN = 18196;
export const MSGID_C2S_TARVO_QUERY_LOTTERY_INFO = 18221;
export const MSGID_C2S_TARVO_REPORT_SHARE_EVENT = 18222;
export const MSGID_C2S_TARVO_REQUEST_LOTTERY = 18223;
export const MSGID_C2S_TARVO_QUERY_NEW_PLAYER_GIFT_INFO = 18282;
export const MSGID_C2S_TARVO_GET_NEW_PLAYER_GIFT = 18283;
export const MSGID_C2S_TARVO_LOOK_AD_GET_REWARD = 18343;
export const MSGID_C2S_TARVO_GET_NEWBIE_ACTIVITY_INFO = 18419;
export const MSGID_C2S_TARVO_GET_NEWBIE_ACTIVITY_REWARD = 18420;
export const MSGID_C2S_TARVO_QUERY_ANNOUNCEMENT_INFO = 18960;
export const MSGID_C2S_TARVO_GET_ANNOUNCEMENT_REWARD = 18961;

/** The activities as requests name them. */
export const SIGN_ID = 45201;
/** The gift for the tutorial of power games. */
export const POWER_GIFT_ID = 10001;
export const LUCKY_WHEEL_ID = 45206;

export const E_SIGN_IN_STATUS = { E_NOT_SIGN_IN: 0, E_SIGN_IN: 1 } as const;

export const TARVO_LOOKAD_REQUUEST_TYPE = {
  EN_TARVO_FETCH_LOOKAD_INFO: 0,
  EN_TARVO_GET_LOOKAD_REWARD: 1,
} as const;

/** How the gifts of the first days show in the lobby. */
export const EM_SHOW_TYPE = { EM_SHOW_TYPE_CLOSE: 0, EM_SHOW_TYPE_POPUP: 1, EM_SHOW_TYPE_ICON: 2 } as const;

export const TARVO_ANNOUNCE_STATUS = { TARVO_ANNOUNCE_NOT_AWARD: 1, TARVO_ANNOUNCE_AWARD: 2 } as const;

const dispatcher = svrtype.FE_SERVICEDISPATCHER;
const direct = svrtype.FE_CLIENT;

const client = { AccountType: i32(-1), ClientType: i32(-1), GameID: i32(-1) };
const transparent = { TransparentLen: i16, Transparent: bytes('TransparentLen', TARVO_MAX_TRANS_LEN) };

/**
 * The hall's number of the day that a window shows. It answers with it, and is told it again by whoever has had that window
 * open since; older games name none.
 */
const shownDay = { ShownDay: i32 };

/** One day of the sign-in's cycle, counted from 1. */
export const TSignInfo = record('TSignInfo', {
  DayIndex: i32,
  RewardNum: i32,
  ItemType: list(i32, 'RewardNum', 4),
  ItemID: list(i32, 'RewardNum', 4),
  ItemNum: list(i32, 'RewardNum', 4),
});

export const TRewarInfo = record('TRewarInfo', { ItemID: i32, ItemType: i32, ItemCount: i32 });

/** A field of the lucky wheel. */
export const TLotteryItem = record('TLotteryItem', { Type: i32, ID: i32, Num: i32 });

/** A gift for a new player. */
export const TGiftInfo = record('TGiftInfo', {
  GiftID: i32,
  /** 1 not earned yet, 2 earned and not taken. */
  Status: i32,
  ItemNum: i32,
  Type: list(i32, 'ItemNum', 4),
  ID: list(i32, 'ItemNum', 4),
  Num: list(i32, 'ItemNum', 4),
});

/** The gift of one of a player's first days, counted from 1. */
export const TNewbieReward = record('TNewbieReward', {
  DayIndex: i32,
  ItemType: i32,
  ItemID: i32,
  ItemNum: i32,
});

export const TAnnouncementInfo = record('TAnnouncementInfo', {
  AnnounceID: i32,
  /** A value of `TARVO_ANNOUNCE_STATUS`. */
  AnnounceStatus: i32,
});

export const CRspQuerySignInfoPara = record('CRspQuerySignInfoPara', {
  ResultID: i32,
  /** The day of the cycle that today is, from 1. */
  ConsecLoginDays: i32,
  /** Bit 0 for day 1: signed in on that day. */
  SignInDetail: u32,
  SignInfoNum: i32,
  SignInfo: list(() => TSignInfo, 'SignInfoNum', 12),
  ...shownDay,
});

export const CReqQuerySignInfoPara = request(
  message('CReqQuerySignInfoPara', MSGID_C2S_TARVO_QUERY_SIGN_IN_INFO, {
    ...client,
    SignID: i32,
    ...shownDay,
  }),
  { server: direct, answer: CRspQuerySignInfoPara },
);

/** Nothing was signed: the calendar shows a day that is over. */
export const SIGN_IN_OTHER_DAY = -2;

export const CRspSignInPara = record('CRspSignInPara', {
  ResultID: i32,
  /** What today brings. */
  SignInfo: sub(() => TSignInfo),
  /** Doubles the reward once an ad was watched. */
  Token: secret(str(TARVO_MAX_TOKEN_NUM)),
});

export const CReqSignInPara = request(
  message('CReqSignInPara', MSGID_C2S_TARVO_SIGN_IN, {
    ...client,
    OpenIDLen: i16,
    OpenID: text('OpenIDLen', 256),
    OpenKeyLen: i16,
    OpenKey: secret(text('OpenKeyLen', 256)),
    PayTokenLen: i16,
    PayToken: secret(text('PayTokenLen', 256)),
    PfKeyLen: i16,
    PfKey: secret(text('PfKeyLen', 256)),
    PfLen: i16,
    Pf: text('PfLen', 256),
    SignID: i32,
    ...shownDay,
  }),
  { server: direct, answer: CRspSignInPara },
);

/** Spins of the lucky wheel: all, those used, those that are left. */
const spins = { TotalTime: i16, UsedTime: i16, AvailableTime: i16 };

export const CRspQueryLotteryInfoMsgPara = record('CRspQueryLotteryInfoMsgPara', {
  ResultID: i32,
  ...spins,
  ItemNum: i32,
  ItemInfo: list(() => TLotteryItem, 'ItemNum', 16),
  /** Seconds between two spins. */
  ColdTime: i16,
});

export const CReqQueryLotteryInfoMsgPara = request(
  message('CReqQueryLotteryInfoMsgPara', MSGID_C2S_TARVO_QUERY_LOTTERY_INFO, { ...client, ActivityID: i32 }),
  { server: dispatcher, answer: CRspQueryLotteryInfoMsgPara },
);

export const CRspReportShareInfoMsgPara = record('CRspReportShareInfoMsgPara', { ResultID: i32, ...spins });

export const CReqReportShareInfoMsgPara = request(
  message('CReqReportShareInfoMsgPara', MSGID_C2S_TARVO_REPORT_SHARE_EVENT, {
    ...client,
    Count: i32,
    ActivityID: i32,
  }),
  { server: dispatcher, answer: CRspReportShareInfoMsgPara },
);

export const CRspLotteryMsgPara = record('CRspLotteryMsgPara', {
  ResultID: i32,
  ...spins,
  /** What the spin won. */
  ItemInfo: sub(() => TLotteryItem),
  ColdTime: i16,
});

export const CReqLotteryMsgPara = request(
  message('CReqLotteryMsgPara', MSGID_C2S_TARVO_REQUEST_LOTTERY, { ...client, ActivityID: i32 }),
  { server: dispatcher, answer: CRspLotteryMsgPara },
);

const newPlayer = { Uin: u32, AccountType: i16(-1), ClientType: i16(-1), GameID: i16(-1) };

export const CRspQueryNewPlayerGiftMsgPara = record('CRspQueryNewPlayerGiftMsgPara', {
  ResultID: i32,
  GiftInfoNum: i16,
  GiftInfo: list(() => TGiftInfo, 'GiftInfoNum', 8),
});

export const CReqQueryNewPlayerGiftMsgPara = request(
  message('CReqQueryNewPlayerGiftMsgPara', MSGID_C2S_TARVO_QUERY_NEW_PLAYER_GIFT_INFO, {
    ...newPlayer,
    GiftIDNum: i16,
    GiftID: list(i32, 'GiftIDNum', 8),
  }),
  { server: dispatcher, answer: CRspQueryNewPlayerGiftMsgPara },
);

export const CRspGetNewPlayerGiftMsgPara = record('CRspGetNewPlayerGiftMsgPara', {
  ResultID: i32,
  GiftInfo: sub(() => TGiftInfo),
});

export const CReqGetNewPlayerGiftMsgPara = request(
  message('CReqGetNewPlayerGiftMsgPara', MSGID_C2S_TARVO_GET_NEW_PLAYER_GIFT, { ...newPlayer, GiftID: i32 }),
  { server: dispatcher, answer: CRspGetNewPlayerGiftMsgPara },
);

export const CRspLookAdGetRewardMsgPara = record('CRspLookAdGetRewardMsgPara', {
  ResultID: i32,
  MaxLookNum: i32,
  LeftNum: i32,
  RewardInfoNum: i32,
  RewardInfoList: list(() => TRewarInfo, 'RewardInfoNum', TARVO_MAX_REWARD_NUM),
  ...transparent,
});

export const CReqLookAdGetRewardMsgPara = request(
  message('CReqLookAdGetRewardMsgPara', MSGID_C2S_TARVO_LOOK_AD_GET_REWARD, {
    Uin: u32,
    OpenIDLen: i16,
    OpenID: text('OpenIDLen', 256),
    AccountType: i32,
    ClientType: i32,
    GameID: i32,
    /** A value of `TARVO_LOOKAD_REQUUEST_TYPE`. */
    Type: i32,
    ...transparent,
  }),
  { server: dispatcher, answer: CRspLookAdGetRewardMsgPara },
);

const newbie = { ...client, Version: i32, CountryID: i32, ...shownDay };

export const CRspGetNewbieActivityInfo = record('CRspGetNewbieActivityInfo', {
  ResultID: i32,
  /** Seconds since 1970. */
  BeginTime: i64,
  EndTime: i64,
  /** The player's day of the activity, from 1. */
  LoginDays: i32,
  /** A value of `EM_SHOW_TYPE`. */
  ShowType: i32,
  /** Bit 0 for day 1: its gift was taken. */
  RewardDetail: u32,
  TotalRewardNum: i32,
  RewardInfo: list(() => TNewbieReward, 'TotalRewardNum', 12),
  ...shownDay,
});

export const CReqGetNewbieActivityInfo = request(
  message('CReqGetNewbieActivityInfo', MSGID_C2S_TARVO_GET_NEWBIE_ACTIVITY_INFO, newbie),
  { server: dispatcher, answer: CRspGetNewbieActivityInfo },
);

export const CRspGetNewbieReward = record('CRspGetNewbieReward', {
  ResultID: i32,
  Reward: sub(() => TNewbieReward),
});

export const CReqGetNewbieReward = request(
  message('CReqGetNewbieReward', MSGID_C2S_TARVO_GET_NEWBIE_ACTIVITY_REWARD, newbie),
  { server: dispatcher, answer: CRspGetNewbieReward },
);

export const CRspQueryAnnounceInfoPara = record('CRspQueryAnnounceInfoPara', {
  ResultID: i32,
  AnnounceNum: i32,
  AnnounceInfo: list(() => TAnnouncementInfo, 'AnnounceNum', TARVO_MAX_ANNOUNCE_NUM),
});

export const CReqQueryAnnounceInfoPara = request(
  message('CReqQueryAnnounceInfoPara', MSGID_C2S_TARVO_QUERY_ANNOUNCEMENT_INFO, {
    AccountType: i32,
    ClientType: i32,
  }),
  { server: direct, answer: CRspQueryAnnounceInfoPara },
);

export const CRspGetAnnounceRewardPara = record('CRspGetAnnounceRewardPara', {
  ResultID: i32,
  AnnounceID: i32,
  RewardInfoNum: i32,
  RewardInfoList: list(() => TRewarInfo, 'RewardInfoNum', TARVO_MAX_REWARD_NUM),
});

export const CReqGetAnnounceRewardPara = request(
  message('CReqGetAnnounceRewardPara', MSGID_C2S_TARVO_GET_ANNOUNCEMENT_REWARD, {
    AccountType: i32,
    ClientType: i32,
    AnnounceID: i32,
  }),
  { server: direct, answer: CRspGetAnnounceRewardPara },
);
