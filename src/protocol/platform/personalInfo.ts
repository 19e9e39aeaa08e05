/*
 * Asks the platform for chosen pieces of a player's data and reads the answer, which brings them
 * as a run of numbered pieces. The request joins the wanted bits in QueryFlag.
 * CRspQueryInfoByBitflagEx takes the fixed fields first, then its `afterDecode` walks the pieces:
 * the number of each picks a record from `pieces`, the record reads itself from the buffer, and
 * `rspMap` holds it under its bit. These records belong to the answer object and are used again at
 * its next decode. A second group of messages, 16010 and 18126, serves the personal panel and its
 * switches.
 */
import { assign } from '@/base/assign';
// What the platform knows of a player, asked bit by bit.
import {
  bytes,
  ch,
  i8,
  i16,
  i32,
  i64,
  list,
  message,
  type QvBuffer,
  record,
  str,
  sub,
  text,
  u32,
  u64,
} from '@/records';
import { CRspGetAvatarInfo } from './dbAssist';
import { TLVRSPRedEvopInfo } from './itemExchange';

export const LGSVC_PERSONAL_INFO_MAX_TRANSPARENT_LEN = 256;
export const LGSVC_PERSONAL_INFO_MAX_URL_LEN = 4096;
/**
 * Stays below 32767, the largest value that the signed 16-bit TLVBufLen can hold.
 */
export const LGSVC_PERSONAL_INFO_MAX_TLVBUF_LEN = 24576;
export const MAX_OPENID_STR_LEN = 256;
export const MAX_OPENKEY_STR_LEN = 256;
export const MAX_PFKEY_STR_LEN = 128;
export const MAX_PF_STR_LEN = 128;
export const MAX_PAYTOKEN_STR_LEN = 128;
export const MAX_WJ_LEVELNAME_LEN = 21;
export const MAX_HISTORY_ROUND_NUM_PER_MODE = 20;
export const MAX_PLAYBACK_DATA_STORE_NUM = 50;
export const MSGID_C2S_REQ_PERSONAL_INFO = 16010;
export const MSGID_C2S_REQ_QUERY_INFO_BY_BITFLAG = 16033;
export const MSGID_C2S_CLIENT_PERSONAL_PANEL_SETTING_SWITCH = 18126;

/** What can be asked of a player; the kind of a piece is the number of its bit, counted from 1. */
export const QUERY_INFO_BIT_FLAG = {
  BIT_FLAG_QUERY_BEAN: 1,
  BIT_FLAG_QUERY_DIAMOND: 2,
  BIT_FLAG_QUERY_POWER: 4,
  BIT_FLAG_QUERY_AVATAR_LIST: 8,
  BIT_FLAG_QUERY_PLAYER_INFO: 16,
  BIT_FLAG_QUERY_TICKET_INFO: 32,
  BIT_FLAG_QUERY_SHARE_GIFT_PACKAGE: 64,
  BIT_FLAG_QUERY_NEWBIE_GUIDE_FLAG: 128,
  BIT_FLAG_QUERY_FUKA_FLAG: 256,
  BIT_FLAG_QUERY_FIGHT_DUAN_FLAG: 1024,
  BIT_FLAG_QUERY_FIGHT_TOP_RED_EVOP: 2048,
  BIT_FLAG_QUERY_HISTORY_ROUND_INFO: 4096,
  BIT_FLAG_QUERY_HEALTH_PLAY_INFO: 8192,
  BIT_FLAG_QUERY_LOCATION_INFO: 16384,
} as const;
/**
 * Bits that can be joined, as 1 | 16 = 17. EM_REQ_ALL has all 32 bits set, and JavaScript's
 * bitwise operators return signed numbers: 4294967295 | 0 is -1, so a comparison with the constant
 * after such an operation needs `>>> 0`.
 */
export const REQ_CTRL_FLAG = {
  EM_REQ_LITE: 1,
  EM_REQ_CHALLENGE: 2,
  EM_REQ_NEW_PC: 4,
  EM_REQ_WJ_MATCH: 8,
  EM_REQ_ALL_WITH_HEAD_NAME: 16,
  EM_NEW_CLIENT_PANEL_INFO: 32,
  EM_REQ_ALL: 4294967295,
} as const;
export const PersonalInfoPannelClientAbility = { PPCA_CLIENT_ABILITY_SUPPORT_TRIAL_AVATAR: 1 } as const;
/**
 * 0 stands for unknown and is not a rank below 1.
 */
