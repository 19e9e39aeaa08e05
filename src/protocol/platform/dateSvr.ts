// Appointments: a friends' room is one. Its key is an id and a number that friends type in.
import { bytes, fixed, fixedText, i16, i32, i64, list, record, secret, sub, text, u8, u32 } from '@/records';

/**
 * Upper limits that the records below pass as the last argument of their text, bytes and list
 * fields. Two uses differ: DATESVR_MAX_NICKNAME_LENTH also sizes fixedText and fixed fields, and
 * DATESVR_IDENT_LENGTH is the size of Ident, so changing those alters the layout and not just a
 * cap.
 */
export const DATESVR_MAX_UIN_NUM = 512;
export const DATESVR_MAX_OPENID_LENTH = 46;
export const DATESVR_MAX_ACCESSTOKEN_LENTH = 190;
export const DATESVR_MAX_SKEY_LENTH = 62;
export const DATESVR_MAX_DATEID_LEN = 30;
export const DATESVR_MAX_DATESTR_LEN = 30;
export const DATESVR_MAX_TLV_BUFFLEN = 254;
export const DATESVR_IDENT_LENGTH = 22;
export const DATESVR_MAX_NICKNAME_LENTH = 232;
export const DATESVR_MAX_ALBUMYRL_LENTH = 254;
export const DATESVR_MAX_INVITE_MSGPARA_LEN = 4068;
/**
 * Caps two lists at once in the date list answers, because both of them are counted by
 * DateListNum.
 */
export const DATESVR_MAX_DATE_LIST_NUM = 32;
export const DATESVR_MAX_TRANS_LEN = 30;
export const DATESVR_MAX_PLAYNUM_ONE_DATE = 32;
export const DATESVR_MAX_RELATION_ID_NUM = 10;
export const DATESVR_ROOM_PASSWD_LEN = 33;
export const MAX_FREE_MSG_LEN = 128;
export const MAX_FREE_GAME_NUM = 32;
export const MAX_PLAIN_TEXT_PASSWD_LEN = 7;
/**
 * Caps the Reserve fields, but is also the exact size of Config in TDateOtherInfo, which has no
 * length field.
 */
export const MAX_PRAVITE_TRANS_LEN = 32;
export const MAX_ERR_DESC_LEN = 512;
export const DATESVR_APPOINTMENT_KEY_MAX_LENTH = 128;

/** How friends join: by number with or without a password. */
export const ENUM_DATE_MODE = {
  ENM_PLAYER_ADD_NEED_ROOMID_WITH_PASSWD: 2,
  ENM_PLAYER_ADD_NEED_ROOMID_NO_PASSWD: 3,
  ENM_PLAYER_ADD_NEW_PRIVATE_ROOM: 4,
} as const;
export const DATESVR_CLIENT_ABILITY_BIT = { E_DATESVR_CLIENT_ABILITY_BIT_SUPPORT_ORDER_BY_SCORE: 1 } as const;

/**
 * The user block that nearly all requests and answers here carry. OpenIDLen is tied to OpenID by
 * its name in quotes, so renaming the length field means changing that string too.
 */
export const TUsrBaseInfo = record('TUsrBaseInfo', {
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  PlatID: i32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', DATESVR_MAX_OPENID_LENTH),
});
/**
 * Both credentials are wrapped in secret() around an ordinary text field, so each still takes its
 * length from the field declared just before it.
 */
export const TAuthInfo = record('TAuthInfo', {
  AccessTokenLen: i16,
  AccessToken: secret(text('AccessTokenLen', DATESVR_MAX_ACCESSTOKEN_LENTH)),
  SkeyLen: i16,
  Skey: secret(text('SkeyLen', DATESVR_MAX_SKEY_LENTH)),
});
/**
 * The key of a room. The id stays raw bytes while the number is text, so the id should be passed
 * along as received and not turned into a string.
 */
export const TDateInfo = record('TDateInfo', {
  DateIDLen: i16,
  DateID: bytes('DateIDLen', DATESVR_MAX_DATEID_LEN),
  DateStrLen: i16,
  DateStr: text('DateStrLen', DATESVR_MAX_DATESTR_LEN),
});
/**
 * Tells where the room is hosted. Answers return it beside or instead of the key, which is what
 * lets a client go from a key to a server and room.
 */
