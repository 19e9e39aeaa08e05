import { bytes, i8, i16, i32, i64, list, message, record, secret, sub, text, u8, u32 } from '@/records';
import { request } from '../request';
import { ENUM_DIAMOND_INFO } from './enums';
import * as ids from './ids';
import * as limits from './limits';

// Tournaments, which this game does not hold. Their answers are told from one another and not read: nobody here
// knows the widths of all their fields. The same goes for those of their units that are passed over.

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

// What they add to the units of other messages.

export const TMatchTickKey = record('TMatchTickKey', {
  MatchTickKeyLen: i16,
  MatchTickKey: secret(bytes('MatchTickKeyLen', limits.MAX_MATCH_TICK_KEY_LEN)),
});

/** When a match begins, and the seconds until then. */
export const TTDTMatchInfo = record('TTDTMatchInfo', {
  StartTime: u32,
  LeftTime: u32,
  SeriesID: i32,
  GameID: i32,
});

/** Who is watched. */
export const TOBViewInfo = record('TOBViewInfo', { Uin: u32 });
export const TOBMatchInfo = record('TOBMatchInfo', { IsOB: u8 });

/** `RebuyType` is one of `EM_VIRTUAL_MATCH_REBUY_TYPE`. */
export const TVirtualMatchCfg = record('TVirtualMatchCfg', {
  MinBean: i64,
  MaxBean: i64,
  MinScore: i64,
  MaxScore: i64,
  MaxGameCount: i32,
  RebuyType: i8,
  Flag: i8,
  SysComplement: i8,
  TicketPerGame: i32,
});

export const TMatchTicketItem = record('TMatchTicketItem', { ItemType: i32, ItemID: i32, ItemNum: i32 });
export const TMatchTicket = record('TMatchTicket', {
  ItemNum: i16,
  Items: list(() => TMatchTicketItem, 'ItemNum', limits.MAX_TICKET_ITEM_TYPE),
});

// A score that goes on from match to match.

export const TVirtualMatchGameItem = record('TVirtualMatchGameItem', {
  Result: i32,
  GameScore: i64,
  SysRefill: i64,
  PlayerRebuy: i64,
});
export const TVirtualMatchPrizeItem = record('TVirtualMatchPrizeItem', { ItemID: i32, ItemCount: i32 });
export const TVirtualMatchOtherPlayerInfo = record('TVirtualMatchOtherPlayerInfo', {
  SeatID: i16(-1),
  CarryScore: i64,
  MatchScore: i64,
});

/** What a purchase within a match is paid with. */
export const TDiamondPayInfo = record('TDiamondPayInfo', {
  OpenKeyLen: i16,
  OpenKey: secret(text('OpenKeyLen', ENUM_DIAMOND_INFO.EID_DIAMOND_MAX_OPENKEY_STR_LEN)),
  PFKeyLen: i16,
  PFKey: secret(text('PFKeyLen', ENUM_DIAMOND_INFO.EID_DIAMOND_MAX_PF_RELATED_STR_LEN)),
  PFLen: i16,
  PF: text('PFLen', ENUM_DIAMOND_INFO.EID_DIAMOND_MAX_PF_RELATED_STR_LEN),
  PayTokenLen: i16,
  PayToken: secret(text('PayTokenLen', ENUM_DIAMOND_INFO.EID_DIAMOND_MAX_PF_RELATED_STR_LEN)),
});

export const CReqQueryInVirtualMatchBZQPara = message(
  'CReqQueryInVirtualMatchBZQPara',
  ids.MSGID_S2S_BZQ_VIRTUAL_MATCH_QUERY,
  { gameuin: u32 },
);
export const CReqRebuyInVirtualMatchBZQPara = message(
  'CReqRebuyInVirtualMatchBZQPara',
  ids.MSGID_S2S_BZQ_VIRTUAL_MATCH_REBUY,
  { DiamondPayInfo: sub(() => TDiamondPayInfo), RebuyType: i32, RebuyValue: i64 },
);
export const CRspRebuyInVirtualMatchBZQPara = record('CRspRebuyInVirtualMatchBZQPara', {
  Result: u32,
  MatchScore: i64,
  Currency: i64,
  ResultStrLen: i16,
  ResultStr: text('ResultStrLen', limits.MAX_RESULT_STR_LEN),
});
