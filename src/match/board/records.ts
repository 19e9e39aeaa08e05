// What a move brings about, in the shape of the game server's records, so that one handler serves its moves and
// those that are decided here.

/** A member of a record. */
export interface Member<T> {
  tvalue: T;
}

export const member = <T>(tvalue: T): Member<T> => ({ tvalue });

/** The captured tokens of one seat, or of one team. */
export interface KickPlayer {
  /** Server seat. */
  SeatID: Member<number>;
  PlaneNum: Member<number>;
  /** Numbers of the tokens within their seat. */
  PlaneID: Member<ArrayLike<number>>;
}

export interface KickEvent {
  PlayerNum: Member<number>;
  KickPlayer: Member<KickPlayer[]>;
}

/** An item, with the roll that a lucky number gives. */
export interface RoundItem {
  /** The kind. */
  ID: Member<number>;
  Num: Member<number>;
  RoundItemData: { LuckyNumData: { LuckyNum: Member<number>; SeatID: Member<number> } };
}

/** Items that a token has found. */
export interface PickEvent {
  SeatID: Member<number>;
  ItemNum: Member<number>;
  Item: Member<RoundItem[]>;
}
