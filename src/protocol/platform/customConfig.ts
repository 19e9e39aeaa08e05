// Configuration tables that the service chooses for each player. A client names the tables that it wants, each
// with the MD5 of the copy that it has.
import { bytes, hex, i16, i32, i64, list, record, secret, sub, text, tlv, u32 } from '@/records';

/**
 * Upper bounds for the counted fields below. A plain request names at most 10 tables, a group
 * request at most 32.
 */
export const PROTO_MAX_TRANSMSG_LEN = 256;
export const PROTO_MAX_OPENID_LEN = 128;
export const PROTO_MAX_VERSION_LEN = 64;
export const PROTO_MAX_MD5_HASH_LEN = 16;
export const PROTO_MAX_CONFIG_LEN = 30000;
export const PROTO_MAX_CONFIG_NUM = 10;
export const PROTO_MAX_REQ_KEY_NUM = 20;
export const PROTO_CONFIG_CONTENT_MAX_KEY_LEN = 256;
export const PROTO_CONFIG_CONTENT_MAX_VALUE_LEN = 1024;
export const PROTO_CONFIG_CONTENT_MAX_OPENKEY_STR_LEN = 256;
export const PROTO_CONFIG_CONTENT_MAX_PF_RELATED_STR_LEN = 1024;
export const PROTO_MAX_MISSION_EVENT_EXTRA_DATA_NUM = 8;
export const PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP = 32;

/** What becomes of one table that was asked for. */
export const RET_TYPE = { RT_SUC: 0, RT_ERR: 1, RT_SAME_MD5: 100 } as const;
/**
 * Requests use 1 to 3 and replies 4 to 6, in the same order: player, table, reserve. TLVUNIT
 * repeats these numbers as its keys.
 */
export const TLV_TYPE = {
  EM_REQ_PLAYER_INFO: 1,
  EM_REQ_CONFIG_INFO: 2,
  EM_REQ_RESERVE: 3,
  EM_RSP_PLAYER_INFO: 4,
  EM_RSP_CONFIG_INFO: 5,
  EM_RSP_RESERVE: 6,
} as const;
export const RULE_CHG_CAPACITY = { DECREASE_COUNT: 1 } as const;
/** The flag of a table whose content is a zlib stream. */
export const CFG_IS_ZIPPED = 1;

/**
 * Opens the requests, replies and the notice that spread it, always as the first members. The
 * length comes first because it counts the bytes after it.
 */
const transparent = {
  m_shTransparentLen: i16,
  m_ucTransparent: bytes('m_shTransparentLen', PROTO_MAX_TRANSMSG_LEN),
};

/**
 * Four texts, each behind its own length. Pf is the one not wrapped in `secret`; keep the wrapper
 * on the others when moving them.
 */
const keys = {
  OpenKeyLen: i16,
  OpenKey: secret(text('OpenKeyLen', PROTO_CONFIG_CONTENT_MAX_OPENKEY_STR_LEN)),
  PfKeyLen: i16,
  PfKey: secret(text('PfKeyLen', PROTO_CONFIG_CONTENT_MAX_PF_RELATED_STR_LEN)),
  PfLen: i16,
  Pf: text('PfLen', PROTO_CONFIG_CONTENT_MAX_PF_RELATED_STR_LEN),
  PayTokenLen: i16,
  PayToken: secret(text('PayTokenLen', PROTO_CONFIG_CONTENT_MAX_PF_RELATED_STR_LEN)),
};

/**
 * Shared by both forms of the request, so a member added here changes both layouts. The keys
 * follow Version here, whereas CReqCustomizedConfigContent has them before it.
 */
const player = {
  Uin: u32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', PROTO_MAX_OPENID_LEN),
  AccountType: i32,
  ClieneType: i32,
  GameID: i32,
  /** Major, minor and patch number, one byte each, and a zero byte. */
  Version: u32,
  ...keys,
};

/**
 * Names one wanted table. It serves the group request directly and the other form as the body of a
 * unit of type 2.
 */
export const TReqConfigInfo = record('TReqConfigInfo', {
  ID: i32,
  Md5Len: i16,
  Md5: hex('Md5Len', PROTO_MAX_MD5_HASH_LEN),
});

