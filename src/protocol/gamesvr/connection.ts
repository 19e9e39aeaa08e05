/*
 * Declares the messages of a game server session, from login and keep-alive to notices, kicks and
 * logout. `request` ties a message that has an id to the record that answers it and to server 0;
 * notices and reports are plain messages without an answer. Answers stand above their requests
 * because the `answer` option is read while the module loads, and a constant used before its
 * declaration would throw. Most answers begin with `replyHead`, and several messages carry typed
 * units through `unitTail`. One notice decodes its text a second time, since its encoding is known
 * only afterwards.
 */
import {
  bytes,
  i8,
  i16,
  i32,
  list,
  message,
  type QvBuffer,
  record,
  sub,
  TBUF_STR_SOURCE_TYPE,
  text,
  u32,
} from '@/records';
import { request } from '../request';
import { TClientInfo } from './cards';
import { LOGIN_LIFE_STYLE, LOGOUT_REASON, NotifyCallPlayerEncodeType } from './enums';
import * as ids from './ids';
import * as limits from './limits';
import { TTLVUNIT, unitTail } from './units';

// A session with a game server: coming, staying, going, and what happens in the room meanwhile.

const server = 0;

/** The beginning of most answers; 0 is success. */
export const replyHead = {
  ResultID: u32,
  ResultStrLen: i16,
  ResultStr: text('ResultStrLen', limits.MAX_RESULT_STR_LEN),
};

/**
 * Despite its name `unitTail` is not last here: `ControlFlag` and the fields after it are found
 * only once the units have been read. `PlayerID` stays -1 until an answer fills it.
 */
export const CResponseLoginBZQPara = record('CResponseLoginBZQPara', {
  ...replyHead,
  RecommendSceneID: u32,
  RoomID: i16(-1),
  RoomTableNum: i32,
  RoomPlayerNum: i32,
  RoomTicket: i32,
  /** The player's number on this server; later frames carry it. */
  PlayerID: i32(-1),
  TriggerPresentBeans: i32(1000),
  ...unitTail,
  ControlFlag: u32,
  TalkSwitch: u32,
  // Of tournaments.
  MatchType: i16,
  SeriesTimeType: i32(-1),
});
/**
 * `RoomID` is an `i32` here but an `i16` in the answer, so a number above 32767 could be asked for
 * and not be repeated there. -1 names no room.
 */
export const CRequestLoginBZQPara = request(
  message('CRequestLoginBZQPara', ids.MSGID_C2S_BZQ_LOGIN, {
    Uin: u32,
    RequestSrc: i16,
    LoginLifeStyle: i32(LOGIN_LIFE_STYLE.ELLS_LIFE_STYLE_LEISURE),
    RoomID: i32(-1),
    ClientInfo: sub(() => TClientInfo),
    ...unitTail,
  }),
  { server, answer: CResponseLoginBZQPara },
);

/** Unasked, it ends the session. */
export const CResponseLogoutBZQPara = record('CResponseLogoutBZQPara', {
  ...replyHead,
  /** One of `LOGOUT_REASON`. */
  LogoutReason: i16,
  TraceLen: i16,
  TraceId: bytes('TraceLen', limits.MAX_GAMESVR_TRACE_ID_LEN),
});
/**
 * A sender that fills in nothing reports that the user has left, since that is the starting
 * reason.
 */
export const CRequestLogoutBZQParaExt = request(
  message('CRequestLogoutBZQParaExt', ids.MSGID_C2S_BZQ_LOGOUT, {
    LogoutReason: i16(LOGOUT_REASON.ELR_USER_EXIT),
  }),
  { server, answer: CResponseLogoutBZQPara },
);

/**
 * Does not spread `replyHead`: there is a result number, but no text to explain it.
 */
export const CResponseHelloBZQPara = record('CResponseHelloBZQPara', { ResultID: u32 });
/**
 * The time must be in seconds: a `u32` ends at 4294967295, while the milliseconds since 1970 are
 * already far beyond that. `Info` may be left empty with `InfoLength` 0; its cap of 32 is written
 * here and not in `limits`.
 */
export const CRequestHelloBZQPara = request(
  message('CRequestHelloBZQPara', ids.MSGID_C2S_BZQ_HELLO, {
    /** Whole seconds since 1970. */
    Time: u32,
    InfoLength: i16,
    Info: bytes('InfoLength', 32),
  }),
  { server, answer: CResponseHelloBZQPara },
);

