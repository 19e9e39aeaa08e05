/*
 * Turns what a player does in a room into request records and sends them through the methods
 * inherited from `QvRoomSession`. A typical method fills a record, wraps `done` if the answer
 * needs it, and passes both on with a message id. Of the two private helpers `ask` gives 0
 * whatever became of the sending, while `askNamed` logs the request and hands the result on. The
 * callbacks for sitting down, getting ready and standing up are tied to `seat`, which standing up
 * begins anew.
 */
import { Pursuit } from '@/base/Pursuit';
import * as gamesvr from '@/protocol/gamesvr';
import type { QvStruct } from '@/records';
import { QvRetException } from '../const/result';
import type { Done, Pieces } from '../core/operations';
import { EVENT_ID } from '../event';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { QvRoomSession } from './QvRoomSession';

/**
 * `Pieces` is cast to this where a record is filled. The cast converts nothing at run time, so the
 * pieces must already be units that the record can write.
 */
type Units = InstanceType<typeof gamesvr.TTLVUNIT>[];

/** What a player in a room asks of its game server. Unless told otherwise each request gives 0 when it was sent. */
export class QvGameRoomManager extends QvRoomSession {
  /** The wish for a seat, and the time on it. */
  private readonly seat = new Pursuit(this.playerInfo.room);

  // Seats

  /** `flag` adds up values of `SITDOWN_FLAG`. The answer comes when the table is full: give it time, in ms. */
  sitDown(
    flag: number,
    roomId: number,
    tableId: number,
    seatId: number,
    pieces: Pieces = [],
    done?: Done,
    timeout?: number,
  ): number {
    const request = new gamesvr.CRequestSitDownBZQPara().fill({
      SitDownFlag: flag,
      ...place(roomId, tableId, seatId),
      TLVInfo: pieces as Units,
    });
    mirvo.logger.info(`sit down: ${request}`);
    // `withResult` sits inside, so `seat` decides first whether the answer still matters, and the
    // refusal is read from the reply after that. It also makes a function when `done` is missing,
    // so `whileOn` has one to wrap.
    const answered = this.seat.whileOn(withResult(done));
    this.sendRoomRequest(gamesvr.MSGID_C2S_BZQ_SITDOWN, request, answered, timeout);
    return 0;
  }

  standUp(flag: number, roomId: number, done: Done = () => {}): number {
    // Must come before `whileOn` below: the callback of this request then belongs to the new start
    // and not to the wish that is being given up.
    this.seat.begin();
    const request = new gamesvr.CRequestStandUpBZQPara().fill({ StandUpFlag: flag, RoomID: roomId });
    // Sent as a farewell and not through `ask`: on the link, `QvGameSvrFerrin.sendFarewell` holds
    // back messages that nobody asked for until the answer is here, so late news of the old table
    // does not reach the listeners.
    this.sendFarewell(gamesvr.MSGID_C2S_BZQ_STANDUP, request, this.seat.whileOn(done));
    return 0;
  }

  changeSeat(roomId: number, tableId: number, seatId: number, done?: Done): number {
    const request = new gamesvr.CRequestChangeSeatBZQPara().fill(place(roomId, tableId, seatId));
    // `done` is not wrapped in `withResult`: it gets 0 for any answer that could be decoded, and
    // what the server decided has to be read from the reply.
    return this.ask(gamesvr.MSGID_C2S_BZQ_CHANGE_SEAT, request, done);
  }

  ready(mode: number, roomId: number, tableId: number, pieces: Pieces = [], done: Done = () => {}): number {
    const request = new gamesvr.CRequestReadyBZQPara().fill({
      ReadyMode: mode,
      RoomID: roomId,
      TableID: tableId,
      TLVInfo: pieces as Units,
    });
    // Tied to `seat` as it stands, without beginning it: getting ready is part of the seat that
    // the player has.
    return this.ask(gamesvr.MSGID_C2S_BZQ_READY, request, this.seat.whileOn(done));
  }

  reqViewSeat(
    mode: number,
    roomId: number,
    tableId: number,
    seatId: number,
    pieces: Pieces = [],
    done?: Done,
  ): number {
    const request = new gamesvr.CRequestViewSeatBZQPara().fill({
      ViewMode: mode,
      ...place(roomId, tableId, seatId),
      TLVInfo: pieces as Units,
    });
    // A refusal becomes the result, as in `sitDown`, but `seat` is left out: watching is no wish
    // for a seat, and standing up does not touch this callback.
    return this.ask(gamesvr.MSGID_C2S_BZQ_VIEW_SEAT, request, withResult(done));
  }

