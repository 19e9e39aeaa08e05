/** Where a token stands that is still in its base; on its way it has the number of its steps. */
export const BASE = -1;

const SIX = 6;

/** Squares around each board, on the way of one token, and from one start to the next; and those where nobody is captured. */
const boards = {
  classic: { ring: 52, way: 57, spacing: 13, safe: [0, 8, 13, 21, 26, 34, 39, 47] },
  small: { ring: 28, way: 30, spacing: 7, safe: [0, 7, 14, 21] },
  five: { ring: 65, way: 70, spacing: 13, safe: [0, 8, 13, 21, 26, 34, 39, 47, 52, 60] },
  six: { ring: 78, way: 83, spacing: 13, safe: [0, 8, 13, 21, 26, 34, 39, 47, 52, 60, 65, 73] },
};

/** What a die has shown, and how far it leads: twice as far with an item. */
export interface Roll {
  face: number;
  steps: number;
}

type Places<Token> = ReadonlyMap<Token, number>;

/** What tokens may do, for whoever judges a match: neither the game nor its servers play by this. */
export class Rules<Token> {
  private readonly board: (typeof boards)[keyof typeof boards];
  /** The last step of each way. */
  readonly home: number;

  constructor(
    kind: keyof typeof boards,
    private readonly hasTeams: boolean,
    private readonly seatOf: (token: Token) => number,
    /** Where a seat has its base. */
    private readonly cornerOf = (seat: number) => seat,
  ) {
    this.board = boards[kind];
    this.home = this.board.way - 1;
  }

  /** The square around the board on which a token stands after so many steps. */
  squareOf(token: Token, place: number): number | undefined {
    const { ring, spacing } = this.board;
    // It turns off one square before its own start.
    if (place === BASE || place > ring - 2) return undefined;
    return (this.cornerOf(this.seatOf(token)) * spacing + place) % ring;
  }

  isSeatHome(seat: number, places: Places<Token>): boolean {
    return [...places].every(([token, place]) => this.seatOf(token) !== seat || place === this.home);
  }

  /** Whose tokens a seat moves: its partner's when its own are home. */
  playedBy(seat: number, places: Places<Token>): number {
    return this.hasTeams && this.isSeatHome(seat, places) ? (seat + 2) % 4 : seat;
  }

  /** Where a roll leads; absent when it leads nowhere. */
  targetOf(place: number, { face, steps }: Roll): number | undefined {
    if (place === BASE) return face === SIX && steps === SIX ? 0 : undefined;
    return place + steps <= this.home ? place + steps : undefined;
  }

  /** The tokens that a seat can move with its roll. */
  movable(seat: number, places: Places<Token>, roll: Roll): Token[] {
    const played = this.playedBy(seat, places);
    return [...places]
      .filter(([token, place]) => this.seatOf(token) === played && this.targetOf(place, roll) !== undefined)
      .map(([token]) => token);
  }

  /** Lone opponents on the square where a token lands; a take-off captures nothing. */
  victimsOf(moved: Token, to: number, places: Places<Token>): Token[] {
    const square = this.squareOf(moved, to);
    if (square === undefined || this.board.safe.includes(square)) return [];
    const sides = new Map<number, Token[]>();
    for (const [token, place] of places) {
      const side = this.sideOf(token);
      if (side === this.sideOf(moved) || this.squareOf(token, place) !== square) continue;
      sides.set(side, [...(sides.get(side) ?? []), token]);
    }
    return [...sides.values()].flatMap((group) => (group.length === 1 ? group : []));
  }

  private sideOf(token: Token): number {
    const seat = this.seatOf(token);
    return this.hasTeams ? seat % 2 : seat;
  }
}
