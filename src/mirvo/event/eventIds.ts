/*
 * Holds one table of events from which the constants, both types and the names for logs are
 * derived, so a new event needs nothing but a new row. `EVENT_ID` takes the ids out of it, while
 * `getEventIDName` goes the other way, from a number back to the text. The ids stand in ranges:
 * exceptions from 1000, inner events from 2000, notifications from 3000, and room events are
 * counted from 4000 outside the table. Two rows may share a debug name but must not share an id,
 * since listeners and names are both looked up by the number.
 */
import { flags } from '@/base/flags';

/** Every event: its id and the name it carries in debug texts. */
const rows = {
  // Exceptions
  EVENT_ID_EXCEPTION_CONNECT_HALL_FERRIN_TIMEOUT: [1000, 'ConnectHallFerrinTimeoutException'],
  EVENT_ID_EXCEPTION_FERRIN_IS_OFFLINE: [1001, 'FerrinOfflineExceptionEvent'],
  EVENT_ID_EXCEPTION_NET_IS_NOT_CONNECT: [1003, 'NetNotOpenException'],
  EVENT_ID_EXCEPTION_NET_IS_NOT_OPEN_WHEN_SEND: [1004, 'NetNotOpenException'],
  EVENT_ID_EXCEPTION_RSP_MSG_IS_TIMEOUT: [1005, 'RspTimeoutException'],
  EVENT_ID_EXCEPTION_PARSE_RECV_MSG_FAIL: [1006, 'ParseRecvFailException'],
  EVENT_ID_EXCEPTION_NOTIFY_MSG_IS_NOT_HANDLE: [1007, 'NotHandleMsgNtf'],
  EVENT_ID_EXCEPTION_GAMESVR_REQ_IS_PENDING: [1008, 'GameSvrReqIsPendingWhenSend'],
  EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT: [1009, 'GameSvrRspWrapperInnerIdNotSupport'],
  EVENT_ID_EXCEPTION_RECONNECT_SVRINFO_EMPTY: [1010, 'ReconnectGameSvrInfoEmpty'],
  EVENT_ID_EXCEPTION_DECRYPT_RECV_MSG_FAIL: [1011, 'DecryptRecvFailException'],
  EVENT_ID_EXCEPTION_APPDIR_RECV_TLV_NUM_ERROR: [1020, 'APPDIRRecvTLVNumErrorException'],
  EVENT_ID_EXCEPTION_APPDIR_RECV_MISC_ERROR: [1021, 'APPDIRErrorException'],
  EVENT_ID_EXCEPTION_FETCH_PROFILE_ERROR: [1030, 'FetchPlayerProfileFailException'],
  EVENT_ID_EXCEPTION_BRIMOGAMEUIN_CONVERSION_ERROR: [1031, 'BrimoGameUinConversionFailException'],
  EVENT_ID_EXCEPTION_CGI_XHR_ONERROR: [1040, 'XhrError'],
  EVENT_ID_EXCEPTION_CGI_XHR_TIMEOUT: [1041, 'XhrTimeout'],
  EVENT_ID_EXCEPTION_CGI_XHR_RET_ERROR: [1042, 'XhrRetError'],
  EVENT_ID_EXCEPTION_CGI_XHR_PARSE_JSON_ERROR: [1043, 'XhrParseJsonError'],
  // Inner events
  EVENT_ID_INNER_EVENT_IS_FIRE: [2000, 'InnerEventIsFired'],
  EVENT_ID_INNER_BEFORE_PROCESS_EVENT: [2001, 'InnerBeforeProcessEvent'],
  EVENT_ID_INNER_AFTER_PROCESS_EVENT: [2002, 'InnerAfterProcessEvent'],
  EVENT_ID_INNER_ADD_EVENT_LISTENER: [2003, 'InnerAddListerEvent'],
  EVENT_ID_INNER_REMOVE_EVENT_LISTENER: [2004, 'InnerRemoveListerEvent'],
  EVENT_ID_INNER_FERRIN_CONNECT_OPEN: [2005, 'InnerFerrinConnectionOpen'],
  EVENT_ID_INNER_FERRIN_CONNECT_TIMEOUT: [2006, 'InnerFerrinConnectionTimeout'],
  EVENT_ID_INNER_FERRIN_CONNECT_CLOSE: [2007, 'InnerFerrinConnectionClose'],
  EVENT_ID_INNER_FERRIN_CONNECT_ERROR: [2008, 'InnerFerrinConnectionError'],
  EVENT_ID_INNER_FERRIN_CONNECT_SEND: [2009, 'InnerFerrinConnectionSend'],
  EVENT_ID_INNER_FERRIN_CONNECT_RECV: [2010, 'InnerFerrinConnectionRecv'],
  EVENT_ID_INNER_LOGIN_GAME_FINISH: [2011, 'InnerLoginGameFinish'],
  // Notifications
  EVENT_ID_NOTIFY_MSG_IS_RECV: [3001, 'NotifyNormalMsgIsReceived'],
  EVENT_ID_NOTIFY_GAME_SO_MSG_IS_SEND: [3002, 'NotifyGameSoMsgIsSend'],
  EVENT_ID_NOTIFY_GAMESVR_HELLO_TIMEOUT: [3003, 'NotifyGameSvrHelloTimeout'],
  EVENT_ID_NOTIFY_GAME_SO_EVENT: [3004, 'NotifyGameSoEvent'],
  EVENT_ID_NOTIFY_GAME_ROOM_EVENT: [3005, 'NotifyGameRoomEvent'],
  EVENT_ID_NOTIFY_FETCH_PLAYER_PROFILE: [3006, 'NotifyFetchProfileEvent'],
  EVENT_ID_NOTIFY_REPLAY_INFO: [3007, 'NotifyReplayEvent'],
  EVENT_ID_NOTIFY_CLIENT_EXE_CMD: [3008, 'NotifyClientExeCmd'],
  EVENT_ID_NOTIFY_FETCH_POST_MSG: [3009, 'NotifyFetchPostMsg'],
  EVENT_ID_NOTIFY_NET_STATE_CHANGED: [3010, 'NotifyNetStateIsChanged'],
  EVENT_ID_NOTIFY_TRY_TO_RECONNECT: [3011, 'NotifyTryToReconnect'],
  EVENT_ID_NOTIFY_RECONNECT_SUCC: [3012, 'NotifyReconnectSucc'],
  EVENT_ID_NOTIFY_RECONNECT_FAIL: [3013, 'NotifyReconnectFail'],
  EVENT_ID_NOTIFY_REFRESH_TOKEN: [3014, 'NotifyRefreshTokens'],
  EVENT_ID_NOTIFY_MONEY_CHANGED: [3015, 'NotifyMoneyChanged'],
  EVENT_ID_NOTIFY_PUNISH: [3016, 'NotifyPunish'],
  EVENT_ID_NOTIFY_SVR_TIME: [3017, ''],
  EVENT_ID_NOTIFY_NET_TYPE_CHANGED: [3018, ''],
  EVENT_ID_NOTIFY_SVR_HELP_SITDOWN: [3100, 'NotifySvrHelpSitDown'],
  EVENT_ID_NOTIFY_SVR_HELP_STANDUP: [3101, 'NotifySvrHelpStandUp'],
  EVENT_ID_NOTIFY_SVR_HELP_READY: [3102, 'NotifySvrHelpReady'],
  EVENT_ID_NOTIFY_SVR_HELP_LOGOUT: [3103, 'NotifySvrHelpLogout'],
  EVENT_ID_NOTIFY_PROCESS_RELAUNCH: [3104, 'NotifyProcessRelaunch'],
  EVENT_ID_NOTIFY_PRESENT_BEAN: [3105, 'NotifyPresentBean'],
  EVENT_ID_NOTIFY_TEAM_INFO: [3106, ''],
  EVENT_ID_NOTIFY_MATCH_MAKE: [3107, ''],
} as const satisfies Record<string, readonly [id: number, debugName: string]>;

