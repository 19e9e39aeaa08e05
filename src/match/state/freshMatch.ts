import { SelfMap } from '@/core/util/SelfMap';
import type { GameNode, Point } from '@/engine';

/** What the roster knows of a match, as it begins anew with every one. */
export const freshMatch = () => ({
  /** Seats in the order of places, those that lost, and those whose player left. */
  winID: [] as number[],
  loseID: [] as number[],
  leaveID: [] as number[],
  /** Seats that have finished, as a saved game keeps them. */
  LocalSaveWinPlayer: [] as number[],
  /** The seat on turn rolls again. */
  CanContinueDice: false,
  /** 1 while the server plays for this player. */
  TrustState: 0,
  /** The application is in the background, as the roster has heard. */
  isBackGround: false,
  /** Players added, less those removed. */
  searchNum: 0,
  /** Another game at the same table begins. */
  replayfun: false,
  /** Turn cycles of a local game. */
  GameRound: 0,
  /** Kind of the item asked for with the next roll. */
  requstItemID: 0,
  /** The roll chosen with an item. */
  controlPoint: 0,
  /** Kind of the item in use; -1 none. */
  UsedPropsItemID: -1,
  /** An item suggestion is shown. */
  BoolIsShowprompt: false,
  /** The lucky number's dice are due. */
  ShowGoldPointAni: false,
  /** Squares that hold an item in a local power game. */
  specialPoint: [] as number[],
  /** The items on the board, by square index. */
  specialPropsPoint: new SelfMap<number, number>(),
  /** Where a picked item's flight begins. */
  PropsItemPosition: undefined as Point | undefined,
  /** The game panel. */
  gameNode: undefined as GameNode | undefined,
  /** The team tutorial was asked for in the local set-up, or runs. */
  LocalTeamUpGd: false,
  isTeamUpGd: false,
});

export type Match = ReturnType<typeof freshMatch>;
