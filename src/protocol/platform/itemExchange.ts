// Items that are exchanged for other items, for goods or for credit.
import { i8, i16, i32, i64, list, record, secret, sub, text, u32 } from '@/records';

/**
 * Caps for the counted fields below. Some records write a bare number instead, such as 1024 in
 * TCommonDiamondReqInfoItemExchange or 8 in `limits`, and a change here does not reach those.
 */
export const IE_MAX_OPENID_LENTH = 128;
export const IE_MAX_DESC_LENTH = 128;
export const IE_MAX_INFO_NUM = 100;
export const IE_MAX_NAME_LEN = 128;
export const IE_MAX_PHONE_NUM = 20;
export const IE_MAX_ITEMNAME_NUM = 32;
export const IE_MAX_TRANS_LEN = 100;
export const IE_MAX_IDCARD_NUM = 20;
export const IE_MAX_EXCHANGE_RECORD_NUM = 100;
export const IE_MAX_ICONNAME_LEN = 64;
export const IE_MAX_EXCHANGE_CODE_LEN = 128;
/**
 * Caps both the ids of a request and the configurations of its answer, so a full request of 100
 * can be answered in one message; the two have to move together.
 */
export const IE_MAX_EXCHANGE_CFG_NUM = 100;
/**
 * Shared by CFetchActivityItemExchangeInfoReq and its answer for the same reason: 64 ids asked may
 * bring 64 entries back.
 */
export const MAX_ACTIVITY_EXCHANGE_ID_NUM = 64;
export const MAX_ACTIVITY_ITEM_INFO_NUM = 4;
export const MAX_EXCHANGE_DESC_LEN = 256;
export const MAX_FAKE_URL_LEN = 128;
export const MAX_RESERVE_NUM = 4;

export const MAX_FIGHT_TOP_INFO_COUNT = 64;

/** The values of every `ResultID`. */
export const ItemExchangeError = {
  E_SUCCESS: 0,
  E_NO_CONFIG: 1,
  E_PARA_NOT_MATCH_CONFIG: 2,
  E_FETCH_PERSONAL_INFO_ERROR: 3,
  E_WRONG_IDCARDNUM: 4,
  E_DEDUCT_ITEM_TIMEOUT: 5,
  E_DEDUCT_ITEM_ERROR: 6,
  E_FETCHRECORD_TIMEOUT: 7,
  E_FETCHRECORD_ERROR: 8,
  E_PHONE_INFO_ERROR: 9,
  E_ZULINUM_ERROR: 10,
  E_PHONE_FILTER: 11,
  E_PHONE_EXCHANGE_ERROR: 12,
  E_PLATFORM_COIN_ERROR: 13,
  E_PHONE_EXCHANGE_BUHUO: 14,
  E_PHONE_EXCHANGE_DOWN: 15,
  E_EXCHANGE_TOTAL_LIMIT: 16,
  E_EXCHANGE_PERSON_LIMIT: 17,
  E_ITEM_EXCHANGE_ERROR: 18,
  E_ITEM_INVALID_ERROR: 19,
  E_GET_EXCHANGECODE_ERROR: 20,
  E_NETWORK_ERROR: 21,
  E_RUNOUT_ERROR: 22,
  E_GAMEITEM_EXPIRED: 23,
  E_CHANGE_CODE_EMPTY: 24,
  E_EXCHANGE_NEW_PLAYER_ONLY: 25,
  E_NOT_SUPPORT_NUMBER: 26,
  E_EXPRESSAVATAR_FAILD_INGAME_SAME_ID_DIFF_LVL_OR_DIFF_TYPE: 27,
  E_GET_GAMEID_CONFIG_FAILED: 28,
  E_GET_ITEMID_CONFIG_FAILED: 29,
  E_INPUT_PARA_INVALID: 30,
  E_SOURCE_ITEM_NUM_NOT_ENOUGH: 31,
  E_DEDUCT_SOURCE_ITEM_FAILED: 32,
  E_QUERY_DST_ITEM_INFO_FAILED: 33,
  E_SEND_DST_ITEM_FAILED: 34,
} as const;
/**
 * Counted from 1, so 0 names no kind of exchange.
 */