/** Of the type `ESIT_REPLAY_DETAIL` its units are the running match: cards, the round, and each seat. */
export const CResponseSvrInfoBZQPara = record('CResponseSvrInfoBZQPara', {
  ResultID: u32,
  InfoType: i16,
  ...unitTail,
});
/**
 * The answer repeats `InfoType`, which tells how its units are to be understood.
 */
export const CRequestSvrInfoBZQPara = request(
  message('CRequestSvrInfoBZQPara', ids.MSGID_C2S_BZQ_GET_INFO, {
    /** One of `SVRINFO_TYPE`. */
    InfoType: i16,
  }),
  { server, answer: CResponseSvrInfoBZQPara },
);

/** `InfoType` is one of `CLIENTINFO_TYPE`. Nothing answers it. */
export const CReportInfo2ServerBZQPara = message('CReportInfo2ServerBZQPara', ids.MSGID_C2S_BZQ_REPORT_INFO, {
  InfoType: i16,
  ...unitTail,
});

/**
 * The counterpart of `CReportInfo2ServerBZQPara` with the same fields, sent by the server.
 */
export const CNotifyInfo2ClientBZQPara = message('CNotifyInfo2ClientBZQPara', ids.MSGID_S2C_BZQ_NOTIFY_INFO, {
  InfoType: i16,
  ...unitTail,
});

/**
 * The places start at -1, so an event can leave out what does not apply to it. Without units it
 * takes 4 + 4 + 2 + 2 + 2 + 2 = 16 bytes.
 */
export const TGameEvent = record('TGameEvent', {
  /** One of `GAME_EVENT_ID`. */
  EventID: i32(-1),
  PlayerID: i32(-1),
  RoomID: i16(-1),
  TableID: i16(-1),
  SeatID: i16(-1),
  OtherInfoNum: i16,
  OtherInfo: list(() => TTLVUNIT, 'OtherInfoNum', limits.MAX_TLV_NUM_IN_A_GAME_EVENT),
});

/**
 * One notice can carry several events, so a reader has to go through the whole list;
 * `GameEventNum` may also be 0.
 */
export const CNotifyGameEvent2ClientBZQPara = message(
  'CNotifyGameEvent2ClientBZQPara',
  ids.MSGID_S2C_BZQ_NOTIFY_GAME_EVENT,
  {
    GameEventNum: i16,
    GameEvent: list(() => TGameEvent, 'GameEventNum', limits.MAX_EVENT_NUM_IN_A_NOTIFY),
  },
);

/** How the log names what happens in a room. */
export const GAME_EVENT_ID_DESC: Readonly<Record<number, string>> = {
  1: 'ROOM_EVENT_LOGIN',
  2: 'ROOM_EVENT_LOGOUT',
  3: 'ROOM_EVENT_SITDOWN',
  4: 'ROOM_EVENT_STANDUP',
  5: 'ROOM_EVENT_GAME_START',
  6: 'ROOM_EVENT_GAME_END',
  7: 'ROOM_EVENT_READY',
  8: 'ROOM_EVENT_VIEW_SEAT',
  9: 'ROOM_EVENT_RELOGIN',
  10: 'ROOM_EVENT_OFFLINE',
  11: 'ROOM_EVENT_MONEY_CHANGE',
  12: 'ROOM_EVENT_KICKED',
  13: 'ROOM_EVENT_SCORE_CHANGE',
  14: 'ROOM_EVENT_ENTER_ROOM_UI_INIT_OK',
  15: 'ROOM_EVENT_COUNT_NORMAL_ITEM_CHANGE',
  16: 'ROOM_EVENT_PRESENT_BEAN_FAILED',
  17: 'ROOM_EVENT_CANCEL_VIEW_SEAT',
};

/**
 * Serves as the base of the class below, which relies on exactly two `i16` fields standing before
 * `NotifyMsg`.
 */
const callPlayer = message('CNotifyCallPlayerBZQPara', ids.MSGID_S2C_BZQ_CALL_PLAYER, {
  /** One of `CALL_PLAYER_MSG_TYPE`. */
  NotifyMsgType: i16,
  NotifyMsgLen: i16,
  NotifyMsg: text('NotifyMsgLen', limits.MAX_NOTIFY_MSG_LEN),
  /** One of `NotifyCallPlayerEncodeType`. */
  MsgEncodeType: i16,
  /** One of `CALL_PLAYER_NOTIFY_TYPE`. */
  NotifyType: i16,
  Timeout: i16,
});