export const TDateSvrInfo = record('TDateSvrInfo', {
  SvrID: u32,
  RoomID: u32,
  ExpireTime: u32,
  SceneID: u32,
});
/**
 * Wraps the room key for requests that already know the id. No field refers to RouterKeyLen or
 * KeyLen by name, so this declaration does not tie either of them to the size of DateInfo.
 */
export const TRouterKey = record('TRouterKey', {
  RouterKeyLen: i16,
  KeyNum: i16,
  KeyType: i16,
  KeyLen: i16,
  KeyFlag: i16,
  DateInfo: sub(() => TDateInfo),
});
/**
 * Asks for a new room. DateMode is a plain i32, so the values of ENUM_DATE_MODE are not enforced
 * here. NickName has a fixed size and no length field, whereas RoomPasswd follows PasswdLen.
 */
export const CReqGenerateDate = record('CReqGenerateDate', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  SceneID: u32,
  DateMode: i32,
  Duration: i32,
  MaxFriendsNum: i32,
  NickName: fixedText(DATESVR_MAX_NICKNAME_LENTH),
  MaxBeiNum: i16(256),
  PasswdLen: i16,
  RoomPasswd: text('PasswdLen', DATESVR_ROOM_PASSWD_LEN),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_PRAVITE_TRANS_LEN),
  ClientAbility: i32,
  ClientVersion: i32,
});
/**
 * Returns the new key together with the server and room, so the creator needs no further query to
 * enter or to invite others.
 */
export const CRspGenerateDate = record('CRspGenerateDate', {
  ResultID: i16,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  DateInfo: sub(() => TDateInfo),
  DateSvrInfo: sub(() => TDateSvrInfo),
  ResultStrLen: i16,
  ResultStr: text('ResultStrLen', MAX_ERR_DESC_LEN),
});
export const CReqQueryDate = record('CReqQueryDate', {
  RouteKey: sub(() => TRouterKey),
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  ClientAbility: i32,
  ClientVersion: i32,
});
/**
 * Carries no DateInfo, so the caller has to remember which key it asked about. ResultStr is raw
 * bytes here but text in CRspGenerateDate, so the two can't be handled by the same code unchanged.
 */
export const CRspQueryDate = record('CRspQueryDate', {
  ResultID: i16,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  DateSvrInfo: sub(() => TDateSvrInfo),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_PRAVITE_TRANS_LEN),
  ResultStrLen: i16,
  ResultStr: bytes('ResultStrLen', MAX_ERR_DESC_LEN),
});
/**
 * Looks a room up by number alone, with no id and no router key. The limit is 16, not the 30 of
 * TDateInfo: a number 20 long fits the key record but is over the limit here.
 */
export const CReqQueryDateByDateStr = record('CReqQueryDateByDateStr', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  DateStrLen: i16,
  DateStr: text('DateStrLen', 16),
});
/**
 * Shared by both lookup answers, so an edit here changes two layouts. DateIdInfo brings back the
 * full key, which gives a caller who knew only the number the id that TRouterKey needs.
 */
const room = {
  ResultID: i16,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  DateSvrInfo: sub(() => TDateSvrInfo),
  DateIdInfo: sub(() => TDateInfo),
  NeedPasswd: i16,
  ReqRoundNum: i32,
  CreateUin: u32,
  CreaterNickName: fixedText(DATESVR_MAX_NICKNAME_LENTH),
  MaxBeiNum: i16(256),
  PlayerNum: i32,
  PasswdLen: i16,
  RoomPasswd: text('PasswdLen', DATESVR_ROOM_PASSWD_LEN),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_PRAVITE_TRANS_LEN),
};
export const CRspQueryDateByDateStr = record('CRspQueryDateByDateStr', room);
/**
 * MsgPara is one opaque block measured by MsgParaLen. ParaNum is not linked to it, so splitting
 * the block into parameters is left to the code that uses it.
 */