export const TLV_LOCATION_INFO_CITY_TYPE = {
  EM_TLV_LOCATION_INFO_CITY_TYPE_UNKNOWN: 0,
  EM_TLV_LOCATION_INFO_CITY_TYPE_YIXIAN: 1,
  EM_TLV_LOCATION_INFO_CITY_TYPE_XINYIXIAN: 2,
  EM_TLV_LOCATION_INFO_CITY_TYPE_ERXIAN: 3,
  EM_TLV_LOCATION_INFO_CITY_TYPE_SANXIAN: 4,
  EM_TLV_LOCATION_INFO_CITY_TYPE_SIXIAN: 5,
  EM_TLV_LOCATION_INFO_CITY_TYPE_WUXIAN: 6,
} as const;
export const SETTING_SWITCH_CMD = {
  EM_SETTING_SWITCH_CMD_HISTORY_DISPLAY_RIGHT: 1,
  EM_SETTING_SWITCH_CMD_LBS_DISABLE: 2,
} as const;

/**
 * QueryFlag is the union of the wanted bits: bean, diamond and player information give 1 + 2 + 16
 * = 19. Ask only for bits that have a record in `pieces`, because a single piece without one makes
 * the decoding of the entire answer throw.
 */
export const CReqQueryInfoByBitflag = record('CReqQueryInfoByBitflag', {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Uin: u32(1),
  AccType: i32,
  ClientType: i32,
  GameId: i32,
  OpenIdLen: i16,
  OpenId: text('OpenIdLen', 256),
  OpenKeyLen: i16,
  OpenKey: text('OpenKeyLen', 256),
  PfKeyLen: i16,
  PfKey: text('PfKeyLen', 128),
  PfLen: i16,
  Pf: text('PfLen', 128),
  PayTokenLen: i16,
  PayToken: text('PayTokenLen', 128),
  QueryFlag: i64,
  ClientAbility: i64,
});
/**
 * Leaves the pieces undecoded in TLVBuf. CRspQueryInfoByBitflagEx has the same fields up to
 * RspQueryFlag and then reads TLVBufLen and the buffer itself, piece by piece; it has no field for
 * the ObFlag that follows.
 */
export const CRspQueryInfoByBitflag = record('CRspQueryInfoByBitflag', {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Uin: u32(1),
  Ret: i32,
  RspQueryFlag: i64,
  TLVBufLen: i16,
  TLVBuf: bytes('TLVBufLen', LGSVC_PERSONAL_INFO_MAX_TLVBUF_LEN),
  ObFlag: ch,
});

// The pieces of an answer

const Result = i32;
/**
 * Result speaks for this piece alone, apart from the Ret of the whole answer, so both have to be
 * looked at before the amount is used.
 */
export const TLVRSPQueryBean = record('TLVRSPQueryBean', { Result, BeanAmt: i64 });
export const TLVRSPQueryDiamond = record('TLVRSPQueryDiamond', {
  Result,
  FirstSave: i32,
  Diamond: i32,
  GenDiamond: i32,
  SaveAmt: i32,
  GenExpire: i32,
});
export const TLVRSPQueryPower = record('TLVRSPQueryPower', { Result, Uin: u32, Power: i32, NeedTime: i32 });
/**
 * PlayerLvl starts at 1, so a record not yet decoded shows a player of the first level and not of
 * level 0.
 */
export const TLVRSPQueryPlayInfo = record('TLVRSPQueryPlayInfo', {
  Result,
  Uin: u32,
  PlayerLvl: i32(1),
  SuperLvl: i32,
  TotalGame: i32,
  WinGame: i32,
  Like: i32,
  UnLike: i32,
  GameExp: i32,
  RegTime: i32,
  Title: i32,
  TopTitle: i32,
  Medal: i32,
  TitleSeason: i32,
  TitleSeasonEndTimeStamp: u32,
});
/**
 * Each text has its own length field and cap, and an empty one still takes up its two length
 * bytes, which keeps the fields behind it in place.
 */