/**
 * Thanks to `as const` each id keeps its literal type, 1000 and not just `number`; without it
 * `EVENT_ID` and `EventId` would widen to plain numbers.
 */
type Rows = typeof rows;
export type EventName = keyof Rows;

/** The ids of the framework's events. */
export const EVENT_ID = Object.fromEntries(
  Object.entries(rows).map(([name, [id]]) => [name, id]),
) as unknown as { readonly [Name in EventName]: Rows[Name][0] };

/**
 * The union of the ids in the table. A room event's id, from 4000 on, is not part of it, so code
 * that handles both has to take a `number`.
 */
export type EventId = Rows[EventName][0];

/** Room events have ids of their own from here on; they travel inside `EVENT_ID_NOTIFY_GAME_ROOM_EVENT`. */
export const EVENT_ID_NOTIFY_ROOM_EVENT_OFFSET = 4000;

/**
 * A row is already a pair of id and name, which is just what a map takes as an entry. With a
 * repeated id the later row would win without a word. The same name under two ids does no harm:
 * 1003 and 1004 both give 'NetNotOpenException'.
 */
const debugNames = new Map<number, string>(Object.values(rows));

/** The name of an event for logs: empty for a nameless one, and always in release builds. */
export function getEventIDName(id: number): string {
  // The flag is read at each call, but a caller may keep the text: `installDebugHooks` builds its
  // texts once, so the flag must be set before it runs. With the flag on, 2000 gives
  // 'InnerEventIsFired'; 3017, whose name is empty, and an unknown id such as 4001 both end as ''.
  // The `||` also turns the `false` of a flag that is off into that empty text.
  return (flags._QV_DEBUG_ && debugNames.get(id)) || '';
}