export const ItemExchangeType = {
  PHONE_FARE: 1,
  PLATFORM_COIN: 2,
  REAL_ITEM: 3,
  GAME_ITEM: 4,
  ACT_ITEM: 5,
  CODE_ITEM: 6,
} as const;
/**
 * Tells what was handed out, which is a separate question from the ResultID that stands beside
 * ExchangeResultType in a response.
 */
export const ExchangeNormalItemResultType = {
  E_NORMAL_ITEM_EXCHANGE_ITEM_SUCC: 0,
  /** An equal reward was given in place of the item. */
  E_NORMAL_ITEM_EXCHANGE_EQUAL_REWARD: 1,
} as const;

/**
 * Every request of the item exchange carries one, in front of its other fields except in
 * CActivityItemExchangeReq, where ExchangeID comes first. The Transparent pair has the same shape
 * and cap in the responses, apart from CResponseAvatarExchange and CResponseExchangeNormalItem,
 * which have none.
 */
export const TUserInfo = record('TUserInfo', {
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  ClientVersion: i32,
  OpenIdLen: i16,
  OpenId: text('OpenIdLen', IE_MAX_OPENID_LENTH),
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
});
/**
 * Goes with four of the requests in addition to TUserInfo, under the names ReqInfo,
 * ReqExchangeDiamondInfo and CommonDiamondReqInfo. OpenId is thus sent twice, and the caps differ:
 * 128 in TUserInfo, 1024 here.
 */
export const TCommonDiamondReqInfoItemExchange = record('TCommonDiamondReqInfoItemExchange', {
  OpenIdLen: i16,
  OpenId: text('OpenIdLen', 1024),
  OpenKeyLen: i16,
  OpenKey: text('OpenKeyLen', 1024),
  PfKeyLen: i16,
  PfKey: text('PfKeyLen', 1024),
  PfLen: i16,
  Pf: text('PfLen', 1024),
  PayTokenLen: i16,
  PayToken: text('PayTokenLen', 1024),
  ServiceTag: i32,
});
/**
 * One layout serves different kinds of exchange, so the phone and identity card fields are present
 * even when a kind has no use for them; an empty one is a length of 0. Both are wrapped in
 * `secret`.
 */
export const CRequestItemExchange = record('CRequestItemExchange', {
  UserInfo: sub(() => TUserInfo),
  ExchangeID: i32,
  SourceItemNum: i32,
  SourceItemID: i32,
  DestItemNum: i32,
  DestItemID: i32,
  PhoneNumLen: i16,
  PhoneNum: secret(text('PhoneNumLen', IE_MAX_PHONE_NUM)),
  IDCardLen: i16,
  IDCard: secret(text('IDCardLen', IE_MAX_IDCARD_NUM)),
  ZuliNum: u32,
  NickNameLen: i16,
  NickName: text('NickNameLen', IE_MAX_NAME_LEN),
  ReqInfo: sub(() => TCommonDiamondReqInfoItemExchange),
});
/** What remains for all players and for this one, and for how long; -1 stands for no value. */
const limits = {
  LimitRemain: i32(-1),
  LimitTotal: i32(-1),
  PersonRemain: i32(-1),
  PersonTotal: i32(-1),
  PersonDuration: i32(-1),
  LimitDuration: i32(-1),
  ReserveNum: i16,
  Reserve: list(i32, 'ReserveNum', 8),
};
/**
 * The spread puts the fields of `limits` behind ExchangeID in the order they are written there, so
 * reordering or extending `limits` changes this message and TExchangeDynamicCfg at once. A
 * LimitRemain of 0 means nothing is left while -1 means no value, so a test for `<= 0` would mix
 * the two.
 */
export const CResponseItemExchange = record('CResponseItemExchange', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  SourceItemID: i32,
  SourceItemRemain: i32,
  DestItemID: i32,
  DestItemNum: i32,
  DescLen: i16,
  Desc: text('DescLen', IE_MAX_DESC_LENTH),
  ExchangeID: i32,
  ...limits,
});
/**
 * From and To choose the stretch of the history to fetch; the answer repeats both, which tells the
 * caller which page has come back.
 */