export const TLVRSPQueryTicketInfo = record('TLVRSPQueryTicketInfo', {
  Result,
  GetTicketTime: i32,
  MatchID: i32,
  TicketNum: i32,
  TicketIndex: i32,
  NameLen: i16,
  Name: text('NameLen', 128),
  IdentLen: i16,
  Ident: text('IdentLen', 32),
  PhoneLen: i16,
  Phone: text('PhoneLen', 32),
  MailLen: i16,
  Mail: text('MailLen', 128),
  AddressLen: i16,
  Address: text('AddressLen', 512),
  ReservedLen: i16,
  Reserved: bytes('ReservedLen', 64),
});
/**
 * ID starts at -1, which keeps an entry that was never filled apart from a package with id 0.
 */
export const ShareGiftPackageInfo = record('ShareGiftPackageInfo', { ID: i32(-1), Cnt: i32, ValidTime: i32 });
export const TLVRSPQueryShareGiftPackage = record('TLVRSPQueryShareGiftPackage', {
  Result,
  ShareGiftPackageInfoNum: i16,
  ShareGiftPackageInfo: list(() => ShareGiftPackageInfo, 'ShareGiftPackageInfoNum', 100),
});
export const TLVRSPHealthPlayInfo = record('TLVRSPHealthPlayInfo', {
  Result,
  Age: i32,
  RewardCount: i32,
  ConfigInfoMaxTimePerSingleLogin: i32,
  ConfigInfoMaxTimePerDay: i32,
  LastSetConfigTimestamp: i32,
});
export const TLVRSPLocationInfo = record('TLVRSPLocationInfo', {
  Result,
  ISPCode: u32,
  CityCode: u32,
  ProvinceCode: u32,
  CountryCode: u32,
  CityType: i32,
});

/** The records of the pieces that the client knows, by the bit that asks for them. */
function pieces() {
  // Builds new records at each call, so two answer objects do not share any. Bits 128, 256, 1024
  // and 4096 have no entry, hence pieces numbered 8, 9, 11 and 13 make `afterDecode` throw. To
  // support one, add its record here under its bit.
  return {
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_BEAN]: new TLVRSPQueryBean(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_DIAMOND]: new TLVRSPQueryDiamond(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_POWER]: new TLVRSPQueryPower(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_AVATAR_LIST]: new CRspGetAvatarInfo(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_PLAYER_INFO]: new TLVRSPQueryPlayInfo(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_TICKET_INFO]: new TLVRSPQueryTicketInfo(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_SHARE_GIFT_PACKAGE]: new TLVRSPQueryShareGiftPackage(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_FIGHT_TOP_RED_EVOP]: new TLVRSPRedEvopInfo(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_HEALTH_PLAY_INFO]: new TLVRSPHealthPlayInfo(),
    [QUERY_INFO_BIT_FLAG.BIT_FLAG_QUERY_LOCATION_INFO]: new TLVRSPLocationInfo(),
  };
}

/** The answer with its pieces read. One that the client does not know spoils the whole. */
export class CRspQueryInfoByBitflagEx extends record('CRspQueryInfoByBitflagEx', {
  Transparent: bytes(2, 128),
  Uin: u32(1),
  Ret: i32,
  RspQueryFlag: i64,
}) {
  /**
   * One set of records per answer object, filled anew by each decode. A caller that keeps a piece
   * from `rspMap` will see its values change when the same object decodes another answer.
   */
  private readonly decodeMap = pieces();
  /** The pieces of the last answer, by the bit that asked for them. */
  rspMap: Partial<ReturnType<typeof pieces>> = {};

  /**
   * Starts where the fixed fields end and returns the position behind the pieces. The layout is a
   * 2-byte total, a 2-byte count, then for each piece a 2-byte number, a 2-byte length and the
   * body. For one bean piece at position 100, the total is 18 and the count 1; the number stands
   * at 104, the length 12 at 106 and the body at 108, and the result is 100 + 2 + 18 = 120.
   */
  override afterDecode(buffer: QvBuffer, position: number): number {
    // A new object rather than a cleared one: pieces of the previous answer that are absent from
    // this one disappear, and a map someone still holds keeps its keys.
    this.rspMap = {};
    // Counts the bytes behind itself, including the two of the count.
    const total = buffer.qvGetUint16(position);
    // With no bytes behind the total there is no count either, so reading on would take it from
    // whatever follows.
    if (total === 0) return position + 2;
    const count = buffer.qvGetUint16(position + 2);
    let at = position + 4;
    for (let index = 0; index < count; index++) {
      // Numbers count from 1, so 5 gives 1 << 4 = 16, the player information, and 12 gives 2048,
      // the red envelope.
      const bit = 1 << (buffer.qvGetUint16(at) - 1);
      const piece = this.decodeMap[bit as keyof typeof this.decodeMap];
      // The cast above only satisfies the compiler; at run time the lookup can miss. Pieces read
      // before the throw remain in `rspMap`, so it must not be used after a failed decode.
      if (!piece) throw new Error(`unknown piece ${bit} of the personal information`);
      piece.decodeFromBuffer(buffer, at + 4);
      // A number that comes twice reaches the same record again, so the later piece wins.
      assign(this.rspMap, { [bit]: piece });
      // Steps by the length the piece declares, not by what its record consumed, so extra bytes at
      // the end of a body are skipped and the next piece is still found.
      at += 4 + buffer.qvGetUint16(at + 2);
    }
    // Relies on the total instead of `at`, so bytes left behind the last piece are passed over
    // too.
    return position + 2 + total;
  }
}

