// What a move brings about, in the shape of the game server's records, so that one handler serves its moves and
// those that are decided here.

/** A member of a record. */
export interface Member<T> {
  tvalue: T;
}

export const member = <T>(tvalue: T): Member<T> => ({ tvalue });

/** Tokens of one seat, or of one team. */
export interface SeatTokens {
  /** Server seat. */
  SeatID: Member<number>;
  PlaneNum: Member<number>;
  /** Numbers of the tokens within their seat. */
  PlaneID: Member<ArrayLike<number>>;
}

/** Captured tokens. */
export interface KickEvent {
  PlayerNum: Member<number>;
  KickPlayer: Member<readonly SeatTokens[]>;
}

/** Tokens that a shield has saved. */
export interface AvoidKickEvent {
  PlayerNum: Member<number>;
  AvoidKickPlayer: Member<readonly SeatTokens[]>;
}

/** An item, with the roll that a lucky number gives. */
export interface RoundItem {
  /** The kind. */
  ID: Member<number>;
  Num: Member<number>;
  RoundItemData: { LuckyNumData: { LuckyNum: Member<number>; SeatID: Member<number> } };
}

/** An item in use; it carries the value of its kind. */
export interface UsedItem {
  /** The kind. */
  ID: Member<number>;
  RoundItemData: {
    LuckyNumData?: { LuckyNum: Member<number> };
    DoubleCastData?: { Point: Member<number> };
    ControlCastData?: { Point: Member<number> };
  };
}

/** Items that a token has found. */
export interface PickEvent {
  /** Server seat. */
  SeatID: Member<number>;
  ItemNum: Member<number>;
  Item: Member<readonly RoundItem[]>;
}

/** A token that has come home. */
export interface FinishEvent {
  PlaneID: Member<number>;
}

/** New items on the board. */
export interface GenItemEvent {
  ItemPosInfoNum: Member<number>;
  ItemPosInfo: Member<readonly { ItemID: Member<number>; ItemPos: Member<number> }[]>;
}

/** Coins that change hands with captures; the seats are server seats. */
export interface KickBeanEvent {
  Num: Member<number>;
  KickBean: Member<
    readonly {
      KickPlayer: Member<number>;
      KickedPlayer: Member<number>;
      /** 0 paid, 1 the captured player had too few and is out. */
      CostResult: Member<number>;
      /** What the captured player has left. */
      AfterBean: Member<number>;
    }[]
  >;
}

/** The kinds of what a move can bring about. */
export const GameEventType = {
  kick: 10,
  pick: 11,
  pointMismatch: 12,
  finish: 13,
  roundItem: 14,
  genItem: 15,
  avoidKick: 16,
  kickBean: 17,
} as const;

/** One thing that a move brings about: `Event` holds the record of its kind. */
export interface GameEvent {
  Type: Member<number>;
  Event: {
    KickEvent: KickEvent;
    PickEvent: PickEvent;
    FinishEvent: FinishEvent;
    RoundItemEvent: UsedItem;
    GenItemEvent: GenItemEvent;
    AvoidKickEvent: AvoidKickEvent;
    KickBeanEvent: KickBeanEvent;
  };
}

/** The game server's status of a match. Before it begins the players sit; its last move is followed by the result. */
export const GameStatus = { sit: 1, cast: 2, move: 3, settle: 4 };

/** Whether somebody is on turn. */
export const hasTurn = (status: number) => status === GameStatus.cast || status === GameStatus.move;

/** A seat as a restored match begins: from the game server, or from a saved game. Lists go by token. */
export interface SeatSnapshot {
  /** Online a value of `PlayerReconnecStatus`, saved a value of `PlayerStates`. */
  PlayerStatus: number;
  /** Absent in saved games. */
  localSeatID?: number;
  /** Tokens described. */
  PlaneNum: number;
  PlaneStatus: ArrayLike<number>;
  PlanePosIndex: ArrayLike<number>;
  /** The rolls of the current turn, oldest first, and how many of them count; saved games keep an empty list. */
  CastPoint?: ArrayLike<number>;
  CastPointNum?: number | ArrayLike<number>;
  /** Place of a seat that has lost, from 0. */
  Rank?: number;
}