export const CRequestFetchExchangeRecord = record('CRequestFetchExchangeRecord', {
  UserInfo: sub(() => TUserInfo),
  From: i32,
  To: i32,
});
export const TExchangeRecord = record('TExchangeRecord', {
  Time: u32,
  NameLen: i16,
  Name: text('NameLen', IE_MAX_NAME_LEN),
  ItemDescLen: i16,
  ItemDesc: text('ItemDescLen', IE_MAX_DESC_LENTH),
  Reserve1: i32,
  Reserve2: i32,
});
/**
 * RecordNum counts the records in this answer, at most 100, while TotalRecordNum speaks of the
 * whole history. With 250 records in total a caller needs at least three requests, for 100, 100
 * and 50.
 */
export const CResponseFetchExchangeRecord = record('CResponseFetchExchangeRecord', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  DescLen: i16,
  Desc: text('DescLen', IE_MAX_DESC_LENTH),
  TotalRecordNum: i16,
  From: i32,
  To: i32,
  RecordNum: i16,
  ExchangeRecord: list(() => TExchangeRecord, 'RecordNum', IE_MAX_EXCHANGE_RECORD_NUM),
});
export const CRequestFetchExchangeCfg = record('CRequestFetchExchangeCfg', {
  UserInfo: sub(() => TUserInfo),
  ExchangeCount: i16,
  ExchangeID: list(i32, 'ExchangeCount', IE_MAX_EXCHANGE_CFG_NUM),
});
/**
 * Both lists are capped at 1 and so act as optional parts: a count of 0 means the part is absent,
 * and entry 0 may be read only after looking at the count. The arrow functions matter, since the
 * two records are declared further down and naming them directly would throw while the module
 * loads.
 */
export const TExchangeCfg = record('TExchangeCfg', {
  ExchangeID: i32,
  BaseCfgNum: i16,
  BaseCfg: list(() => TExchangeBaseCfg, 'BaseCfgNum', 1),
  DynamicCfgNum: i16,
  DynamicCfg: list(() => TExchangeDynamicCfg, 'DynamicCfgNum', 1),
});
/**
 * Built from the very object that CResponseItemExchange spreads, so the remaining amounts read
 * alike whether they come with a configuration or after an exchange.
 */
export const TExchangeDynamicCfg = record('TExchangeDynamicCfg', limits);
/**
 * Each entry carries its own ExchangeID, so callers can match entries by id and need not rely on
 * the order in which they asked.
 */
export const CResponseFetchExchangeCfg = record('CResponseFetchExchangeCfg', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  DescLen: i16,
  Desc: text('DescLen', IE_MAX_DESC_LENTH),
  CfgNum: i16,
  ExchangeCfg: list(() => TExchangeCfg, 'CfgNum', IE_MAX_EXCHANGE_CFG_NUM),
});
/**
 * The part of a configuration that does not depend on the player: what is given, what is received
 * and when. What remains is in TExchangeDynamicCfg. The times are 32 bits wide here, but 64 bits
 * in TActivityItemExchange.
 */
export const TExchangeBaseCfg = record('TExchangeBaseCfg', {
  ExchangeType: i32,
  SourceItemNum: i32,
  SourceItemID: i32,
  SourceDescLen: i16,
  SourceDesc: text('SourceDescLen', IE_MAX_ITEMNAME_NUM),
  DestItemNum: i32,
  DestItemID: i32,
  DestDescLen: i16,
  DestDesc: text('DestDescLen', IE_MAX_ITEMNAME_NUM),
  DestIconLen: i16,
  DestIcon: text('DestIconLen', IE_MAX_ICONNAME_LEN),
  StartTime: u32,
  EndTime: u32,
});

// The game neither sends nor reads what follows.

export const CRequestFetchExchangeCode = record('CRequestFetchExchangeCode', {
  UserInfo: sub(() => TUserInfo),
  ItemID: i32,
  ItemSeq: i32,
});
export const TExchangeCodeInfo = record('TExchangeCodeInfo', {
  ItemID: i32,
  ItemSeq: i32,
  CodeLen: i16,
  ExchangeCode: text('CodeLen', IE_MAX_EXCHANGE_CODE_LEN),
  StartTime: u32,
  ExpiredTime: u32,
  Account: u32,
  Client: u32,
  ReservedNum: i16,
  Reserved: list(i32, 'ReservedNum', MAX_RESERVE_NUM),
});
/**
 * Desc is a list of single numbers here, while the other responses of the item exchange declare it
 * as text; code that shows it must convert it first.
 */