export const TInviteMsg = record('TInviteMsg', {
  DstUin: u32,
  ShowType: i32,
  ServiceTag: i32,
  ServiceSubTag: i32,
  ParaNum: i16,
  MsgParaLen: i16,
  MsgPara: bytes('MsgParaLen', DATESVR_MAX_INVITE_MSGPARA_LEN),
});
/**
 * The room comes from RouteKey and the invited player from DstUin inside InviteMsg, so one request
 * reaches one player.
 */
export const CReqInvite = record('CReqInvite', {
  RouteKey: sub(() => TRouterKey),
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  InviteMsg: sub(() => TInviteMsg),
});
/**
 * Names neither the room nor DstUin, so the body alone does not tell which of several pending
 * invitations it answers.
 */
export const CRspInvite = record('CRspInvite', { ResultID: i16, UsrBaseInfo: sub(() => TUsrBaseInfo) });
/**
 * Has no ResultID. It carries the full key, so the receiver can query the room straight from the
 * notice.
 */
export const CNotifyInviteDate = record('CNotifyInviteDate', {
  RouteKey: sub(() => TRouterKey),
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  Plat: i32,
});

// The game neither sends nor reads what follows.

const exData = {
  Ident: fixed(u8, DATESVR_IDENT_LENGTH),
  NickLen: i16,
  Nick: text('NickLen', DATESVR_MAX_NICKNAME_LENTH),
  AlbumURLLen: i16,
  AlbumURL: text('AlbumURLLen', DATESVR_MAX_ALBUMYRL_LENTH),
};
export const TPlayerExData = record('TPlayerExData', exData);
/**
 * Puts Uin ahead of the shared fields. TDateInfoEx needs this form because its list has no other
 * place to say whose data an entry holds.
 */
export const TPlayerExDataWithUin = record('TPlayerExDataWithUin', { Uin: u32, ...exData });
/**
 * DateID is an i32 here, unlike the byte string of the same name in TDateInfo, so one can't be
 * assigned to the other.
 */
export const CReqQueryDateByDateID = record('CReqQueryDateByDateID', {
  DateID: i32,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
});
/**
 * The overrides must stay after the spread, or the text versions from room would win. A replaced
 * key keeps its original position in the object, so the field order still matches room, and
 * RoomPasswd still takes its length from PasswdLen.
 */
export const CRspQueryDateByDateID = record('CRspQueryDateByDateID', {
  ...room,
  CreaterNickName: fixed(u8, DATESVR_MAX_NICKNAME_LENTH),
  RoomPasswd: bytes('PasswdLen', DATESVR_ROOM_PASSWD_LEN),
});
export const TPlayerInfo = record('TPlayerInfo', {
  RankIndex: i32,
  Uin: u32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', DATESVR_MAX_OPENID_LENTH),
  OnlineStatus: u32,
  PlayerExData: sub(() => TPlayerExData),
  DateInfo: sub(() => TDateInfo),
  TlvBuffLen: i16,
  TlvBuff: bytes('TlvBuffLen', DATESVR_MAX_TLV_BUFFLEN),
});
export const CReqOnlineList = record('CReqOnlineList', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  AuthInfo: sub(() => TAuthInfo),
  BeginIdx: i32,
  MaxFriendNum: i32,
});
/**
 * PlayInfo is counted by FriendNum, not by OnlineTotalNum. With a total of 700 and FriendNum 50,
 * the list holds 50 entries, and BeginIdx in the request is there to ask for later ones.
 */
export const CRspOnlineList = record('CRspOnlineList', {
  ResultID: i16,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  OnlineTotalNum: i32,
  FriendNum: i32,
  PlayInfo: list(() => TPlayerInfo, 'FriendNum', DATESVR_MAX_UIN_NUM),
});
/**
 * FirstIdx and DateNum are i16 although the totals in the answer are i32, so a start index can't
 * go beyond 32767.
 */
export const CReqFetchDateList = record('CReqFetchDateList', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  FirstIdx: i16,
  DateNum: i16,
  AuthInfo: sub(() => TAuthInfo),
});
/**
 * The list follows FriendNum. With PlayNum 4 and FriendNum 1 there is one entry, so the list
 * length must not be taken as the number of players.
 */
