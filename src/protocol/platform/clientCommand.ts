// What the platform tells a client to do.
import { bytes, ch, i16, i32, oneOf, record, text, u32 } from '@/records';

/**
 * Upper bounds for the texts and byte fields below. The actual lengths travel in the fields named
 * with Len.
 */
export const MAX_SPECINFO_LEN = 4096;
export const MAX_ERR_MSG_LEN = 1024;
export const MAX_TITLE_LEN = 256;
export const MAX_CONTENT_LEN = 1024;
export const MAX_FAKE_URL_LEN = 1024;
export const MAX_RESERVE_LEN = 1024;
export const MAX_TRACEID_LEN = 128;
export const MAX_SHOWMSG_LEN = 256;

/**
 * The first-level command decides which record stands in the command's Value, so a new code here
 * also needs a branch in CNotifyClientExeCommond.
 */
export const NEC_FIRST_CMD_ID = {
  E_NECFLC_RELOGIN: 100,
  E_NECFLC_LOGOUT: 101,
  E_NECFLC_SHOW_TIPS: 102,
  E_NECFLC_HEALTH_PLAY_SHOW_TIPS: 103,
  E_NECFLC_SYS_INFO: 200,
  E_NECFLC_POP_UP: 201,
  E_NECFLC_FORCED_VERIFY_SHOW_TIPS: 202,
} as const;
/** Why a player has to log out: the `FirstErrCode` of the command. */
export const Dismissal = { loggedInElsewhere: 10100, banned: 10102 } as const;
export const NEC_SECOND_CMD_ID = { E_NECSLC_RELOGIN_DEFAULT: 0, E_NECSLC_LOGOUT_HEALTHPLAY: 1 } as const;
export const NECMSG_FORMAT = { E_NECMSG_FORMAT_UTF8: 1, E_NECMSG_FORMAT_GBK: 2 } as const;
export const EM_CONTENT_FORMAT = { E_ORDINARY_TEXT: 1, E_RICH_TEXT: 2 } as const;
/**
 * The values are not consecutive: 102 is left out.
 */
export const E_POPUP_TYPE = {
  E_JUMP_FAKEURL: 100,
  E_MISION_REWARD: 101,
  E_SHARE_REWARD: 103,
  E_PELM_APPLET_UPGRADE: 104,
  E_ENDGAME_SHARE_ENTER_NOTIFY: 105,
} as const;

/**
 * FirstLvlCmd has to come before Value, because it selects the record to read. Codes 100, 101 and
 * 102 share one branch; 202 uses the same record under another member name.
 */
export const CNotifyClientExeCommond = record('CNotifyClientExeCommond', {
  /** One of `NEC_FIRST_CMD_ID`. */
  FirstLvlCmd: i32,
  SecLvlCmd: i32,
  /** Bytes of the value. Senders set it; only the time is not taken when it is wrong. */
  ValueLen: i16(1),
  Value: oneOf('FirstLvlCmd', {
    ReLoginSpecInfo: [[100, 101, 102], () => TReLoginSpecInfo],
    SysTimeInfo: [200, () => TSysTimeInfo],
    HealthPlayInfo: [103, () => THealthPlayInfo],
    PopUpInfo: [201, () => TPopUpInfo],
    ForceVerifyInfo: [202, () => TReLoginSpecInfo],
  }),
});
/**
 * With both texts empty it takes 4 + 4 + 1 + 2 + 1 + 2 + 4 = 18 bytes, the length that `dismissal`
 * states. A change to these fields has to be carried over there.
 */
export const TReLoginSpecInfo = record('TReLoginSpecInfo', {
  FirstErrCode: i32(1),
  SecErrCode: i32,
  ErrMsgCodeFormat: ch(1),
  ErrMsgLen: i16,
  ErrMsg: text('ErrMsgLen', MAX_ERR_MSG_LEN),
  TraceCodeFormat: ch(1),
  TraceLen: i16,
  TraceId: text('TraceLen', MAX_TRACEID_LEN),
  PunishEndTimestamp: i32,
});
/**
 * Equal to TReLoginSpecInfo up to the message; then three times follow instead of the trace. The
 * two records cannot stand in for each other.
 */
export const THealthPlayInfo = record('THealthPlayInfo', {
  FirstErrCode: i32(1),
  SecErrCode: i32,
  ErrMsgCodeFormat: ch(1),
  ErrMsgLen: i16,
  ErrMsg: text('ErrMsgLen', MAX_ERR_MSG_LEN),
  CurSystemTimestamp: i32,
  ExpireTimestamp: i32,
  FinalExpireTimestamp: i32,
});
export const TSysTimeInfo = record('TSysTimeInfo', { iSysTime: i32 });
/**
 * Each of the texts has its length directly before it, and so has Reserve. With all of them empty
 * the record takes 12 bytes, and ContentFormat comes last, after the variable part.
 */
export const TPopUpInfo = record('TPopUpInfo', {
  Type: i16,
  TitleLen: i16,
  Title: text('TitleLen', MAX_TITLE_LEN),
  ContentLen: i16,
  Content: text('ContentLen', MAX_CONTENT_LEN),
  FakeUrlLen: i16,
  FakeUrl: text('FakeUrlLen', MAX_FAKE_URL_LEN),
  EncodeFormat: ch(1),
  ReserveLen: i16,
  Reserve: bytes('ReserveLen', MAX_RESERVE_LEN),
  ContentFormat: ch(1),
});
/** A player must be silent; `Reserver` tells until when, in seconds since 1970. */
export const CNotifyPunishInfoMsgPara = record('CNotifyPunishInfoMsgPara', {
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  ShowMsgLen: i32,
  IsPunish: i32,
  ShowMsg: text('ShowMsgLen', MAX_SHOWMSG_LEN),
  Reserver: i32,
});

/** Tells a client the servers' time, in seconds since 1970. */
export function serverTime(iSysTime: number) {
  // The code appears twice, as the field and as the choice of Value, and the two must agree.
  // ValueLen is 4 because TSysTimeInfo holds one 32-bit number.
  return new CNotifyClientExeCommond().fill({
    FirstLvlCmd: NEC_FIRST_CMD_ID.E_NECFLC_SYS_INFO,
    ValueLen: 4,
    Value: [NEC_FIRST_CMD_ID.E_NECFLC_SYS_INFO, { iSysTime }],
  });
}

/** Tells a client to end. */
export function dismissal(reason: number, until = 0) {
  // ValueLen 18 holds as long as both texts stay empty, as they do here. Adding a message of 5
  // bytes would make it 23 and would need ErrMsgLen set as well. The end of a ban goes into
  // PunishEndTimestamp, which is 0 unless the caller gives a time.
  return new CNotifyClientExeCommond().fill({
    FirstLvlCmd: NEC_FIRST_CMD_ID.E_NECFLC_LOGOUT,
    ValueLen: 18,
    Value: [NEC_FIRST_CMD_ID.E_NECFLC_LOGOUT, { FirstErrCode: reason, PunishEndTimestamp: until }],
  });
}