/**
 * Ret starts at -1, which is none of the RET_TYPE values, so an entry that nobody filled does not
 * pass for a success. Md5 holds raw bytes here but hex in TRspConfigInfo; convert before comparing
 * the two.
 */
export const TRspConfigInfoForGroup = record('TRspConfigInfoForGroup', {
  /** One of `RET_TYPE`. */
  Ret: i32(-1),
  ID: i32,
  Md5Len: i16,
  Md5: bytes('Md5Len', PROTO_MAX_MD5_HASH_LEN),
  CfgLen: i32,
  Cfg: bytes('CfgLen', PROTO_MAX_CONFIG_LEN),
  ValidTime: i32,
});

/**
 * Has no ChannelID, because the group request carries it further out. TReqPlayerInfo below appends
 * it to the same members.
 */
export const TReqPlayerInfoForGroup = record('TReqPlayerInfoForGroup', player);

/**
 * One player, one group and up to 32 tables. Capacity and ChannelID are plain members at the end,
 * where the other form puts them into TReqReserve and TReqPlayerInfo.
 */
export const CReqGroupCustomizedConfig = record('CReqGroupCustomizedConfig', {
  ...transparent,
  ReqPlayerInfo: sub(() => TReqPlayerInfoForGroup),
  ReqGroupID: i32(-1),
  ReqGroupConfigNum: i16,
  ReqGroupConfigInfo: list(() => TReqConfigInfo, 'ReqGroupConfigNum', PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP),
  Capacity: u32,
  ChannelID: u32,
});

/**
 * The three lists run in parallel and are joined by index. With RspGroupConfigNum 2 come two table
 * records, then two flags, then two lengths, and the second flag belongs to the second table.
 * Dropping a table from one list means dropping it from all three.
 */
export const CRspGroupCustomizedConfig = record('CRspGroupCustomizedConfig', {
  ...transparent,
  Ret: i32(-1),
  SystemTime: i32,
  RspGroupID: i32(-1),
  /** Of each of the next three lists: they speak of the same tables. */
  RspGroupConfigNum: i16,
  RspGroupConfigInfo: list(
    () => TRspConfigInfoForGroup,
    'RspGroupConfigNum',
    PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP,
  ),
  RspGroupConfigFlag: list(u32, 'RspGroupConfigNum', PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP),
  RspGroupConfigOriLen: list(i32, 'RspGroupConfigNum', PROTO_MAX_CONFIG_NUM_IN_ONE_GROUP),
});

// The same as type-length-value units.

export const TReqPlayerInfo = record('TReqPlayerInfo', { ...player, ChannelID: u32 });
export const TRspPlayerInfo = record('TRspPlayerInfo', { Uin: u32 });
/**
 * A unit body of four bytes; the group request has the same number as a direct member.
 */
export const TReqReserve = record('TReqReserve', { Capacity: u32 });
export const TRspReserve = record('TRspReserve', { Reserve: i32 });
/**
 * Carries CfgFlag and OriLen itself, where the group reply keeps them in parallel lists, so a unit
 * describes its table completely. CfgLen counts the bytes as sent, at most 30000.
 */
export const TRspConfigInfo = record('TRspConfigInfo', {
  Ret: i32(-1),
  ID: i32,
  Md5Len: i16,
  Md5: hex('Md5Len', PROTO_MAX_MD5_HASH_LEN),
  CfgLen: i32,
  Cfg: bytes('CfgLen', PROTO_MAX_CONFIG_LEN),
  ValidTime: i32,
  CfgFlag: u32,
  OriLen: i32,
  RuleID: i32(-1),
});

/**
 * One unit type for both directions: the type number selects the body from this table.
 */
export const TLVUNIT = record('TLVUNIT', {
  tlv: tlv(2, 2, TLV_TYPE.EM_REQ_PLAYER_INFO, {
    // The keys are the numbers of TLV_TYPE written out, so a change in one place has to be made in
    // the other.
    1: () => TReqPlayerInfo,
    2: () => TReqConfigInfo,
    3: () => TReqReserve,
    4: () => TRspPlayerInfo,
    5: () => TRspConfigInfo,
    6: () => TRspReserve,
  }),
});