export const TDateInfoEx = record('TDateInfoEx', {
  DataInfo: sub(() => TDateInfo),
  PlayNum: i32,
  FriendNum: i32,
  PlayerExDataWithUin: list(() => TPlayerExDataWithUin, 'FriendNum', DATESVR_MAX_PLAYNUM_ONE_DATE),
});
export const TPrivateRoomDateInfo = record('TPrivateRoomDateInfo', {
  OpenByFriend: i16,
  IsUsePasswd: i16,
  SencenID: i32,
  OwnerUin: u32,
  MaxBeiNum: i16(256),
  PasswdLen: i16,
  RoomPasswd: text('PasswdLen', DATESVR_ROOM_PASSWD_LEN),
});
/**
 * DateListNum counts both lists: a value of 3 means three dates and three private room entries.
 * TPrivateRoomDateInfo holds no room key, so an entry can be matched to its date only by position.
 */
export const CRspFetchDateList = record('CRspFetchDateList', {
  ResultID: i16,
  UsrInfo: sub(() => TUsrBaseInfo),
  DateListTotalNum: i32,
  DateListNum: i32,
  DateList: list(() => TDateInfoEx, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
  DateListPrivateRoomEx: list(() => TPrivateRoomDateInfo, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
});
/**
 * Adds AccountType and RelationID in the middle of the TPlayerInfo fields, not at the end, so data
 * in one layout can't be read with the other.
 */
export const TPlayerInfoExt = record('TPlayerInfoExt', {
  RankIndex: i32,
  Uin: u32,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', DATESVR_MAX_OPENID_LENTH),
  AccountType: i32,
  RelationID: i32,
  OnlineStatus: u32,
  PlayerExData: sub(() => TPlayerExData),
  DateInfo: sub(() => TDateInfo),
  TlvBuffLen: i16,
  TlvBuff: bytes('TlvBuffLen', DATESVR_MAX_TLV_BUFFLEN),
});
export const CReqOnlineListExt = record('CReqOnlineListExt', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  AuthInfo: sub(() => TAuthInfo),
  RelationIDNum: i16,
  RelationIDs: list(i32, 'RelationIDNum', DATESVR_MAX_RELATION_ID_NUM),
  BeginIdx: i32,
  MaxFriendNum: i32,
  m_iReserver: i32,
});
export const CRspOnlineListExt = record('CRspOnlineListExt', {
  ResultID: i16,
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  OnlineTotalNum: i32,
  FriendNum: i32,
  PlayInfo: list(() => TPlayerInfoExt, 'FriendNum', DATESVR_MAX_UIN_NUM),
});
export const CReqFetchDateListExt = record('CReqFetchDateListExt', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  RelationIDNum: i16,
  RelationIDs: list(i32, 'RelationIDNum', DATESVR_MAX_RELATION_ID_NUM),
  FirstIdx: i16,
  DateNum: i16,
  AuthInfo: sub(() => TAuthInfo),
});
/**
 * TPlayerDataExt is declared further down. The arrow function delays the lookup; naming the
 * constant directly would throw while the module loads.
 */
export const TDateExt = record('TDateExt', {
  DataInfo: sub(() => TDateInfo),
  DateSvrInfo: sub(() => TDateSvrInfo),
  PlayNum: i32,
  FriendNum: i32,
  FriendInfo: list(() => TPlayerDataExt, 'FriendNum', DATESVR_MAX_PLAYNUM_ONE_DATE),
});
/**
 * Config is a fixed 32 bytes, while Reserve has the same number only as its upper limit and is
 * measured by ReserveLen.
 */
export const TDateOtherInfo = record('TDateOtherInfo', {
  OpenByFriend: i16,
  IsUsePasswd: i16,
  SencenID: i32,
  OwnerUin: u32,
  PasswdLen: i16,
  RoomPasswd: bytes('PasswdLen', DATESVR_ROOM_PASSWD_LEN),
  Config: fixed(u8, MAX_PRAVITE_TRANS_LEN),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_PRAVITE_TRANS_LEN),
});
/**
 * DateList and DateOtherInfo share DateListNum and go together by index, so filtering or sorting
 * one means doing the same to the other.
 */