// The game neither sends nor reads what follows.

export const CReqPersonalInfo = message('CReqPersonalInfo', 16010, {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Uin: u32(1),
  GameID: i32,
  ClientType: i32,
  AccountType: i32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', 256),
  AccessTokenLen: i16,
  AccessToken: text('AccessTokenLen', 256),
  SKeyLen: i16,
  SKey: text('SKeyLen', 256),
  CtrlFlag: i32,
});
/**
 * Shares number 16010 with its request, and repeats its CtrlFlag. Both levels start at 1, while
 * the other numbers here are given no starting value of their own.
 */
export const CRspPersonalInfo = message('CRspPersonalInfo', 16010, {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Result: i16,
  Uin: u32(1),
  CtrlFlag: i32,
  FaceUrlLen: i16,
  FaceUrl: text('FaceUrlLen', LGSVC_PERSONAL_INFO_MAX_URL_LEN),
  NickLen: i16,
  Nick: text('NickLen', 64),
  PlayerLvl: i16(1),
  SuperLvl: i16(1),
  TotalGame: i32,
  WinGame: i32,
  AvatarID: i32,
  AvatarLvl: i16,
  PetID: i32,
  PetLvl: i16,
  FightGoldPrize: i32,
  FightSilverPrize: i32,
  FightCopperPrize: i32,
  HistoryMaxFightScore: i32,
  HistoryMaxContinueWinCnt: i16,
  BeanCnt: i64,
  ChallengeGoldPrize: i32,
  ChallengeSilverPrize: i32,
  ChallengeCopperPrize: i32,
  FightScore: i32,
  Like: i32,
  UnLike: i32,
  GameScore: i32,
  IsGameVip: i8,
  IsSuperGameVip: i8,
  IsYearGameVip: i8,
  GameVipLvl: i8,
  GameExp: i32,
  WjRanking: u64,
  WjLevelNameLen: i16,
  WjLevelName: text('WjLevelNameLen', MAX_WJ_LEVELNAME_LEN),
  WjLevel: u32,
  WjGoldScore: u64,
  WjSilverScore: u64,
  WjRedScore: u64,
  ChallengeHistoryCompeteTimes: i32,
  HistoryCompeteTimes: i32,
  WinRankGoldPrize: i32,
  WinRankSilverPrize: i32,
  WinRankCopperPrize: i32,
  HighestMulti: i32,
  SpringCount: i32,
  BombCount: i32,
  HistoryWinBeans: i64,
  FightSeasonID: i32,
  FightDuanID: i32,
  FightStar: i32,
  FightPoint: i32,
  FightHeadFrameItemID: i32,
  BestFightDuanID: i32,
  BestFightStar: i32,
  Gender: i32,
  CityCode: i32,
  FiveDimensionalGraghInfo: sub(() => TFiveDimensionalGraghInfo),
  CustomNickLen: i16,
  CustomNick: text('CustomNickLen', 64),
  Title: i32,
  Medal: i32,
  LbsDisableSwitch: ch,
  Age: i32,
  HealthPlayRewardCount: i32,
  EndGameNormalLevel: i32,
  EndGameHardLevel: i32,
  EndGameProLevel: i32,
});
/**
 * Five pairs of a score and a base value, written out as fields and not as a list, so all five are
 * present and no count precedes them.
 */
