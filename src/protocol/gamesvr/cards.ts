/*
 * Declares the layouts of the records that game server messages carry inside them: player cards,
 * client details, table and room settings, changes of money or items, and keys. A layout is an
 * ordered set of fields, and the order is that of the bytes, so moving, inserting or widening a
 * field breaks the exchange with the server. Texts, byte runs and lists name the field that holds
 * their length or count, which stands before them, together with a cap from `limits`. Nested
 * records are given as functions, so they are looked up when needed and not while the module
 * loads. Numbers in brackets, such as `i32(-1)`, are starting values.
 */
import {
  bytes,
  ch,
  fixed,
  i16,
  i32,
  i64,
  list,
  record,
  secret,
  str,
  sub,
  text,
  tlv,
  u8,
  u16,
  u32,
  u64,
} from '@/records';
import { AVATAR_CHANGE_TYPE, ENUM_DIAMOND_INFO, MONEY_CHANGE_REASON, PLAYERDETAIL_TLV_TYPE } from './enums';
import * as limits from './limits';

// Who sits there, and with what client.

/** Tells the game server who comes, and from where. */
export const TClientInfo = record('TClientInfo', {
  NickLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  Age: ch,
  Gender: ch,
  AccountType: i16,
  ClientType: i16,
  PFKey: i64,
  Network: i16,
  Operator: i16,
  Channel: i32,
  ClientVersion: u32,
  OSVersionlLen: i16,
  OSVersion: text('OSVersionlLen', limits.MAX_OS_VERSION_STR_LEN),
  TerminalLen: i16,
  Terminal: text('TerminalLen', limits.MAX_OS_TERMINAL_STR_LEN),
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', limits.MAX_OPENID_STR_LEN),
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
});

/** The proof of the messenger's mini-game host. */
export const TPelmAppletInfo = record('TPelmAppletInfo', {
  PelmAppLetOpenID: str(limits.MAX_OPENID_STR_LEN),
  PelmAppLetOpenKey: secret(str(ENUM_DIAMOND_INFO.EID_DIAMOND_MAX_OPENKEY_STR_LEN)),
});

/** Bits of `PLAYER_CAPABILITY_DEF`. */
export const TPlayerCapability = record('TPlayerCapability', { ClientCapability: u64 });

/** What the game's own logic says of a player: bytes of a `TPrivateRoomReplayInfo`, or none. */
export const TSoPlayerInfo = record('TSoPlayerInfo', {
  PlayerInfoLen: i16,
  PlayerInfo: bytes('PlayerInfoLen', limits.MAX_SO_PLAYER_INFO_LEN),
});

/** A sender selects type 4; the other types are of other games and have no record here. */
export const TPlayerDetailTLV = record('TPlayerDetailTLV', {
  tlv: tlv(2, 2, 1, { [PLAYERDETAIL_TLV_TYPE.EN_PLAYERDETAIL_TLV_SOPLAYERINFO]: () => TSoPlayerInfo }),
});

/** A player's card: who enters a room, sits down or sits there already. */
export const TPlayerDetailInfoBZQ = record('TPlayerDetailInfoBZQ', {
  PlayerID: i32(-1),
  PlayerUin: u32,
  /** One of `PLAYER_STATUS`. */
  PlayerStatus: i16(-1),
  TableID: i16(-1),
  SeatID: i16(-1),
  NickLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  Age: ch,
  Gender: ch,
  Level: i16,
  Experience: u32,
  /** Coins. */
  Money: i64,
  HeartCount: i16,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', limits.MAX_OPENID_STR_LEN),
  AvatarID: i32,
  AvatarLevel: i32,
  AvatarSkillNum: i32,
  AvatarSkillID: list(i32, 'AvatarSkillNum', limits.MAX_AVATAR_SKILL_NUM),
  ClientType: i32,
  AccountType: i32,
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
  Score: i64,
  IdentLen: i16,
  IdentInfo: bytes('IdentLen', limits.MAX_IDENT_INFO_LEN),
  UsingFaceItemID: i32,
  PlayerDetailTLV: sub(() => TPlayerDetailTLV),
});

/**
 * Gives the change and the resulting amount side by side, both as `i64` like `Money` on the
 * player's card. The reason starts as unknown, so a record that was never filled claims no
 * particular cause.
 */