export const CResponseFetchExchangeCode = record('CResponseFetchExchangeCode', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  DescLen: i16,
  Desc: list(i8, 'DescLen', IE_MAX_DESC_LENTH),
  CodeInfo: sub(() => TExchangeCodeInfo),
});
/**
 * The count is 32 bits wide, unlike the 16-bit counts of the messages above, and the list holds at
 * most 2 codes.
 */
export const TDataPlayerExchangeCode = record('TDataPlayerExchangeCode', {
  Version: i32,
  Num: i32,
  astExchangeCode: list(() => TExchangeCodeInfo, 'Num', 2),
});
export const TActivityItemInfo = record('TActivityItemInfo', { ItemID: i32, ItemCount: i32 });
/**
 * SrcItemInfoNum counts two lists, SrcItemInfo and PlayerSrcItemCount, so they must have equal
 * length and are read side by side. With a count of 3, PlayerSrcItemCount[2] belongs to
 * SrcItemInfo[2]. The items received have a count of their own.
 */
export const TActivityItemExchange = record('TActivityItemExchange', {
  ExchangeID: i32,
  StartTime: i64,
  EndTime: i64,
  LimitType: i16,
  MaxExchangeNum: i16,
  CurExchangeNum: i16,
  SrcItemInfoNum: i16,
  SrcItemInfo: list(() => TActivityItemInfo, 'SrcItemInfoNum', MAX_ACTIVITY_ITEM_INFO_NUM),
  PlayerSrcItemCount: list(i32, 'SrcItemInfoNum', MAX_ACTIVITY_ITEM_INFO_NUM),
  DstItemInfoNum: i16,
  DstItemInfo: list(() => TActivityItemInfo, 'DstItemInfoNum', MAX_ACTIVITY_ITEM_INFO_NUM),
  ExchangeDescLen: i16,
  ExchangeDesc: text('ExchangeDescLen', MAX_EXCHANGE_DESC_LEN),
  FakeUrlLen: i16,
  FakeUrl: text('FakeUrlLen', MAX_FAKE_URL_LEN),
  ReservedNum: i16,
  Reserved: list(i32, 'ReservedNum', MAX_RESERVE_NUM),
});
export const CFetchActivityItemExchangeInfoReq = record('CFetchActivityItemExchangeInfoReq', {
  UserInfo: sub(() => TUserInfo),
  ExchangeIDNum: i16,
  ExchangeID: list(i32, 'ExchangeIDNum', MAX_ACTIVITY_EXCHANGE_ID_NUM),
});
export const CFetchActivityItemExchangeInfoRsp = record('CFetchActivityItemExchangeInfoRsp', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  DescLen: i16,
  Desc: text('DescLen', IE_MAX_DESC_LENTH),
  ActivityItemExchangeNum: i16,
  ActivityItemExchange: list(
    () => TActivityItemExchange,
    'ActivityItemExchangeNum',
    MAX_ACTIVITY_EXCHANGE_ID_NUM,
  ),
});
export const CActivityItemExchangeReq = record('CActivityItemExchangeReq', {
  ExchangeID: i32,
  UserInfo: sub(() => TUserInfo),
  ReqExchangeDiamondInfo: sub(() => TCommonDiamondReqInfoItemExchange),
});
/**
 * Returns the full exchange entry, including CurExchangeNum and PlayerSrcItemCount, so a caller
 * can refresh what it shows from this answer without fetching the list again.
 */
export const CActivityItemExchangeRsp = record('CActivityItemExchangeRsp', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  DescLen: i16,
  Desc: text('DescLen', IE_MAX_DESC_LENTH),
  ActivityItemExchange: sub(() => TActivityItemExchange),
});
export const CRequestAvatarExchange = record('CRequestAvatarExchange', {
  UserInfo: sub(() => TUserInfo),
  ReqInfo: sub(() => TCommonDiamondReqInfoItemExchange),
  SourceItemID: i32,
});
/**
 * Has fields for an avatar and for a reward item next to each other; ExchangeResultType is there
 * to tell the outcomes apart. Without a Transparent field, the answer offers only SourceItemID to
 * tie it to its request.
 */