export const TFiveDimensionalGraghInfo = record('TFiveDimensionalGraghInfo', {
  Result: i32,
  IsUnlock: i32,
  TotalStatRoundNum: i32,
  UnlockRoundNum: i32,
  FieldScore1: i32,
  FieldBaseValue1: i32,
  FieldScore2: i32,
  FieldBaseValue2: i32,
  FieldScore3: i32,
  FieldBaseValue3: i32,
  FieldScore4: i32,
  FieldBaseValue4: i32,
  FieldScore5: i32,
  FieldBaseValue5: i32,
});
export const CReqPersonalPanelSettingSwitch = message('CReqPersonalPanelSettingSwitch', 18126, {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Uin: u32(1),
  GameID: i32,
  ClientType: i32,
  AccountType: i32,
  Cmd: i32,
  IsOpen: i32,
});
/**
 * Repeats Cmd and IsOpen but neither Uin nor GameID, so a caller with several switches under way
 * has to match answers by Cmd or Transparent.
 */
export const CRspPersonalPanelSettingSwitch = message('CRspPersonalPanelSettingSwitch', 18126, {
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', 128),
  Result: i16,
  Cmd: i32,
  IsOpen: i32,
});
/**
 * NewbieGuideFinish starts at 1: a record that was never filled reads as a finished guide.
 */
export const TLVRSPQueryNewbieGuideFlag = record('TLVRSPQueryNewbieGuideFlag', {
  Result: i32,
  NewbieGuideFinish: i32(1),
});
export const FuKaItem = record('FuKaItem', {
  Seq: i32,
  ID: i32,
  Count: i32,
  BuyTime: i32,
  StartTime: i32,
  ValidTime: i32,
  ReservedLen: i16,
  Reserved: bytes('ReservedLen', 8),
});
export const TLVRSPQueryFuKa = record('TLVRSPQueryFuKa', {
  Result: i32,
  FuKaAmount: i32,
  ItemCount: i32,
  Item: list(() => FuKaItem, 'ItemCount', 2),
});
/**
 * The five Fight fields appear in CRspPersonalInfo too, in the same order, so a change of their
 * meaning concerns both.
 */
export const TLVRSPFightDuanInfo = record('TLVRSPFightDuanInfo', {
  Result: i32,
  FightSeasonID: i32,
  FightDuanID: i32,
  FightStar: i32,
  FightPoint: i32,
  FightHeadFrameItemID: i32,
});
/**
 * The two change fields are signed, which leaves room for a loss as well as a gain.
 */
export const THistoryRoundInfo = record('THistoryRoundInfo', {
  SceneId: i32,
  TimeStamp: i32,
  AvatarId: i32,
  AvatarLvl: i32,
  Islord: i32,
  BeanChangeNum: i32,
  ScoreChangeNum: i32,
});
/**
 * RoundID is declared by its size alone, with no length field in front, unlike the counted texts
 * elsewhere.
 */
export const TPlayBackSummaryInfo = record('TPlayBackSummaryInfo', {
  BaseInfo: sub(() => THistoryRoundInfo),
  RoundID: str(64),
});
/**
 * Each of the four modes has its own count and cap of 20, and the playbacks allow 50 more, so one
 * piece lists at most 4 × 20 + 50 = 130 rounds.
 */
export const TLVRSPHistoryRoundInfo = record('TLVRSPHistoryRoundInfo', {
  Result: i32,
  ClassicModeHistoryRoundNum: i16,
  ClassicModeHistoryRoundList: list(
    () => THistoryRoundInfo,
    'ClassicModeHistoryRoundNum',
    MAX_HISTORY_ROUND_NUM_PER_MODE,
  ),
  MatchModeHistoryRoundNum: i16,
  MatchModeHistoryRoundList: list(
    () => THistoryRoundInfo,
    'MatchModeHistoryRoundNum',
    MAX_HISTORY_ROUND_NUM_PER_MODE,
  ),
  FightModeHistoryRoundNum: i16,
  FightModeHistoryRoundList: list(
    () => THistoryRoundInfo,
    'FightModeHistoryRoundNum',
    MAX_HISTORY_ROUND_NUM_PER_MODE,
  ),
  DateModeHistoryRoundNum: i16,
  DateModeHistoryRoundList: list(
    () => THistoryRoundInfo,
    'DateModeHistoryRoundNum',
    MAX_HISTORY_ROUND_NUM_PER_MODE,
  ),
  PlayBackDatasNum: i16,
  PlayBackDataList: list(() => TPlayBackSummaryInfo, 'PlayBackDatasNum', MAX_PLAYBACK_DATA_STORE_NUM),
});
