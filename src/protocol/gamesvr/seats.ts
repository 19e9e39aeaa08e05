import { bytes, i16, i32, message, record, u32 } from '@/records';
import { request } from '../request';
import { replyHead } from './connection';
import { SITDOWN_FLAG, VIEWSEAT_FLAG } from './enums';
import * as ids from './ids';
import * as limits from './limits';
import { unitTail } from './units';

// Taking a seat, and playing.

const server = 0;
const seat = { RoomID: i16(-1), TableID: i16(-1), SeatID: i16(-1) };

/** Unasked, it says that the server has seated the player. */
export const CResponseSitDownBZQPara = record('CResponseSitDownBZQPara', {
  ...replyHead,
  ...seat,
  TableSeatNum: i16,
  CurPlayerNum: i16,
  CurViewerNum: i16,
  ...unitTail,
});
export const CRequestSitDownBZQPara = request(
  message('CRequestSitDownBZQPara', ids.MSGID_C2S_BZQ_SITDOWN, {
    /** Bits of `SITDOWN_FLAG`. */
    SitDownFlag: i32(SITDOWN_FLAG.ESDF_SERVER_SELECT_SEAT),
    RoomID: i16,
    TableID: i16(-1),
    SeatID: i16(-1),
    ...unitTail,
  }),
  { server, answer: CResponseSitDownBZQPara },
);

/** Unasked, it says that the table was dissolved. `StandUpReason` is one of `STANDUP_REASON`. */
export const CResponseStandUpBZQPara = record('CResponseStandUpBZQPara', {
  ...replyHead,
  StandUpReason: i16,
});
export const CRequestStandUpBZQPara = request(
  message('CRequestStandUpBZQPara', ids.MSGID_C2S_BZQ_STANDUP, {
    /** Bits of `STANDUP_FLAG`. */
    StandUpFlag: i32,
    RoomID: i16(-1),
  }),
  { server, answer: CResponseStandUpBZQPara },
);

export const CResponseReadyBZQPara = record('CResponseReadyBZQPara', { ...replyHead, ...unitTail });
export const CRequestReadyBZQPara = request(
  message('CRequestReadyBZQPara', ids.MSGID_C2S_BZQ_READY, {
    ReadyMode: i16,
    RoomID: i16(-1),
    TableID: i16(-1),
    ...unitTail,
  }),
  { server, answer: CResponseReadyBZQPara },
);

/** The answer only confirms the arrival: what comes of a play is told to the whole table. */
export const CResponsePlayBZQPara = record('CResponsePlayBZQPara', replyHead);
export const CRequestPlayBZQPara = request(
  message('CRequestPlayBZQPara', ids.MSGID_C2S_BZQ_PLAY, {
    Uin: u32,
    /** Whole seconds since 1970. */
    Time: i32,
    /** A `SoReqMsgTV` of the game's own logic. */
    PlayerDataLength: i16,
    PlayData: bytes('PlayerDataLength', limits.MAX_PLAY_DATA_LENGTH),
  }),
  { server, answer: CResponsePlayBZQPara },
);

/** The bytes of a `CNotifyGameData` of the game's own logic. */
export const CNotifyGameDataBZQPara = message('CNotifyGameDataBZQPara', ids.MSGID_S2C_BZQ_NOTIFY_GAME_DATA, {
  GameDataLen: i16,
  GameData: bytes('GameDataLen', limits.MAX_GAME_DATA_LENGTH),
});

// What follows is offered, and the game never asks for it.

export const CResponseViewSeatBZQPara = record('CResponseViewSeatBZQPara', { ...replyHead, ...unitTail });
export const CRequestViewSeatBZQPara = request(
  message('CRequestViewSeatBZQPara', ids.MSGID_C2S_BZQ_VIEW_SEAT, {
    ViewMode: i16(VIEWSEAT_FLAG.EVF_VIEW_SEAT_NORMAL),
    ...seat,
    ...unitTail,
  }),
  { server, answer: CResponseViewSeatBZQPara },
);

export const CResponseSitDownFromView = record('CResponseSitDownFromView', replyHead);
export const CRequestSitDownFromView = request(
  message('CRequestSitDownFromView', ids.MSGID_C2S_BZQ_SITDOWN_FROM_VIEW, seat),
  { server, answer: CResponseSitDownFromView },
);

export const CResponseViewFromSitDown = record('CResponseViewFromSitDown', replyHead);
export const CRequestViewFromSitDown = request(
  message('CRequestViewFromSitDown', ids.MSGID_C2S_BZQ_VIEW_FROM_SITDOWN, seat),
  { server, answer: CResponseViewFromSitDown },
);

export const CResponseChangeSeatBZQPara = record('CResponseChangeSeatBZQPara', replyHead);
export const CRequestChangeSeatBZQPara = request(
  message('CRequestChangeSeatBZQPara', ids.MSGID_C2S_BZQ_CHANGE_SEAT, seat),
  { server, answer: CResponseChangeSeatBZQPara },
);

export const CResponseUseItemBZQPara = record('CResponseUseItemBZQPara', { ItemID: i32, Result: i32 });
export const CRequestUseItemBZQPara = request(
  message('CRequestUseItemBZQPara', ids.MSGID_C2S_BZQ_USE_ITEM, { ItemID: i32 }),
  { server, answer: CResponseUseItemBZQPara },
);

export const CResponseRenewDatePara = record('CResponseRenewDatePara', { ...replyHead, ...unitTail });
export const CRequestRenewDatePara = request(
  message('CRequestRenewDatePara', ids.MSGID_C2S_BZQ_RENEW_DATE, {
    RoomID: i16(-1),
    TableID: i16(-1),
    ...unitTail,
  }),
  { server, answer: CResponseRenewDatePara },
);

const gameData = {
  RoomID: i16,
  TableID: i16(-1),
  SeatID: i16(-1),
  DataLength: i16,
  Data: bytes('DataLength', limits.MAX_GAME_DATA_LENGTH),
};
export const CRspGetGameDataPara = record('CRspGetGameDataPara', { ResultID: u32, ...gameData });
export const CReqGetGameDataPara = request(
  message('CReqGetGameDataPara', ids.MSGID_S2S_BZQ_GET_GAME_DATA, gameData),
  { server, answer: CRspGetGameDataPara },
);
