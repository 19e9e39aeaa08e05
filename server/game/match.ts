import { type Board, type BoardKind, boards, homeOf } from './boards';

/** Power items, by the numbers that game and server share. */
export const Kind = { lucky: 1, double: 2, control: 3, shield: 4 } as const;
export type Kind = (typeof Kind)[keyof typeof Kind];

/** What a seat can carry: a lucky number works at once. */
export const carried = [Kind.double, Kind.control, Kind.shield] as const;
export type Carried = (typeof carried)[number];

export type SeatState =
  | 'empty'
  | 'plays'
  /** All its tokens are home. */
  | 'won'
  /** It could not pay for a capture. */
  | 'broke'
  | 'left';

export interface Seat {
  state: SeatState;
  /** Where it has its base. */
  corner: number;
  /** Seats of one team spare and protect each other; without teams every seat is its own. */
  team: number;
  /** Path indexes of its tokens. */
  tokens: number[];
  /** The seat whose tokens its shield saves until it is on turn again: its own, or its partner's. */
  shields?: number;
  items: Record<Carried, number>;
  /** It has taken the gift for sharing the game. */
  hasGift: boolean;
  captures: number;
  losses: number;
  /** One of its tokens has come out, or gone on. */
  hasMoved: boolean;
}

/** A throw that is to be used. */
export interface Throw {
  face: number;
  /** Twice the face with a doubling item. */
  steps: number;
  item?: Carried;
}

export interface ItemAt {
  /** Ring square. */
  square: number;
  kind: Kind;
}

/** How a match is played; never changes while it runs. */
export interface Variant {
  board: BoardKind;
  /** Seats of the table. */
  seats: number;
  hasItems?: boolean;
  /** Seats 0 and 2 play against 1 and 3. */
  hasTeams?: boolean;
  /** The first with so many captures and arrivals wins. */
  stars?: number;
  /** Captures cost coins. */
  hasBounty?: boolean;
}

export interface Match {
  variant: Variant;
  seats: Seat[];
  items: ItemAt[];
  /** The seat on turn; `NOBODY` when the match is over. */
  turn: number;
  phase: 'roll' | 'undo' | 'move' | 'over';
  /** The throw on the table, in the phases `undo` and `move`. */
  thrown?: Throw;
  /** Faces of the running turn. */
  faces: number[];
  /** Seats in the order in which they won. */
  winners: number[];
  /** Seats that are out, the first one first. */
  losers: number[];
}

export const NOBODY = -1;

/** A whole number from `low` to `high`, both included. */
export type Draw = (low: number, high: number) => number;

export const boardOf = ({ variant }: Match): Board => boards[variant.board];
export const isHome = (match: Match, index: number): boolean => index === homeOf(boardOf(match));
export const isSeatHome = (match: Match, seat: Seat): boolean =>
  seat.tokens.every((index) => isHome(match, index));
/** Whether a seat and one against it have moved: who only sat down and got up has given nobody a match. */
export function isContest({ seats }: Match, number: number): boolean {
  const moved = seats.filter(({ hasMoved }) => hasMoved);
  const isOwn = ({ team }: Seat) => team === seats[number]?.team;
  return moved.some(isOwn) && !moved.every(isOwn);
}

/** Whether a seat's tokens cannot be captured. */
export const isShielded = (match: Match, number: number): boolean =>
  match.seats.some(({ shields }) => shields === number);

export const starsOf = (match: Match, seat: Seat): number =>
  seat.captures + seat.tokens.filter((index) => isHome(match, index)).length;
