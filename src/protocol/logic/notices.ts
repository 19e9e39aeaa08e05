// What the players of a match are told. Seats are the server's; a `NextTurn` of -1 is nobody.
import { ch, fixed, i8, i16, i32, list, oneOf, record, sub, text } from '@/records';
import {
  TARVO_MSG_NOTIFY_TYPE as Notice,
  XERL_MAX_EVENT_NUM,
  XERL_MAX_PLAYER_NUM,
  XERL_MAX_RECAST_NUM,
} from './enums';
import { TItemPosInfo, TPlaneInfo, TTarvoGameEvent } from './events';
import { TRoundItem, TSkinInfo, tail } from './items';
import { TCMD_NOTIFY_BASE_INFO } from './snapshots';

const events = { EventNum: i8, Event: list(() => TTarvoGameEvent, 'EventNum', XERL_MAX_EVENT_NUM) } as const;
const planes = {
  PlayerNum: i8,
  PlaneInfo: list(() => TPlaneInfo, 'PlayerNum', XERL_MAX_PLAYER_NUM),
} as const;

export const TCMD_NOTIFY_USER_READY = record('TCMD_NOTIFY_USER_READY', { SeatID: i8, Result: i8, ...tail });

/** The first roll of a match. */
export const TCMD_NOTIFY_CAST_START = record('TCMD_NOTIFY_CAST_START', {
  SeatID: i8,
  CastSecond: i8,
  MoveSecond: i8,
  MaxReCastCount: i8,
  ReCastItemID: i32,
  /** Seconds of automatic play after which the player is asked whether he is there. */
  MaxDullSecond: i16,
  LuckyNum: i8,
  PreCastPointNum: i8,
  /** The receiver's own coming rolls, the next one first. */
  PreCastPoint: list(i8, 'PreCastPointNum', 8),
  ReCastItemPrice: list(i8, 'MaxReCastCount', XERL_MAX_RECAST_NUM),
  ReCastDiamondPrice: list(i8, 'MaxReCastCount', XERL_MAX_RECAST_NUM),
  ItemPosInfoNum: i8,
  ItemPosInfo: list(() => TItemPosInfo, 'ItemPosInfoNum', 16),
  ...tail,
});

export const TCMD_NOTIFY_CAST_RESULT = record('TCMD_NOTIFY_CAST_RESULT', {
  Result: i8,
  SeatID: i8,
  Point: i8,
  /** 0: a token moves; otherwise the turn passes. */
  SkipReason: i8,
  NextTurn: i8,
  PreCastPointNum: i8,
  /** More of the receiver's own coming rolls. */
  PreCastPoint: list(i8, 'PreCastPointNum', 8),
  ...events,
  ...tail,
});

/** The receiver's next roll, told when it is his turn to roll. */
export const TCMD_NOTIFY_RECAST_RESULT = record('TCMD_NOTIFY_RECAST_RESULT', {
  Result: i8,
  SeatID: i8,
  Point: i8,
  LeftReCastTime: i8,
  ...tail,
});

export const TCMD_NOTIFY_TAKE_OFF_RESULT = record('TCMD_NOTIFY_TAKE_OFF_RESULT', {
  Result: i8,
  SeatID: i8,
  PlaneID: i8,
  NextTurn: i8,
  ...planes,
  ...events,
  ...tail,
});

export const TCMD_NOTIFY_MOVE_RESULT = record('TCMD_NOTIFY_MOVE_RESULT', {
  Result: i8,
  SeatID: i8,
  PlaneID: i8,
  Step: i8,
  CurPosIndex: i8,
  NextTurn: i8,
  HasWin: i8,
  ...planes,
  ...events,
  ...tail,
});

/** The end of a match, in the order of places. Unit i of the tail belongs to place i. */
export const TCMD_NOTIFY_SETTLE_RESULT = record('TCMD_NOTIFY_SETTLE_RESULT', {
  RankNum: i8,
  SeatID: list(i8, 'RankNum', XERL_MAX_PLAYER_NUM),
  /** 1 won, 2 lost, 3 still playing. */
  PlayerStatus: list(i8, 'RankNum', XERL_MAX_PLAYER_NUM),
  FinishPlaneNum: list(i8, 'RankNum', XERL_MAX_PLAYER_NUM),
  Bean: list(i32, 'RankNum', XERL_MAX_PLAYER_NUM),
  ...tail,
});

