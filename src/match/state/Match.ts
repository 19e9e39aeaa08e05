import { SelfMap } from '@/core/util/SelfMap';
import type { GameNode, Point } from '@/engine';
import type { PlayerInfoItem } from './PlayerInfoItem';
import { noSettleResult } from './settleResult';
import type { Stage } from './way';

/** An item on a square of the board. */
export interface BoardItem {
  ItemPos: number;
  ItemID: number;
  ItemType?: number;
}

/** How a match stands. Everybody reads it in `GameInfoModel`. Lists by seat go by local seat. */
export class Course {
  // Room, table and seat of an online match
  SvrId = 0;
  roomId = 0;
  tableId = -1;
  /** This player's server seat. */
  mySeatId = 0;

  // The way there: `way.ts` changes it
  readonly stage: Stage = 'none';
  /** Another match is wanted in the scene of the last one. */
  readonly isAgain: boolean = false;
  /** That has ended for everybody at its table, which the player may have for the next one. */
  readonly isTableFree: boolean = false;
  /** How the player comes into a room of friends: a value of `PendingEntry`. */
  joinOrCreat = 0;
  /** The match was running when the player came, or was saved. */
  reconnectState = false;

  // Turn and end: `turn.ts` changes what is read-only
  /** Seat on turn, and the one before it; -1 none. */
  readonly CurSeat: number = 0;
  readonly PreSeat: number = -1;
  /** Server seat on turn, of a restored match. */
  OnTurn = 0;
  /** Steps of the current roll, by seat. */
  readonly DiceCount: readonly number[] = [];
  /** Rolls that the server has drawn ahead; the next one is the last. */
  preDiceCounts: number[] = [];
  /** The next roll, when it is forced; else 0. */
  GMDiceCount = 0;
  /** Seconds to roll, to move, and left of the running one of a restored match. */
  CastSecond = 0;
  MoveSecond = 0;
  LeftSecond = 0;
  /** Seconds of auto-play after which the player is asked whether he is there; the server's number, as it came and as it is used. */
  MaxDullSecond = 0;
  MixClearPlayerTime = 0;
  /** The game server's status. */
  gameStatus = 0;
  /** When the match started, in ms; 0 before. */
  gameStartTime = 0;
  /** 1 a new match, 2 a loaded one. */
  playState = 1;
  /** Places still to be won in a local game. */
  WinNum = 0;
  readonly isFinishGame: boolean = false;
  /** The result was shown. */
  ShowGameOver = false;
  /** The server's word on the end. */
  settled = noSettleResult();
  /** This player has finished and watches. */
  isWatchingWin = false;
  /** A token of the seat on turn has just come home. */
  playerChessArrived = false;
  /** 0 from the return to the foreground until the match is restored. */
  CutBackstage = 1;
  /** Times that the network went away in this match. */
  networkOffCount = 0;
  /** The link to the game server is broken. */
  isServerBreak = false;

  // Items, stakes and undone rolls
  /** The item bar is ready. */
  initPanelFinished = false;
  ItemPosInfo: BoardItem[] = [];
  /** Items in force for the whole table. */
  ActiveGlobalItemNum = 0;
  ActiveGlobalItem: unknown[] = [];
  /** What the die shows of a roll that an item doubles; else 0. */
  readonly LastPrposDiceCount: number = 0;
  /** The roll that a lucky number gives; 0 none, -1 after an item was asked for. */
  readonly PropsLuckyPoint: number = 0;
  /** Coins that a capture costs and brings, and adds to the two pools, which have so much. */
  kickCostBean = 0;
  kickRewardBean = 0;
  firstPoolBean = 0;
  secondPoolBean = 0;
  firstPoolAllBean = 0;
  secondPoolAllBean = 0;
  /** Rolling again for an item or gems: how often, with which item, at which prices. */
  MaxReCastCount = 0;
  ReCastItemID = 0;
  ReCastItemPrice: number[] = [];
  ReCastDiamondPrice: number[] = [];
  /** Rolls that may still be undone, and the gems that the next one costs. */
  remainRecallNum = 0;
  nextRecallPrice = 0;
  /** Seconds in which a roll can be undone, and those left in a restored match. */
  waitRecallCD = 2;
  LeftRecallSecond = 0;
  /** The roll that can be undone now; else 0. */
  UndoDiceNum = 0;
  isRequestingUndo = false;
}

/** Who plays a match, and what the seats have done. Everybody reads it in `PlayerInfoModel`. */
export class Seating {
  /** By local seat; one that nobody occupies has no entry. */
  playerInfoItemList: (PlayerInfoItem | undefined)[] = [];
  /** Seats in the order of places, those that lost, and those whose player left. */
  winID: number[] = [];
  loseID: number[] = [];
  leaveID: number[] = [];
  /** Seats that have finished, as a saved game keeps them. */
  LocalSaveWinPlayer: number[] = [];
  /** The seat on turn rolls again. */
  CanContinueDice = false;
  /** 1 while the server plays for this player. */
  TrustState = 0;
  /** The application is in the background, as the roster has heard. */
  isBackGround = false;
  /** Turn cycles of a local game. */
  GameRound = 0;
  /** Result of the last move that the server answered; -1 none. */
  MoveResult = -1;

  // Items
  /** Kind of the item asked for with the next roll. */
  requstItemID = 0;
  /** The roll chosen with an item. */
  controlPoint = 0;
  /** Seat whose item bar opened the choice of a roll. */
  ControlPanelPos = 0;
  /** Kind of the item in use; -1 none. */
  UsedPropsItemID = -1;
  /** The effect of a used item was shown in this turn. */
  Shown = false;
  /** Of the item events of a move, the one being shown; -1 none. */
  PropsEventNum = -1;
  /** An item suggestion is shown, recommends to choose this roll, or none by -1, and to move with a chosen one. */
  BoolIsShowprompt = false;
  AIDiceControl = -1;
  canRunChess = false;
  /** The lucky number's dice are due. */
  ShowGoldPointAni = false;
  /** Squares that hold an item in a local power game. */
  specialPoint: number[] = [];
  /** The items on the board, by square index. */
  specialPropsPoint = new SelfMap<number, number>();
  /** Where a picked item's flight begins. */
  PropsItemPosition: Point | undefined;

  /** The game panel. */
  gameNode: GameNode | undefined;
  /** The team tutorial was asked for in the local set-up, or runs. */
  LocalTeamUpGd = false;
  isTeamUpGd = false;
}

/** All that belongs to one match. It is never set back: each match has its own. */
export class Match {
  constructor(
    readonly course = new Course(),
    readonly seating = new Seating(),
  ) {}
}