  reqViewFromSitDown(roomId: number, tableId: number, seatId: number, done?: Done): number {
    const request = new gamesvr.CRequestViewFromSitDown().fill(place(roomId, tableId, seatId));
    // Changing between seat and watching, here and in `reqSitDownFromView`, leaves `seat` alone
    // too, and `done` gets the plain result.
    return this.ask(gamesvr.MSGID_C2S_BZQ_VIEW_FROM_SITDOWN, request, done);
  }

  reqSitDownFromView(roomId: number, tableId: number, seatId: number, done?: Done): number {
    const request = new gamesvr.CRequestSitDownFromView().fill(place(roomId, tableId, seatId));
    return this.ask(gamesvr.MSGID_C2S_BZQ_SITDOWN_FROM_VIEW, request, done);
  }

  // The table

  reqUseItem(itemId: number, done?: Done): number {
    const request = new gamesvr.CRequestUseItemBZQPara().fill({ ItemID: itemId });
    return this.ask(gamesvr.MSGID_C2S_BZQ_USE_ITEM, request, done);
  }

  reqTalkOnTable(
    toUin: number,
    tableId: number,
    type: number,
    talkId: number,
    text: string,
    done?: Done,
    targetUin = 0,
    extraFlags = 0,
  ): number {
    // `toUin` and `targetUin` go into separate fields, and neither is derived from the other. The
    // last two parameters follow `done`, so to set them a caller without a callback passes
    // `undefined` in its place.
    const request = new gamesvr.CRequestTalkOnTableBZQ().fill({
      DstUin: toUin,
      TableID: tableId,
      Type: type,
      TalkID: talkId,
      Msg: text,
      TargetUin: targetUin,
      ExtraBitFlag: extraFlags,
    });
    return this.ask(gamesvr.MSGID_C2S_BZQ_TALKONTABLE, request, done);
  }

