/*
 * Lays out the data for a sharer's slots and the rewards in them. Two exchanges are wired up: one
 * reports that a player helped a sharer, the other fetches the sharer's slots. Each wraps a
 * numbered message with `request`, which ties it to the server and to the record its answer is
 * read as, so an answer record has to be declared above its request. The field groups `identity`
 * and `result` are spread into several records, so an edit to either reaches all of them.
 */
import { i32, list, message, record, str, sub, u32 } from '@/records';
import { svrtype } from '@/records/svrtype';
import { request } from '../request';
import { reserves } from './reserves';

// Rewards for whose link others open. Each helper fills one slot ("pit") of the sharer.

export const BRIMO_SHARE_MAX_NICK_LENTH = 256;
export const BRIMO_SHARE_MAX_ALBUM_URL_LENTH = 256;
export const BRIMO_SHARE_MAX_RESULT_STR_LENTH = 256;
export const BRIMO_SHARE_MAX_REWARD_NUM = 3;
export const BRIMO_SHARE_MAX_PIT_NUM = 50;
/**
 * 50 slots with 3 rewards each give 150. The product is written out, so change it along with
 * either factor.
 */
export const BRIMO_SHARE_MAX_REWARD_NUM_INCLUDE_ALL_PIT = 150;
export const BRIMO_SHARE_MAX_HELP_NUM = 50;
export const BRIMO_SHARE_MAX_OPENID_STR_LEN = 128;

export const BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_MSG_ID = {
  BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_HELP_FRIEND: 18261,
  BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_FETCH_DATA: 18262,
} as const;

const ids = BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_MSG_ID;
const server = svrtype.FE_SERVICEDISPATCHER;
/**
 * Opens both messages and also `CRequestReceiveAward`; a field added here changes all three.
 */
const identity = { Uin: u32, GameID: u32, AccountType: i32, ClientType: i32 };
const result = { ResultID: i32, ResultStr: str(BRIMO_SHARE_MAX_RESULT_STR_LENTH) };

export const TPlayerDetailInfo = record('TPlayerDetailInfo', {
  Uin: u32,
  NickName: str(BRIMO_SHARE_MAX_NICK_LENTH),
  HeadUrl: str(BRIMO_SHARE_MAX_ALBUM_URL_LENTH),
});

export const TRewardInfo = record('TRewardInfo', { ID: i32, Num: i32 });

/**
 * `RewardsNum` is the count that `RewardsInfo` refers to by name, so the two must be renamed
 * together. `PitID` is declared with -1, unlike the plain `i32` fields beside it, and
 * `CRequestReceiveAward` does the same.
 */
export const TPitInfo = record('TPitInfo', {
  PitID: i32(-1),
  /** Who helped; his id is 0 while the slot is empty. */
  PlayerDetailInfo: sub(() => TPlayerDetailInfo),
  HasTopPrize: i32,
  RewardsNum: i32,
  RewardsInfo: list(() => TRewardInfo, 'RewardsNum', BRIMO_SHARE_MAX_REWARD_NUM),
  HasReceiveRewardAlready: i32,
});

export const CResponseHelpSharer = record('CResponseHelpSharer', {
  ...result,
  SharerDetailInfo: sub(() => TPlayerDetailInfo),
  SharerRewardNum: i32,
  SharerReward: list(() => TRewardInfo, 'SharerRewardNum', BRIMO_SHARE_MAX_REWARD_NUM),
  TotalTimesToHelp: i32,
  UsedTimesToHelp: i32,
  ActivityID: i32,
});

/** A player came through another's link. */
export const CRequestHelpSharer = request(
  message('CRequestHelpSharer', ids.BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_HELP_FRIEND, {
    ...identity,
    SharerUin: u32,
    ActivityID: i32,
    SharerClientType: i32,
    SharerAccountType: i32,
    SharerCountryID: i32,
    SharerVersion: i32,
    ...reserves,
  }),
  { server, answer: CResponseHelpSharer },
);

/**
 * Lists nest here: `PitNum` counts the slots, and each slot has its own `RewardsNum`. Two slots
 * with 1 and 3 rewards give a `PitNum` of 2 and four rewards in all.
 */
export const CResponseShareData = record('CResponseShareData', {
  ...result,
  PitNum: i32,
  PitInfo: list(() => TPitInfo, 'PitNum', BRIMO_SHARE_MAX_PIT_NUM),
  ActivityID: i32,
});

/** The sharer asks for his slots. */
export const CRequestShareData = request(
  message('CRequestShareData', ids.BRIMO_ID_C2S_BRIMO_GET_BEAN_BY_SHARE_FETCH_DATA, {
    ...identity,
    ActivityID: i32,
    CountryID: i32,
    Version: i32,
    ...reserves,
  }),
  { server, answer: CResponseShareData },
);

// No message carries what follows; the service keeps and hands on its data in these forms.

export const CRequestReceiveAward = record('CRequestReceiveAward', {
  ...identity,
  OpenID: str(BRIMO_SHARE_MAX_OPENID_STR_LEN),
  PitID: i32(-1),
  ReceiveAllAwards: i32,
  ActivityID: i32,
});

/**
 * Takes the limit of 150 instead of 3, because one answer can hold the rewards of all slots
 * together.
 */
export const CResponseReceiveAward = record('CResponseReceiveAward', {
  ...result,
  RewardsNum: i32,
  RewardsInfo: list(() => TRewardInfo, 'RewardsNum', BRIMO_SHARE_MAX_REWARD_NUM_INCLUDE_ALL_PIT),
  ActivityID: i32,
});

export const TSimplePitInfo = record('TSimplePitInfo', {
  Uin: u32,
  RewardsNum: i32,
  RewardsInfo: list(() => TRewardInfo, 'RewardsNum', BRIMO_SHARE_MAX_REWARD_NUM),
});

/**
 * The two lists have separate counts: `PitNum` belongs to `SimplePitInfo` and `HelpNum` to `Uin`.
 * Here `Uin` is a list of ids, not a single one as in the other records.
 */
export const TShareData = record('TShareData', {
  LastUpdateTimeStamp: u32,
  PitNum: i32,
  SimplePitInfo: list(() => TSimplePitInfo, 'PitNum', BRIMO_SHARE_MAX_PIT_NUM),
  HelpNum: i32,
  Uin: list(u32, 'HelpNum', BRIMO_SHARE_MAX_HELP_NUM),
});
