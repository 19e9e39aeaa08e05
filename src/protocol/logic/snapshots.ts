// The state of a table, for a player who comes back to it. Fields that the bytes do not reach keep their values.
import { i8, i16, i32, i64, list, record, sub, text } from '@/records';
import { XERL_MAX_PLAYER_NUM, XERL_MAX_RECAST_NUM } from './enums';
import { TItemPosInfo, TPlaneInfo } from './events';
import { TRoundItem, TSkinInfo, tail } from './items';

const round = {
  CastSecond: i8,
  MoveSecond: i8,
  MaxReCastCount: i8,
  ReCastItemID: i32,
  MaxDullSecond: i16,
  ReCastItemPrice: list(i8, 'MaxReCastCount', XERL_MAX_RECAST_NUM),
  ReCastDiamondPrice: list(i8, 'MaxReCastCount', XERL_MAX_RECAST_NUM),
  /** One of `GAME_STATUS`. */
  GameStatus: i8,
  OnTurn: i8,
  /** Of the running turn. */
  LeftSecond: i8,
  LuckyNum: i8,
  ActiveGlobalItemNum: i8,
  ActiveGlobalItem: list(() => TRoundItem, 'ActiveGlobalItemNum', 8),
  ItemPosInfoNum: i8,
  ItemPosInfo: list(() => TItemPosInfo, 'ItemPosInfoNum', 16),
  PreCastPointNum: i8,
  PreCastPoint: list(i8, 'PreCastPointNum', 8),
} as const;

/** Their meaning depends on the kind of match. */
const roundReserve = {
  Reserve0: i8,
  Reserve1: i8,
  Reserve2: i8,
  Reserve3: i8,
  Reserve4: i16,
  Reserve5: i16,
  Reserve6: i32,
  Reserve7: i32,
} as const;

const player = {
  PlayerStatus: i8,
  /** Counted from 0. */
  Rank: i8(4),
  Play4Partner: i8,
  HasCast: i8,
  ContinueCastNum: i8,
  ReCastNum: i8,
  NickName: text(4, 128),
  HeadUrl: text(4, 256),
  ActiveItemNum: i8,
  ActiveItem: list(() => TRoundItem, 'ActiveItemNum', 8),
  RoundItemNum: i8,
  RoundItem: list(() => TRoundItem, 'RoundItemNum', 8),
  /** Rolls of the running turn, the last one current. */
  CastPointNum: i8,
  CastPoint: list(i8, 'CastPointNum', 6),
  PlaneInfo: sub(() => TPlaneInfo),
  /** 1: the gift for sharing the game has been taken. */
  HasPresent: i8(1),
} as const;

const playerReserve = {
  /** A doubled, a chosen roll is in force. */
  Reserve0: i8,
  Reserve1: i8,
  /** Captures and losses. */
  Reserve2: i8,
  Reserve3: i8,
  Reserve4: i16,
  Reserve5: i16,
  /** Player id and user id. */
  Reserve6: i32,
  Reserve7: i32,
} as const;

export const TSoReplayRoundInfo = record('TSoReplayRoundInfo', { ...round, ...roundReserve, ...tail });
export const TSoReplayPlayerInfo = record('TSoReplayPlayerInfo', {
  SeatID: i8,
  ...player,
  Skin: sub(() => TSkinInfo),
  ...playerReserve,
  ...tail,
});

export const TPlayerInfo = record('TPlayerInfo', { ...player, ...playerReserve });
export const TCMD_NOTIFY_BASE_INFO = record('TCMD_NOTIFY_BASE_INFO', {
  ...round,
  PlayerNum: i8,
  PlayerInfo: list(() => TPlayerInfo, 'PlayerNum', XERL_MAX_PLAYER_NUM),
  ...roundReserve,
  ...tail,
});

export const TGameStatis = record('TGameStatis', {
  Win: i32,
  Lose: i32,
  Draw: i32,
  Score: i32,
  Bean: i64,
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
  Reserve8: i32,
  Reserve9: i32,
  Reserve10: i64,
  Reserve11: i64,
  Reserve12: i64,
  Reserve13: i64,
});
export const TSoGameStatis = record('TSoGameStatis', { Num: i8, Statis: list(() => TGameStatis, 'Num', 16) });