/**
 * All three places accept any TLVUNIT, so whoever fills the request must choose the kind: player
 * information 1, tables 2, reserve 3. ReqConfigNum counts the units in the middle, at most 10.
 */
export const CReqCustomizedConfig = record('CReqCustomizedConfig', {
  ...transparent,
  ReqPlayerInfo: sub(() => TLVUNIT),
  ReqConfigNum: i16,
  ReqConfigInfo: list(() => TLVUNIT, 'ReqConfigNum', PROTO_MAX_CONFIG_NUM),
  ReqReserve: sub(() => TLVUNIT),
});

/**
 * Mirrors the request with the kinds 4, 5 and 6. Ret speaks for the whole reply and starts at -1;
 * each table has a Ret of its own inside its unit.
 */
export const CRspCustomizedConfig = record('CRspCustomizedConfig', {
  ...transparent,
  Ret: i32(-1),
  SystemTime: i32,
  RspPlayerInfo: sub(() => TLVUNIT),
  RspConfigNum: i16,
  RspConfigInfo: list(() => TLVUNIT, 'RspConfigNum', PROTO_MAX_CONFIG_NUM),
  RspReserve: sub(() => TLVUNIT),
});

// Single values of a table, and the state of a rule. The game neither sends nor reads them.

export const ConfigContentKey = record('ConfigContentKey', {
  KeyLen: i16,
  Key: text('KeyLen', PROTO_CONFIG_CONTENT_MAX_KEY_LEN),
});
/**
 * The value is kept as bytes, whereas the key is text, so a reader has to decode it.
 */
export const ConfigContentValue = record('ConfigContentValue', {
  ValueLen: i16,
  Value: bytes('ValueLen', PROTO_CONFIG_CONTENT_MAX_VALUE_LEN),
});
/**
 * Ret belongs to this one pair, apart from the ResultID of the whole reply.
 */
export const ConfigContentKV = record('ConfigContentKV', {
  Key: sub(() => ConfigContentKey),
  Value: sub(() => ConfigContentValue),
  Ret: i32,
});
/**
 * Asks for up to 20 keys of one table. KeyNum takes four bytes, unlike the two-byte counts of the
 * table lists above.
 */
export const CReqCustomizedConfigContent = record('CReqCustomizedConfigContent', {
  ...transparent,
  Uin: u32,
  AccountType: i32,
  ClieneType: i32,
  GameID: i32,
  ConfigID: i32,
  KeyNum: i32,
  Key: list(() => ConfigContentKey, 'KeyNum', PROTO_MAX_REQ_KEY_NUM),
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', PROTO_MAX_OPENID_LEN),
  ...keys,
  Version: u32,
  ChannelID: u32,
});
/**
 * FoundKVNum counts the pairs that came back, with the same bound of 20 as the keys in the
 * request.
 */
export const CRspCustomizedConfigContent = record('CRspCustomizedConfigContent', {
  ...transparent,
  ResultID: i32(-1),
  FoundKVNum: i32,
  FoundKV: list(() => ConfigContentKV, 'FoundKVNum', PROTO_MAX_REQ_KEY_NUM),
  RuleID: i32,
  RuleChgCapacity: i64,
  Md5Len: i16,
  Md5: bytes('Md5Len', PROTO_MAX_MD5_HASH_LEN),
});
/**
 * ChangeType takes eight bytes, although RuleID before it takes four. Up to 8 extra numbers
 * follow, counted by the member in front of them.
 */
export const CNotifyChangeRuleStatus = record('CNotifyChangeRuleStatus', {
  ...transparent,
  Uin: u32,
  AccountType: i32,
  ClieneType: i32,
  GameID: i32,
  RuleID: i32,
  ChangeType: i64,
  MissionEventExtraDataNum: i32,
  MissionEventExtraData: list(i32, 'MissionEventExtraDataNum', PROTO_MAX_MISSION_EVENT_EXTRA_DATA_NUM),
});
