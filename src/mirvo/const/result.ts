import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { OlympicErrorCode } from './OlympicErrorCode';

/** Failures that the framework itself detects. */
export const QvRetException = {
  /** A gateway link ran out of tries. */
  ConnectToFerrinTimeout: 1000,
  /** The link was not connected when sending. */
  NetIsNotConnectWhenSend: 1001,
  /** The socket closed before the frame was written. */
  NetIsNotOpenWhenSend: 1002,
  NetIsNullWhenSend: 1003,
  /** No reply in time. */
  ReqMsgWaitRspTimeout: 1004,
  /** The reply could not be read. */
  RecvMsgParseFail: 1005,
  GameSvrReqIsPending: 1006,
  /** The reply holds another record than the one asked for. */
  GameSvrRspMsgIdIsNotSupport: 1007,
  ReconnetButSvrInfoEmpty: 1008,
  ReqCgiXhrError: 1009,
  WaitCgiRspTimeout: 1010,
  /** The HTTP status is outside 200 to 207. */
  ReqCgiReturnError: 1011,
  RspCgiParseJsonError: 1012,
  /** The authorisation lacks a token or its expiry. */
  AuthorieTokenRspError: 1013,
  AuthorieOpenidRspError: 1014,
  JsonpTimeout: 1015,
  JsonpError: 1016,
  /** The link dropped while requests were pending. */
  FerrinNetError: 1017,
  ReconnectFerrinTimeout: 1018,
  DecryptSkeyFail: 1019,
  DecryptEnckeyFail: 1020,
  /** The host failed to obtain its login authorisation. */
  AuthParamError: 1021,
  AuthParamNotFoundLocal: 1022,
  AuthRefreshFail: 1023,
  SafeloginCgiFailed: 1024,
  /** A queued message was not sent within its time. */
  ReqCacheTimeOut: 1025,
} as const;

/** Outcomes that are neither plain success nor failure. */
export const QvRetSpecial = {
  /** The update of the configuration files has seen every reply. */
  AppdirAllRspIsReceivedOrTimeout: 2010,
  AppdirFirstRspIsReceived: 2011,
  UnlockFailForPlayerInGame: 2020,
  EnterRoomQuickRsp: 2030,
  /** The recommended room belongs to another scene. */
  EnterRoomQuickRspSceneIDNotMatch: 2031,
  PelmQueryProfileDeny: 2032,
} as const;

/**
 * The outcomes of the framework's operations; every callback gets one first. Of some operations a
 * failed server result is added to the offset that names the operation.
 */
export const QvResult = {
  QvRetOk: 0,
  QvRetMisc: 1,
  QvRetException,
  QvRetSpecial,
  QvRetLoginGameOffset: 2010000000,
  QvRetAppdirOffset: 2020000000,
  QvRetQuickOffset: 2030000000,
  QvRetLockOffset: 2040000000,
  QvRetRoomOnlineOffset: 2050000000,
  QvRetEnterGameRoomOffset: 2060000000,
  QvRetLeaveGameRoomOffset: 2070000000,
  QvRetStandUpOffset: 2080000000,
  QvRetSitDownOffset: 2090000000,
  QvRetQueryProfileOffset: 2110000000,
  QvRetSafeLoginOffset: 2120000000,
  QvRetFetchBGOffset: 2130000000,
  GameSvrErrorCode,
  OlympicErrorCode,
} as const;