export const TCMD_NOTIFY_PLAYER_EXIT = record('TCMD_NOTIFY_PLAYER_EXIT', {
  SeatID: i8,
  IsWin: i8,
  Rank: i8(4),
  NextTurn: i8,
  IsOnTurnChange: i8,
  ...tail,
});

/** The server plays for the receiver, or no longer. */
export const TCMD_NOTIFY_TRUST = record('TCMD_NOTIFY_TRUST', { SeatID: i8, Trust: i8, ...tail });

export const TCMD_NOTIFY_ROUND_ITEM_CHANGE = record('TCMD_NOTIFY_ROUND_ITEM_CHANGE', {
  /** -1: the whole table. */
  SeatID: i8,
  ItemNum: i8,
  RoundItem: list(() => TRoundItem, 'ItemNum', 6),
  ...tail,
});

export const TCMD_NOTIFY_USE_ROUND_ITEM = record('TCMD_NOTIFY_USE_ROUND_ITEM', {
  Result: i8,
  SeatID: i8,
  RoundItem: sub(() => TRoundItem),
  ...tail,
});

export const TCMD_NOTIFY_START_GAME = record('TCMD_NOTIFY_START_GAME', { Result: i8, SeatID: i8, ...tail });

export const TPresentItem = record('TPresentItem', { ItemID: i32, ItemNum: i32 });
export const TCMD_NOTIFY_PRESENT_ITEM = record('TCMD_NOTIFY_PRESENT_ITEM', {
  Result: i8,
  SeatID: i8,
  ItemNum: i8,
  Item: list(() => TPresentItem, 'ItemNum', 8),
  ...tail,
});

export const TCMD_NOTIFY_PRIVATE_ROOM_CLOSE = record('TCMD_NOTIFY_PRIVATE_ROOM_CLOSE', {
  Reason: i32,
  ...tail,
});

/** A computer player throws something at another seat. */
export const TCMD_NOTIFY_USE_MAGIC_EMOJI = record('TCMD_NOTIFY_USE_MAGIC_EMOJI', {
  SeatID: i16,
  DstSeatID: i16,
  ID: i32,
  ...tail,
});

/** A computer player says something. */
export const TCMD_NOTIFY_PLAYER_TALK = record('TCMD_NOTIFY_PLAYER_TALK', {
  SeatID: i16,
  DstSeatID: i16,
  Type: i16,
  TalkID: i32,
  Msg: text(4, 160),
  ...tail,
});

export const TCMD_NOTIFY_KICK_PLAYER = record('TCMD_NOTIFY_KICK_PLAYER', { SeatID: i8, ...tail });
export const TCMD_NOTIFY_UPDATE_DATA_RESULT = record('TCMD_NOTIFY_UPDATE_DATA_RESULT', {
  Result: i8,
  ...tail,
});

export const TCMD_NOTIFY_PLAYER_SKIN_INFO = record('TCMD_NOTIFY_PLAYER_SKIN_INFO', {
  PlayerNum: i16,
  Skin: list(() => TSkinInfo, 'PlayerNum', XERL_MAX_PLAYER_NUM),
  ...tail,
});

export const TCMD_NOTIFY_BUY_ITEM_RESULT = record('TCMD_NOTIFY_BUY_ITEM_RESULT', {
  Result: i8,
  SeatID: i16,
  /** How often it can still be bought. */
  RemainNum: i16,
  ...tail,
});

