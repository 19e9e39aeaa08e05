import { i32, message, record, u32 } from '@/mirvo/xerl';
import { request } from '../request';
import * as ids from './ids';

// Tournaments, which this game does not hold. Their answers are told from one another and not read, and
// their units in other messages are passed over.

const unread = {};
const server = 0;

export const CNotifyMatchPlayerStatusBZQPara = record('CNotifyMatchPlayerStatusBZQPara', unread);
export const CResponseEnrollMatchBZQPara = record('CResponseEnrollMatchBZQPara', unread);
export const CResponseCancelEnrollMatchBZQPara = record('CResponseCancelEnrollMatchBZQPara', unread);
export const CResponseSynMatchPlayerInfoBZQPara = record('CResponseSynMatchPlayerInfoBZQPara', unread);
export const CResponseMatchSessionBZQPara = record('CResponseMatchSessionBZQPara', unread);
export const CResponseMatchSessionPlayerDetailBZQPara = record(
  'CResponseMatchSessionPlayerDetailBZQPara',
  unread,
);
export const CReponseGetPlayerRankInfoBZQPara = record('CReponseGetPlayerRankInfoBZQPara', unread);
export const CReponseAddMatchPointBZQPara = record('CReponseAddMatchPointBZQPara', unread);

export const CRequestEnrollMatchBZQPara = request(
  message('CRequestEnrollMatchBZQPara', ids.MSGID_C2S_BZQ_ENROLL_MATCH, { Reserved: u32 }),
  { server, answer: CResponseEnrollMatchBZQPara },
);
export const CRequestCancelEnrollMatchBZQPara = request(
  message('CRequestCancelEnrollMatchBZQPara', ids.MSGID_C2S_BZQ_CANCEL_ENROLL_MATCH, { Reserved: u32 }),
  { server, answer: CResponseCancelEnrollMatchBZQPara },
);
export const CRequestSynMatchPlayerInfoBZQPara = request(
  message('CRequestSynMatchPlayerInfoBZQPara', ids.MSGID_C2S_BZQ_SYN_MATCH_PLAYER_INFO, { Reserved: u32 }),
  { server, answer: CResponseSynMatchPlayerInfoBZQPara },
);
export const CRequestMatchSessionBZQPara = request(
  message('CRequestMatchSessionBZQPara', ids.MSGID_C2S_BZQ_GET_MATCH_SESSION, {
    Reserved: u32,
    MatchSessionID: i32(-1),
  }),
  { server, answer: CResponseMatchSessionBZQPara },
);
export const CRequestMatchSessionPlayerDetailBZQPara = request(
  message('CRequestMatchSessionPlayerDetailBZQPara', ids.MSGID_C2S_BZQ_GET_MATCH_PLAYERDEATIL, {
    Reserved: u32,
    MatchSessionID: i32(-1),
    Start: i32(-1),
    Count: i32(-1),
  }),
  { server, answer: CResponseMatchSessionPlayerDetailBZQPara },
);
export const CRequestGetPlayerRankInfoBZQPara = request(
  message('CRequestGetPlayerRankInfoBZQPara', ids.MSGID_C2S_BZQ_GET_PLAYER_RANK_INFO, {
    Reserved: u32,
    MatchSessionID: i32(-1),
    BeginRank: i32,
    RankCount: i32,
  }),
  { server, answer: CReponseGetPlayerRankInfoBZQPara },
);