export const CResponseAvatarExchange = record('CResponseAvatarExchange', {
  ResultID: i16,
  ExchangeResultType: i16,
  SourceItemID: i32,
  SourceItemRemain: i32,
  AvatarID: i32,
  AvatarSeq: i32,
  AvatarExp: i32,
  AvatarLvl: i32,
  AvatarType: i32,
  AvatarValidValue: i32,
  SkillIDCount: i8,
  SkillID: list(i32, 'SkillIDCount', 8),
  ReservedLen: i16,
  Reserved: text('ReservedLen', 32),
  RewardItemID: i32,
  RewardItemNum: i32,
  ExpressAvatarValidValue: i32,
});
/**
 * Uin is sent beside UserInfo because TUserInfo identifies the player by OpenId and has no number
 * for them.
 */
export const CRequestStoreRealItemExchange = record('CRequestStoreRealItemExchange', {
  UserInfo: sub(() => TUserInfo),
  ExchangeID: i32,
  SourceItemNum: i32,
  SourceItemID: i32,
  DestItemNum: i32,
  DestItemID: i32,
  Uin: u32,
});
export const CResponseStoreRealItemExchange = record('CResponseStoreRealItemExchange', {
  ResultID: i16,
  TransLen: i16,
  Transparent: list(i8, 'TransLen', IE_MAX_TRANS_LEN),
  ReserveNum: i16,
  Reserve: list(i32, 'ReserveNum', 4),
});
export const CRequestExchangeNormalItem = record('CRequestExchangeNormalItem', {
  UserInfo: sub(() => TUserInfo),
  CommonDiamondReqInfo: sub(() => TCommonDiamondReqInfoItemExchange),
  SourceItemID: i32,
  SourceItemNum: i32,
});
/**
 * Keeps three items apart: the source with what remains of it, the item exchanged for, and the
 * reward. Each has its own id, so an amount must be read with the id of its group.
 */
export const CResponseExchangeNormalItem = record('CResponseExchangeNormalItem', {
  ResultID: i16,
  ExchangeResultType: i16,
  SourceItemID: i32,
  SourceItemRemainNum: i32,
  ExchangeItemID: i32,
  ExchangeItemRemainNum: i32,
  ExchangeItemValidTime: i32,
  RewardItemID: i32,
  RewardItemNum: i32,
});

// The tournament's red envelope: an item of the personal information.

export const EM_FIGHT_TOP_CUBE_DEFINE = {
  EM_FIGHT_TOP_CUBEID: 3000072,
  EM_FIGHT_TOP_KEY1: 26003,
  EM_FIGHT_TOP_KEY2: 0,
  EM_FIGHT_TOP_TOTAL_INFO_UIN: 10000,
  EM_FIGHT_TOP_TOTAL_ENROLL_COUNT_INDEX2: 2,
  EM_FIGHT_TOP_TOTAL_REWARD_COUNT_INDEX3: 3,
  EM_FIGHT_TOP_BLOB_FIELD_INDEX: 10,
} as const;

/**
 * Arrives as a piece of the personal information, under bit 2048, where CRspQueryInfoByBitflagEx
 * decodes it. The Total fields stand beside EnrollCnt and RewardCnt, which should not be confused
 * with them. PrizeInfo names its record through an arrow function because that record is declared
 * below.
 */
export const TLVRSPRedEvopInfo = record('TLVRSPRedEvopInfo', {
  Result: i32,
  EventID: i32,
  TotalEnrollCnt: i32,
  TotalRewardCnt: i32,
  PrizeInfo: sub(() => TFightTopRedEvopPrize),
  EnrollCnt: i32,
  RewardCnt: i32,
});
/**
 * A count of 0 leaves just the two count bytes, so an empty prize list is a valid value.
 */
export const TFightTopRedEvopPrize = record('TFightTopRedEvopPrize', {
  RedEvopItemCnt: i16,
  RedEvopItem: list(() => TFightTopRedEvopItem, 'RedEvopItemCnt', MAX_FIGHT_TOP_INFO_COUNT),
});
/**
 * One entry for one match, identified by three ids together with its times; TotalAmount and
 * RewardAmount are separate sums, as are the counts before them.
 */
export const TFightTopRedEvopItem = record('TFightTopRedEvopItem', {
  MatchID: i32,
  MatchSeriesID: i32,
  MatchGameID: i32,
  MatchStartTime: i32,
  MatchEndTime: i32,
  EnrollPlayer: i32,
  TotalRewardCount: i32,
  TotalAmount: i32,
  RewardAmount: i32,
});