/** A notice with its type. */
export const SoNotifyMsgTV = record('SoNotifyMsgTV', {
  Type: i32,
  Eno: i32,
  Value: oneOf('Type', {
    NOTIFY_BASE_INFO: [Notice.CMD_NOTIFY_BASE_INFO, () => TCMD_NOTIFY_BASE_INFO],
    NOTIFY_USER_READY: [Notice.CMD_NOTIFY_USER_READY, () => TCMD_NOTIFY_USER_READY],
    NOTIFY_CAST_START: [Notice.CMD_NOTIFY_CAST_START, () => TCMD_NOTIFY_CAST_START],
    NOTIFY_CAST_RESULT: [Notice.CMD_NOTIFY_CAST_RESULT, () => TCMD_NOTIFY_CAST_RESULT],
    NOTIFY_RECAST_RESULT: [Notice.CMD_NOTIFY_RECAST_RESULT, () => TCMD_NOTIFY_RECAST_RESULT],
    NOTIFY_TAKE_OFF_RESULT: [Notice.CMD_NOTIFY_TAKE_OFF_RESULT, () => TCMD_NOTIFY_TAKE_OFF_RESULT],
    NOTIFY_MOVE_RESULT: [Notice.CMD_NOTIFY_MOVE_RESULT, () => TCMD_NOTIFY_MOVE_RESULT],
    NOTIFY_SETTLE_RESULT: [Notice.CMD_NOTIFY_SETTLE_RESULT, () => TCMD_NOTIFY_SETTLE_RESULT],
    NOTIFY_PLAYER_EXIT: [Notice.CMD_NOTIFY_PLAYER_EXIT, () => TCMD_NOTIFY_PLAYER_EXIT],
    NOTIFY_TRUST: [Notice.CMD_NOTIFY_TRUST, () => TCMD_NOTIFY_TRUST],
    NOTIFY_ROUND_ITEM_CHANGE: [Notice.CMD_NOTIFY_ROUND_ITEM_CHANGE, () => TCMD_NOTIFY_ROUND_ITEM_CHANGE],
    NOTIFY_USE_ROUND_ITEM: [Notice.CMD_NOTIFY_USE_ROUND_ITEM, () => TCMD_NOTIFY_USE_ROUND_ITEM],
    NOTIFY_START_GAME: [Notice.CMD_NOTIFY_START_GAME, () => TCMD_NOTIFY_START_GAME],
    NOTIFY_PRESENT_ITEM: [Notice.CMD_NOTIFY_PRESENT_ITEM, () => TCMD_NOTIFY_PRESENT_ITEM],
    NOTIFY_PRIVATE_ROOM_CLOSE: [Notice.CMD_NOTIFY_PRIVATE_ROOM_CLOSE, () => TCMD_NOTIFY_PRIVATE_ROOM_CLOSE],
    NOTIFY_USE_MAGIC_EMOJI: [Notice.CMD_NOTIFY_USE_MAGIC_EMOJI, () => TCMD_NOTIFY_USE_MAGIC_EMOJI],
    NOTIFY_PLAYER_TALK: [Notice.CMD_NOTIFY_PLAYER_TALK, () => TCMD_NOTIFY_PLAYER_TALK],
    NOTIFY_KICK_PLAYER: [Notice.CMD_NOTIFY_KICK_PLAYER, () => TCMD_NOTIFY_KICK_PLAYER],
    NOTIFY_UPDATE_DATA_RESULT: [Notice.CMD_NOTIFY_UPDATE_DATA_RESULT, () => TCMD_NOTIFY_UPDATE_DATA_RESULT],
    NOTIFY_PLAYER_SKIN_INFO: [Notice.CMD_NOTIFY_PLAYER_SKIN_INFO, () => TCMD_NOTIFY_PLAYER_SKIN_INFO],
    NOTIFY_BUY_ITEM_RESULT: [Notice.CMD_NOTIFY_BUY_ITEM_RESULT, () => TCMD_NOTIFY_BUY_ITEM_RESULT],
  }),
});

/** The bytes of a game-data notice. */
export const CNotifyGameData = record('CNotifyGameData', {
  Buf: fixed(ch, 3),
  SeatID: ch,
  Value: sub(() => SoNotifyMsgTV),
});
export const CNotifyGameDataXerlBZQPara = record('CNotifyGameDataXerlBZQPara', {
  GameDataLen: i16,
  Buf: fixed(ch, 3),
  SeatID: ch,
  Value: sub(() => SoNotifyMsgTV),
});
