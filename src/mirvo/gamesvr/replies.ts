import * as gamesvr from '@/protocol/gamesvr';
import { CRspGetReliefFunds } from '@/protocol/platform/dbAssist';
import type { QvStruct, StructClass } from '@/records';

/** The record of each message that a game server sends. */
export const replyClasses = new Map<number, StructClass<QvStruct>>([
  [gamesvr.MSGID_C2S_BZQ_LOGIN, gamesvr.CResponseLoginBZQPara],
  [gamesvr.MSGID_C2S_BZQ_LOGOUT, gamesvr.CResponseLogoutBZQPara],
  [gamesvr.MSGID_C2S_BZQ_SITDOWN, gamesvr.CResponseSitDownBZQPara],
  [gamesvr.MSGID_C2S_BZQ_STANDUP, gamesvr.CResponseStandUpBZQPara],
  [gamesvr.MSGID_C2S_BZQ_CHANGE_SEAT, gamesvr.CResponseChangeSeatBZQPara],
  [gamesvr.MSGID_C2S_BZQ_GET_INFO, gamesvr.CResponseSvrInfoBZQPara],
  [gamesvr.MSGID_S2C_BZQ_NOTIFY_GAME_EVENT, gamesvr.CNotifyGameEvent2ClientBZQPara],
  [gamesvr.MSGID_C2S_BZQ_READY, gamesvr.CResponseReadyBZQPara],
  [gamesvr.MSGID_C2S_BZQ_VIEW_SEAT, gamesvr.CResponseViewSeatBZQPara],
  [gamesvr.MSGID_C2S_BZQ_HELLO, gamesvr.CResponseHelloBZQPara],
  [gamesvr.MSGID_C2S_BZQ_PLAY, gamesvr.CResponsePlayBZQPara],
  [gamesvr.MSGID_S2C_BZQ_NOTIFY_GAME_DATA, gamesvr.CNotifyGameDataBZQPara],
  [gamesvr.MSGID_C2S_BZQ_SITDOWN_FROM_VIEW, gamesvr.CResponseSitDownFromView],
  [gamesvr.MSGID_C2S_BZQ_VIEW_FROM_SITDOWN, gamesvr.CResponseViewFromSitDown],
  [gamesvr.MSGID_S2C_BZQ_CALL_PLAYER, gamesvr.CNotifyCallPlayerBZQPara],
  [gamesvr.MSGID_C2S_BZQ_TALKONTABLE, gamesvr.CResponseTalkOnTableBZQ],
  [gamesvr.MSGID_S2C_BZQ_PUSHTABLEMSGS, gamesvr.CNotifyTableMsgsParaBZQ],
  [gamesvr.MSGID_C2S_BZQ_USE_ITEM, gamesvr.CResponseUseItemBZQPara],
  [gamesvr.MSGID_C2S_BZQ_ENROLL_MATCH, gamesvr.CResponseEnrollMatchBZQPara],
  [gamesvr.MSGID_C2S_BZQ_CANCEL_ENROLL_MATCH, gamesvr.CResponseCancelEnrollMatchBZQPara],
  [gamesvr.MSGID_S2C_BZQ_NOTIFY_PLAYER_STATUS, gamesvr.CNotifyMatchPlayerStatusBZQPara],
  [gamesvr.MSGID_C2S_BZQ_SYN_MATCH_PLAYER_INFO, gamesvr.CResponseSynMatchPlayerInfoBZQPara],
  [gamesvr.MSGID_C2S_BZQ_GET_MATCH_SESSION, gamesvr.CResponseMatchSessionBZQPara],
  [gamesvr.MSGID_C2S_BZQ_GET_MATCH_PLAYERDEATIL, gamesvr.CResponseMatchSessionPlayerDetailBZQPara],
  [gamesvr.MSGID_C2S_BZQ_GET_PLAYER_RANK_INFO, gamesvr.CReponseGetPlayerRankInfoBZQPara],
  [gamesvr.MSGID_C2S_BZQ_ADDON_REBUY, gamesvr.CReponseAddMatchPointBZQPara],
  [gamesvr.MSGID_C2S_BZQ_KICK_PLAYER, gamesvr.CResponseKickPlayerBZQPara],
  [gamesvr.MSGID_C2S_BZQ_FETCH_ROUND_FLOW_INFO, gamesvr.CResponseFetchRoundFlowInfoPara],
  [gamesvr.MSGID_C2S_BZQ_FETCH_ROUND_RANK_LIST, gamesvr.CResponseFetchRoundRankListPara],
  [gamesvr.MSGID_C2S_BZQ_RENEW_DATE, gamesvr.CResponseRenewDatePara],
  [CRspGetReliefFunds.MsgID, CRspGetReliefFunds],
]);