export const TPlayerMoneyChangeInfoBZQ = record('TPlayerMoneyChangeInfoBZQ', {
  MoneyChangeReason: i16(MONEY_CHANGE_REASON.EMCR_UNKNOWN),
  MoneyChangeValue: i64,
  MoneyCurValue: i64,
  ServiceTag: i32,
});

// What follows arrives, and nobody looks at it.

export const TPlayerViewSeatInfo = record('TPlayerViewSeatInfo', {
  PlayerID: i32,
  PlayerUin: u32,
  NickLen: i16,
  Nick: text('NickLen', limits.MAX_NICK_LEN_BZQ),
  Age: ch,
  Gender: ch,
  Level: i16,
  Experience: u32,
  Money: i64,
  TableID: i16,
  SeatID: i16,
  PlayerStatus: i16,
  ClientType: i32,
  AccountType: i32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', limits.MAX_OPENID_STR_LEN),
  HeadUrlLen: i16,
  HeadUrl: text('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
  Score: i64,
});

/**
 * `RoomID` starts at 1 here, while the player's card and the session messages start their places
 * at -1; an unfilled record therefore looks as if it named a room. The text begins behind 2 + 2 +
 * 4 + 2 = 10 bytes.
 */
export const TPlayerKickOutInfo = record('TPlayerKickOutInfo', {
  SvrID: i16,
  RoomID: i16(1),
  ReasonID: i32,
  ResultStrLen: i16,
  ResultStr: text('ResultStrLen', limits.MAX_RESULT_STR_LEN),
});

/** `TableStatus` is one of `TABLE_STATUS`. */
export const TTableSimpleInfoBZQ = record('TTableSimpleInfoBZQ', {
  TableID: i16,
  TableStatus: i16,
  TableSeatNum: i16,
  CurPlayerNum: i16,
  CurViewerNum: i16,
});

/**
 * Has no variable part: one `i16` and five `i32` make 22 bytes.
 */
export const TPlayerCountNormalItemChangeInfoBZQ = record('TPlayerCountNormalItemChangeInfoBZQ', {
  ItemChangeReason: i16,
  ItemID: i32,
  ItemChangeCount: i32,
  ItemCurCount: i32,
  ItemValidTime: i32,
  ItemSeq: i32,
});

/**
 * Wraps a game's own message as plain bytes; this layer knows their length and nothing of their
 * meaning. `TViewGameMsgInfo` nests it.
 */
export const TGameMsgInfo = record('TGameMsgInfo', {
  GameMsgInfoLen: i16,
  GameMsgInfoBuffer: bytes('GameMsgInfoLen', limits.MAX_GAME_MSG_INFO_LENGTH),
});

/**
 * Names a server and a room by `i16` numbers that start at 0, then appends bytes that are not
 * interpreted here. With `ExtendBufLen` 0 the record ends after its four numbers.
 */
export const TLockInfo = record('TLockInfo', {
  LockType: i16,
  LockedSvrID: i16,
  LockedRoomID: i16,
  ExtendBufLen: i16,
  ExtendBuf: bytes('ExtendBufLen', limits.LOCKSVR_EXTEND_BUF_MAX_LEN),
});

/**
 * Two runs of variable length stand in the middle, so the fields behind them have no constant
 * offset. The fields up to and including `ReserveLen` take 42 bytes; with `ReserveLen` 10,
 * `CanDiscard` begins at 52. `LeftCardMultiConfigLen` is a single byte, unlike the other lengths,
 * and its cap must fit into that. `CanMulti` and `CanShare` start at 1, the remaining fields at no
 * stated value.
 */
export const TBaseGameCfgData = record('TBaseGameCfgData', {
  MinMoneyLimit: u32,
  MaxMoneyLimit: i64,
  RcmdBuyCommodityType: u32,
  RoomMaxGameMoneyLimit: u32,
  RoomTicket: u32,
  ResultType: u32,
  DealMode: i16,
  CanMulti: i16(1),
  MultiCalcMode: i16,
  CanShare: i16(1),
  GiveRoleType: i16,
  HasEmptyBomb: i16,
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', limits.MAX_PRAVITE_TABLE_TRANS_LEN),
  CanDiscard: i16,
  CanPlayBack: i16,
  EnableLeftCardMulti: i32,
  LeftCardMultiConfigLen: ch,
  LeftCardMultiConfigInfo: bytes('LeftCardMultiConfigLen', limits.E_MAX_LEFTCARD_MULTI_CONFIG_NUM),
  CanPlayBackV3: i16,
  Flag: i32,
  IsSwapCard: i16,
  ScoreBeanScale: i32,
  GameType: i32,
  IsUseMatchItem: i32,
});

/** One of `STANDUP_REASON`. */
export const TExitPlayerInfo = record('TExitPlayerInfo', { nStandUpReason: i16 });

/**
 * `fixed` takes no count field: the number of scores is `MAX_GAME_SCORE_NUM` itself. Changing that
 * limit therefore changes the layout, where for a `list` it would only move the cap.
 */
export const TGameScoreValue = record('TGameScoreValue', {
  GameScore: fixed(i64, limits.MAX_GAME_SCORE_NUM),
});

/**
 * `Num` says how many amounts follow, so 3 means 24 bytes of `MoneyInBox`, and 0 means none.
 */
export const TReliefFundsInfo = record('TReliefFundsInfo', {
  Num: i16,
  MoneyInBox: list(i64, 'Num', limits.MAX_RELIEFFUNDS_NUM),
});

/**
 * The count is an `i32`, narrower than the `i64` used for coins.
 */
export const TDiamondInfo = record('TDiamondInfo', { DiamondNum: i32 });

/**
 * Puts a seat number before a complete `TGameMsgInfo`, whose own length field comes along with it.
 */
export const TViewGameMsgInfo = record('TViewGameMsgInfo', {
  SeatID: i16,
  GameMsgInfo: sub(() => TGameMsgInfo),
});

/**
 * Identifies the player by `Uin`, not by the `PlayerID` that a server gives out at the login.
 */
export const TLogoutPlayerInfo = record('TLogoutPlayerInfo', { Uin: u32 });

/**
 * Both ids are plain `i32` and start at no stated value, so 0 cannot be told from unset.
 */
export const TBackgroundInfo = record('TBackgroundInfo', { BackGroupSceneId: i32, UITableID: i32 });

/** One of `E_CANCEL_VIEW_REASON`. */
export const TCancelViewInfo = record('TCancelViewInfo', { CancelReason: i32 });

/**
 * Used twice in `TPlayerAvatarChangeInfoBZQ`; a field added here lengthens that record by double
 * its size.
 */
export const TGameSvrAvatarInfo = record('TGameSvrAvatarInfo', {
  AvatarID: i32,
  AvatarType: i32,
  AvatarSeqNum: i32,
});

/**
 * The current avatar comes before the previous one. Both have the same shape of 12 bytes, so
 * exchanging them would still decode without an error and merely swap the two.
 */
export const TPlayerAvatarChangeInfoBZQ = record('TPlayerAvatarChangeInfoBZQ', {
  ChangeType: i16(AVATAR_CHANGE_TYPE.EACT_EXPIRED),
  CurAvatar: sub(() => TGameSvrAvatarInfo),
  PreAvatar: sub(() => TGameSvrAvatarInfo),
});

/**
 * `TimeOut`, `Index`, `TotalNum` and `SeasonID` start at -1, which keeps "not given" apart from a
 * real 0; the other counters have no such mark. Two texts of variable length stand before them, so
 * their offsets depend on both lengths.
 */
export const TStartEndGameInfo = record('TStartEndGameInfo', {
  EndGameId: i32,
  SessionIDLen: i16,
  SessionID: text('SessionIDLen', limits.MAX_ENDGAME_SESSION_ID_LEN),
  LevelNameLen: i16,
  LevelName: text('LevelNameLen', limits.MAX_ENDGAME_LEVEL_NAME_LEN),
  TimeOut: i32(-1),
  ChallengeTImes: i32,
  TotalLevelNum: i32,
  TotalPassNum: i32,
  IsPassedBefore: i32,
  Index: i32(-1),
  TotalNum: i32(-1),
  SeasonID: i32(-1),
});

/**
 * A record of one number, kept as a record so that it can be nested or carried like the others.
 */
export const TRtiEventScope = record('TRtiEventScope', { Scope: i32 });

// What follows could be sent, and is not.

export const TCompeteBuffer = record('TCompeteBuffer', {
  CompeteBufferLen: i16,
  CompeteBuffer: bytes('CompeteBufferLen', limits.MAX_COMPETE_BUFFER_LEN),
});

/**
 * The id is kept as bytes, not as text. Its cap is borrowed from `MAX_MATCH_TICK_KEY_LEN`, so a
 * change to that limit also affects this record.
 */
export const TDeviceID = record('TDeviceID', {
  DeviceIDLen: i16,
  DeviceID: bytes('DeviceIDLen', limits.MAX_MATCH_TICK_KEY_LEN),
});

/**
 * Holds two pairs of address and port. The ports are `u16` because they reach 65535; as `i16`, a
 * port such as 40000 would read as -25536. The addresses are bytes and must be turned into text by
 * whoever uses them.
 */
export const TGameSvrIPPort = record('TGameSvrIPPort', {
  GameSvrIPLen: i16,
  GameSvrIP: bytes('GameSvrIPLen', limits.MAX_SVR_IP_STR_LEN),
  GameSvrPort: u16,
  ConnectIPLen: i16,
  ConnectIP: bytes('ConnectIPLen', limits.MAX_SVR_IP_STR_LEN),
  ConnectPort: u16,
});

/**
 * The key is wrapped in `secret`, as the open key of `TPelmAppletInfo` is; its length stands
 * outside the wrapping.
 */
export const TOBKeyInfo = record('TOBKeyInfo', {
  OBKeyLen: i16,
  OBKey: secret(bytes('OBKeyLen', limits.MAX_OBKEY_LEN)),
});

/**
 * The two `i32` fields start at -1, so 0 stays usable as a real value; `SrcUin` is unsigned and
 * has no such mark.
 */
export const TEnterEndGameKey = record('TEnterEndGameKey', {
  EndGameId: i32(-1),
  EnterType: i32(-1),
  SrcUin: u32,
});

/** `EncryptStr` is one byte, whatever its length says. */
export const TEnterEndGameReplayKey = record('TEnterEndGameReplayKey', {
  EndGameId: i32(-1),
  SeasonId: i32,
  EncryptStrLen: i16,
  EncryptStr: ch,
});

/**
 * The count is an `i32`, not the `i16` that most counts here use, so it takes four bytes before
 * the first item.
 */
export const TPVEStartParam = record('TPVEStartParam', {
  AdditionItemNum: i32,
  AdditionItem: list(i32, 'AdditionItemNum', limits.MAX_PVE_ITEM_NUM),
});

/**
 * Bytes that pass through unread; only their length is known here.
 */
export const TTransparentInfo = record('TTransparentInfo', {
  TransparentInfoLen: i16,
  TransparentInfo: bytes('TransparentInfoLen', limits.MAX_CLIENT_TRANSPARENT_INFO_LEN),
});

/**
 * Eight name parts, each a `u16` count followed by single bytes, not decoded text. Seven hold up
 * to 64 bytes and the street number up to 32, at most 480 bytes of content. The caps count bytes,
 * so a name in UTF-8 with three bytes a character fits only 21 characters into 64.
 */
export const TLocationInfo = record('TLocationInfo', {
  CityCode: u32,
  NationLen: u16,
  Nation: list(u8, 'NationLen', 64),
  ProvinceLen: u16,
  Province: list(u8, 'ProvinceLen', 64),
  CityLen: u16,
  City: list(u8, 'CityLen', 64),
  DistrictLen: u16,
  District: list(u8, 'DistrictLen', 64),
  TownLen: u16,
  Town: list(u8, 'TownLen', 64),
  VillageLen: u16,
  Village: list(u8, 'VillageLen', 64),
  StreetLen: u16,
  Street: list(u8, 'StreetLen', 64),
  StreetNumLen: u16,
  StreetNum: list(u8, 'StreetNumLen', 32),
});

/**
 * Starts at -1, so a game that was not set differs from game 0.
 */
export const TPlayerGameID = record('TPlayerGameID', { GameID: i32(-1) });

/**
 * Shares its cap with the `HeadUrl` of the player's card, but gives the address as bytes where the
 * card gives text.
 */
export const THeadInfo = record('THeadInfo', {
  HeadUrlLen: i16,
  HeadUrl: bytes('HeadUrlLen', limits.MAX_HEAD_URL_LEN_BZQ),
});
