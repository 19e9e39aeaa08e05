import { type BoardKind, boards, ringSquare } from './boards';
import { boardOf, type Draw, type ItemAt, isShielded, Kind, type Match, type Seat } from './match';

/** Tokens of one seat. */
export interface Hit {
  seat: number;
  tokens: number[];
}

/** The squares that hold an item from the start, how many more do, and the kinds that lie there. */
const layouts: Partial<Record<BoardKind, { fixed: number[]; kinds: Kind[] }>> = {
  classic: { fixed: [8, 21, 34, 47], kinds: [1, 1, 1, 1, 2, 2, 3, 3, 4, 4] },
  small: { fixed: [], kinds: [1, 2, 3, 4] },
};

/** The last two squares of the ring never hold an item. */
const BARE = 2;

export function layItems(kind: BoardKind, draw: Draw): ItemAt[] {
  const layout = layouts[kind];
  if (!layout) return [];
  const squares = [...layout.fixed];
  while (squares.length < layout.kinds.length) squares.push(freeSquare(kind, squares, draw));
  const kinds = [...layout.kinds];
  return squares.map((square) => {
    const [item = Kind.lucky] = kinds.splice(draw(0, kinds.length - 1), 1);
    return { square, kind: item };
  });
}

/** A square for an item: neither a start nor one of those taken. The ring always has one. */
function freeSquare(kind: BoardKind, taken: readonly number[], draw: Draw): number {
  const { ring, spacing } = boards[kind];
  const free = Array.from({ length: ring - BARE }, (_, square) => square).filter(
    (square) => square % spacing !== 0 && !taken.includes(square),
  );
  return free[draw(0, free.length - 1)] ?? 0;
}

/** Takes the item from a square and lays one of its kind on another, where no token stands. */
export function moveItem(match: Match, item: ItemAt, draw: Draw): ItemAt {
  const taken = match.items.map(({ square }) => square);
  for (const seat of match.seats) {
    for (const index of seat.tokens) taken.push(ringSquare(boardOf(match), seat.corner, index) ?? -1);
  }
  const next = { square: freeSquare(match.variant.board, taken, draw), kind: item.kind };
  match.items = [...match.items.filter((other) => other !== item), next];
  return next;
}

/** Whom a token captures that has come to a path index, and whom only a shield saves. */
export function hitsAt(match: Match, mover: Seat, index: number): { captured: Hit[]; shielded: Hit[] } {
  const board = boardOf(match);
  const square = ringSquare(board, mover.corner, index);
  const found = { captured: [] as Hit[], shielded: [] as Hit[] };
  if (square === undefined || board.safe.has(square)) return found;
  const sides = new Map<number, Hit[]>();
  match.seats.forEach((seat, number) => {
    if (seat.team === mover.team) return;
    seat.tokens.forEach((at, token) => {
      if (ringSquare(board, seat.corner, at) !== square) return;
      sides.set(seat.team, [...(sides.get(seat.team) ?? []), { seat: number, tokens: [token] }]);
    });
  });
  // Two of one side protect each other.
  for (const [hit, ...others] of sides.values()) {
    if (!hit || others.length > 0) continue;
    found[isShielded(match, hit.seat) ? 'shielded' : 'captured'].push(hit);
  }
  return found;
}