  /** Every action of a match. What comes of it is told by the match's own messages; -1 when it was not sent. */
  _reqGameSoMsg(gameMsgType: number, action: QvStruct, done?: Done, littleEndian = false): number {
    // The action is turned into bytes first and travels as plain data inside this request;
    // `littleEndian` governs those inner bytes and not the request around them. `Time` is in whole
    // seconds: 5999 ms become 5.
    const request = new gamesvr.CRequestPlayBZQPara().fill({
      Uin: this.playerInfo.uin,
      Time: Math.floor(platform.now() / 1000),
      PlayData: action.serializeToByteArray(littleEndian),
    });
    // Every action goes under the same message id, and the link keeps waiting requests by id. If
    // two with `done` are under way, the later one gets the first answer. Without `done` nothing
    // waits, and the link treats the server's message as unasked news.
    const result = this.sendRoomRequest(gamesvr.MSGID_C2S_BZQ_PLAY, request, done);
    // Tells that the action was handed over, not that the server accepted it; listeners learn its
    // type but not its content.
    if (result === 0) this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_GAME_SO_MSG_IS_SEND, { gameMsgType });
    else mirvo.logger.error(`action ${gameMsgType} was not sent`);
    return result;
  }

  reportGameInfoToSvr(infoType: number, pieces: Pieces = []): number {
    const report = new gamesvr.CReportInfo2ServerBZQPara();
    report.fill({ InfoType: infoType, TLVInfo: pieces as Units });
    // A notification has no callback, so neither the caller nor `done` hears whether it got
    // through.
    this.sendRoomNotify(gamesvr.MSGID_C2S_BZQ_REPORT_INFO, report);
    return 0;
  }

  // Friends' rooms. These and the matches give -1 when nothing was sent.

  reqRenewDate(roomId = 0, tableId = 0, pieces: Pieces = [], done?: Done): number {
    const request = new gamesvr.CRequestRenewDatePara();
    request.fill({ RoomID: roomId, TableID: tableId, TLVInfo: pieces as Units });
    return this.askNamed('reqRenewDate', gamesvr.MSGID_C2S_BZQ_RENEW_DATE, request, done);
  }

  reqKickPlayerInFriendRoom(roomId = 0, tableId = 0, gameUin = 0, done?: Done): number {
    const request = new gamesvr.CRequestKickPlayerBZQPara();
    request.fill({ RoomID: roomId, TableID: tableId, PlayerGameUin: gameUin });
    return this.askNamed('reqKickPlayerInFriendRoom', gamesvr.MSGID_C2S_BZQ_KICK_PLAYER, request, done);
  }

  reqFetchRoundFlowInfoInFriendRoom(roomId = 0, tableId = 0, start = 0, count = 0, done?: Done): number {
    const request = new gamesvr.CRequestFetchRoundFlowInfoPara();
    // Paging is left to the caller: `start` 20 and `count` 10 go out as `StartIdx` 20 and `ReqNum`
    // 10, and no further request follows.
    request.fill({ RoomID: roomId, TableID: tableId, StartIdx: start, ReqNum: count });
    const id = gamesvr.MSGID_C2S_BZQ_FETCH_ROUND_FLOW_INFO;
    return this.askNamed('reqFetchRoundFlowInfoInFriendRoom', id, request, done);
  }

  reqFetchRoundRankListInFriendRoom(roomId = 0, tableId = 0, done?: Done): number {
    const request = new gamesvr.CRequestFetchRoundRankListPara().fill({ RoomID: roomId, TableID: tableId });
    const id = gamesvr.MSGID_C2S_BZQ_FETCH_ROUND_RANK_LIST;
    return this.askNamed('reqFetchRoundRankListInFriendRoom', id, request, done);
  }

  // Matches

  reqEnrollMatch(done?: Done, reserved = 0): number {
    // In the match requests `done` comes before `reserved`, which goes out as 0 unless it is
    // given.
    const request = new gamesvr.CRequestEnrollMatchBZQPara().fill({ Reserved: reserved });
    return this.askNamed('reqEnrollMatch', gamesvr.MSGID_C2S_BZQ_ENROLL_MATCH, request, done);
  }

  reqCancelEnrollMatch(done?: Done, reserved = 0): number {
    const request = new gamesvr.CRequestCancelEnrollMatchBZQPara().fill({ Reserved: reserved });
    return this.askNamed('reqCancelEnrollMatch', gamesvr.MSGID_C2S_BZQ_CANCEL_ENROLL_MATCH, request, done);
  }

  reqSynMatchPlayerInfo(done?: Done, reserved = 0): number {
    const request = new gamesvr.CRequestSynMatchPlayerInfoBZQPara().fill({ Reserved: reserved });
    return this.askNamed('reqSynMatchPlayerInfo', gamesvr.MSGID_C2S_BZQ_SYN_MATCH_PLAYER_INFO, request, done);
  }

  reqMatchSessionPlayerDetail(matchId: number, done?: Done, reserved = 0): number {
    const request = new gamesvr.CRequestMatchSessionPlayerDetailBZQPara();
    request.fill({ Reserved: reserved, MatchSessionID: matchId });
    const id = gamesvr.MSGID_C2S_BZQ_GET_MATCH_PLAYERDEATIL;
    return this.askNamed('reqMatchSessionPlayerDetail', id, request, done);
  }

  reqMatchSessionInfo(matchId: number, done?: Done, reserved = 0): number {
    const request = new gamesvr.CRequestMatchSessionBZQPara();
    request.fill({ Reserved: reserved, MatchSessionID: matchId });
    return this.askNamed('reqMatchSessionInfo', gamesvr.MSGID_C2S_BZQ_GET_MATCH_SESSION, request, done);
  }

  reqGetPlayerRankInfo(matchId: number, done?: Done, reserved = 0): number {
    const request = new gamesvr.CRequestGetPlayerRankInfoBZQPara();
    request.fill({ Reserved: reserved, MatchSessionID: matchId });
    return this.askNamed('reqGetPlayerRankInfo', gamesvr.MSGID_C2S_BZQ_GET_PLAYER_RANK_INFO, request, done);
  }

  /** No server of this game keeps finished games. */
  queryEndGameInfo(_first: unknown, _second: unknown, done?: Done): number {
    // Runs before the method returns and brings no reply, so the caller must be ready for its
    // callback when it calls. The 0 below does not mean that something was sent.
    done?.(QvRetException.GameSvrRspMsgIdIsNotSupport);
    return 0;
  }

  /**
   * For requests whose outcome is told through `done` alone: the result of the sending is dropped,
   * so a caller without `done` does not learn of a failure.
   */
  private ask(msgId: number, request: QvStruct, done?: Done): number {
    this.sendRoomRequest(msgId, request, done);
    return 0;
  }

  /**
   * Gives the caller the result of the sending. When the link is closed,
   * `QvGameSvrFerrin.sendGameMessage` calls `done` with an error and gives -1 as well, so a caller
   * that acts on both would handle one failure twice.
   */
  private askNamed(name: string, msgId: number, request: QvStruct, done?: Done): number {
    mirvo.logger.info(`${name}, message ${msgId}`);
    mirvo.logger.debug(`${request}`);
    return this.sendRoomRequest(msgId, request, done);
  }
}

/**
 * The keys are the field names of the records, so the result can be spread among other fields or
 * given to `fill` as it is.
 */
function place(roomId: number, tableId: number, seatId: number) {
  return { RoomID: roomId, TableID: tableId, SeatID: seatId };
}

/** A refusal arrives as the result. */
function withResult(done?: Done): Done {
  // A failure on the way brings no reply, so `ResultID` is read just when the result is 0. Result
  // 0 with `ResultID` 7 gives `done(7, reply)`; a result other than 0 passes unchanged. Without
  // `done` the arguments are not evaluated at all.
  return (result, reply) => done?.(result === 0 ? reply.ResultID.tvalue : result, reply);
}