export const CRspFetchDateListExt = record('CRspFetchDateListExt', {
  ResultID: i16,
  UsrInfo: sub(() => TUsrBaseInfo),
  DateListTotalNum: i32,
  DateListNum: i32,
  DateList: list(() => TDateExt, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
  DateOtherInfo: list(() => TDateOtherInfo, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_PRAVITE_TRANS_LEN),
});
export const CReqFetchDateListByUinList = record('CReqFetchDateListByUinList', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  IsNeedFilterViewFriend: i32,
  UinNum: i16,
  Uin: list(u32, 'UinNum', DATESVR_MAX_UIN_NUM),
});
export const TFriendInfoInDate = record('TFriendInfoInDate', { Uin: u32, Status: i32 });
/**
 * A lighter form of TDateInfoEx: each friend is just a Uin and a Status, without nick or album
 * URL.
 */
export const TSimpleDateInfo = record('TSimpleDateInfo', {
  DataInfo: sub(() => TDateInfo),
  PlayNum: i32,
  FriendNum: i32,
  FriendInfo: list(() => TFriendInfoInDate, 'FriendNum', DATESVR_MAX_PLAYNUM_ONE_DATE),
});
export const CRspFetchDateListByUinList = record('CRspFetchDateListByUinList', {
  ResultID: i16,
  UsrInfo: sub(() => TUsrBaseInfo),
  DateListTotalNum: i32,
  DateListNum: i32,
  DateList: list(() => TSimpleDateInfo, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
  DateListPrivateRoomEx: list(() => TPrivateRoomDateInfo, 'DateListNum', DATESVR_MAX_DATE_LIST_NUM),
});
export const CReqFreeDateInfo = record('CReqFreeDateInfo', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  Reserved: i32,
});
/**
 * FreeMsgLen is an i32, wider than the i16 used for most text lengths in these records.
 */
export const TTagMsg = record('TTagMsg', {
  FreeMsgLen: i32,
  FreeMsg: text('FreeMsgLen', MAX_FREE_MSG_LEN),
  MsgStartTime: u32,
  MsgEndTime: u32,
});
export const TFreeGameInfo = record('TFreeGameInfo', {
  GameType: i16,
  FreeStartTime: u32,
  FreeEndTime: u32,
  Reserved: i64,
});
export const TFreeGameList = record('TFreeGameList', {
  FreeGameNum: i16,
  FreeGameInfo: list(() => TFreeGameInfo, 'FreeGameNum', MAX_FREE_GAME_NUM),
});
/**
 * ServerTime comes with the message and game periods, so their start and end can be compared with
 * it and not with the local clock.
 */
export const CRspFreeDateInfo = record('CRspFreeDateInfo', {
  UsrBaseInfo: sub(() => TUsrBaseInfo),
  Ret: i16,
  ServerTime: u32,
  FreeMsgInfo: sub(() => TTagMsg),
  FreeGameList: sub(() => TFreeGameList),
  Reserved: i64,
});
/**
 * The same fields as TPlayerExDataWithUin, with AccountType and RelationID placed between Uin and
 * the shared part.
 */
export const TPlayerDataExt = record('TPlayerDataExt', {
  Uin: u32,
  AccountType: i32,
  RelationID: i32,
  ...exData,
});
/**
 * Request and answer share these fields, so the answer repeats the key and the table it concerns.
 */
const renewal = {
  AppointmentkeyLen: i32,
  Appointmentkey: bytes('AppointmentkeyLen', DATESVR_APPOINTMENT_KEY_MAX_LENTH),
  Uin: u32,
  ServerID: i32,
  RoomID: i32,
  TableID: i32,
};
export const CReqReNewDate = record('CReqReNewDate', renewal);
/**
 * ResultID is an i32 in this answer, where the other answers in this module use i16.
 */
export const CRspReNewDate = record('CRspReNewDate', { ResultID: i32, ...renewal });
