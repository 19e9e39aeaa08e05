/** One kind of board. Its ring squares count clockwise from 0, the start of corner 0. */
export interface Board {
  /** Corners with a base each. */
  corners: number;
  /** Squares of the ring. */
  ring: number;
  /** Ring squares from one corner's start to the next one's. */
  spacing: number;
  /** Squares on the way of one token; the last one is home. */
  path: number;
  /** Ring squares on which nobody is captured. */
  safe: ReadonlySet<number>;
}

/** Where a token stands that is still in its base. */
export const BASE = -1;

/** Each corner has its start and, on the larger boards, a safe square eight steps on. */
function board(corners: number, spacing: number, column: number, safeSteps: number[]): Board {
  const ring = corners * spacing;
  const starts = Array.from({ length: corners }, (_, corner) => corner * spacing);
  return {
    corners,
    ring,
    spacing,
    // A token turns off one square before its own start.
    path: ring - 1 + column,
    safe: new Set(starts.flatMap((start) => safeSteps.map((step) => start + step))),
  };
}

export const boards = {
  classic: board(4, 13, 6, [0, 8]),
  small: board(4, 7, 3, [0]),
  five: board(5, 13, 6, [0, 8]),
  six: board(6, 13, 6, [0, 8]),
} satisfies Record<string, Board>;

export type BoardKind = keyof typeof boards;

/** Where a seat has its corner: two players sit opposite each other. */
export const cornerOf = (players: number, seat: number): number => (players === 2 ? seat * 2 : seat);

/** The last index of every path. */
export const homeOf = (board: Board): number => board.path - 1;

/** The ring square below an index of a corner's path; none in the base and in the home column. */
export function ringSquare(board: Board, corner: number, index: number): number | undefined {
  if (index < 0 || index >= board.ring - 1) return undefined;
  return (corner * board.spacing + index) % board.ring;
}