/** A word to the player. Only behind the text it says how the text is written. */
export class CNotifyCallPlayerBZQPara extends callPlayer {
  /**
   * Decodes the message in the usual way, then reads the text anew from the same bytes if it was
   * written in GBK.
   */
  override decodeFromBuffer(buffer: QvBuffer, position: number, limit?: number): number {
    // Has to come first: the length and the encoding that the next steps use are filled in by this
    // call.
    const end = super.decodeFromBuffer(buffer, position, limit);
    // With any other encoding the text stays as the first pass read it.
    if (this.MsgEncodeType.tvalue === NotifyCallPlayerEncodeType.GBK) {
      // The text begins 4 bytes into the message, behind the two bytes of `NotifyMsgType` and the
      // two of `NotifyMsgLen`: for a message at position 20, at 24. A field added before the text
      // must raise this number.
      this.NotifyMsg.tvalue = buffer.getToString(
        position + 4,
        this.NotifyMsgLen.tvalue,
        TBUF_STR_SOURCE_TYPE.GBK,
      );
    }
    // The second reading moves nothing, so the end from the first pass still holds.
    return end;
  }
}

/**
 * Repeats the room, table and player of the request behind `replyHead`, so a refusal can be
 * matched to its player.
 */
export const CResponseKickPlayerBZQPara = record('CResponseKickPlayerBZQPara', {
  ...replyHead,
  RoomID: i16(-1),
  TableID: i16(-1),
  PlayerGameUin: u32,
});
/**
 * Names the player by `Uin`, not by `PlayerID`; room and table are -1 until the sender fills them.
 */
export const CRequestKickPlayerBZQPara = request(
  message('CRequestKickPlayerBZQPara', ids.MSGID_C2S_BZQ_KICK_PLAYER, {
    RoomID: i16(-1),
    TableID: i16(-1),
    PlayerGameUin: u32,
  }),
  { server, answer: CResponseKickPlayerBZQPara },
);

// What follows is for servers among themselves and for their makers.

export const CRspDebugWithAI = record('CRspDebugWithAI', { ResultID: u32, PlayWithAI: i8 });
/**
 * The answer returns a `PlayWithAI` of its own beside the result number.
 */
export const CReqDebugWithAI = request(
  message('CReqDebugWithAI', ids.MSGID_C2S_BZQ_PLAY_WITH_AI, { PlayWithAI: i8 }),
  { server, answer: CRspDebugWithAI },
);

/**
 * Spread into both the request and its answer, so a change here alters both layouts. `GameData`
 * begins at byte 28 in the request and at 32 in the answer, where `Result` comes first.
 */
const handOver = {
  Uin: u32,
  GameID: i32(-1),
  AccountType: i32(-1),
  ClientType: i32(-1),
  RoomID: i32(-1),
  TableID: i32(-1),
  GameDataLen: i32,
  GameData: bytes('GameDataLen', limits.MAX_GAME_SO_HANDLE_DATA_LENGTH),
};
/**
 * Its result is a signed `Result` without a text, not the `ResultID` of `replyHead`.
 */
export const CRspGameSoHandle = record('CRspGameSoHandle', { Result: i32, ...handOver });
/**
 * The only request here whose id is of the `S2S` kind.
 */
export const CReqGameSoHandle = request(
  message('CReqGameSoHandle', ids.MSGID_S2S_BZQ_GAME_SO_HANDLE, handOver),
  { server, answer: CRspGameSoHandle },
);

/**
 * Has the fields of `replyHead` but keeps `ResultStr` as bytes; spreading `replyHead` instead
 * would hand readers a text.
 */
export const CResponsePlayProtoHeadPara = record('CResponsePlayProtoHeadPara', {
  ResultID: u32,
  ResultStrLen: i16,
  ResultStr: bytes('ResultStrLen', limits.MAX_RESULT_STR_LEN),
});
/**
 * `PlayData` finds its length by the name `PlayerDataLength`, so the field and the string must be
 * renamed together.
 */
export const CRequestPlayProtoHeadPara = request(
  message('CRequestPlayProtoHeadPara', ids.MSGID_C2S_BZQ_PROTO_HEAD_PLAY, {
    PlayerID: i32,
    PlayerDataLength: i16,
    PlayData: bytes('PlayerDataLength', limits.MAX_PLAY_DATA_LENGTH),
  }),
  { server, answer: CResponsePlayProtoHeadPara },
);
