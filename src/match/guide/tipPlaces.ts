import type { BoardName } from '@/core/const/gameModes';

// Where the bubbles of the beginner's tips stand beside the square that they point at. Squares go by ring index.

/** A bubble beside its square: how far the body is shifted to the right, and whether it stands above (1). */
export interface BubblePlace {
  shift: number;
  direction: 0 | 1;
}

type Shifts = { readonly [ringIndex: number]: number };

/** Shifts that keep a bubble on the board. */
const boardShifts: Record<BoardName, Shifts> = {
  classic: { 9: 30, 10: 65, 11: 65, 12: 65, 13: 30, 35: -30, 36: -65, 37: -65, 38: -65, 39: -30 },
  small: { 3: 30, 4: 65, 5: 65, 6: 65, 7: 30, 17: -30, 18: -65, 19: -65, 20: -65, 21: -30 },
  five: { 22: 30, 23: 70, 24: 70, 25: 70, 26: 30, 48: -30, 49: -70, 50: -70, 51: -70, 52: -30 },
  six: { 22: 60, 23: 80, 24: 80, 25: 80, 26: 60, 61: -60, 62: -84, 63: -84, 64: -84, 65: -60 },
};

/** The same for the longer text about safe squares. */
const safeShifts: Record<BoardName, Shifts> = {
  classic: { 8: 55, 13: 55, 34: -55, 39: -55 },
  small: { 7: 55, 21: -55 },
  five: { 21: 55, 26: 55, 47: -55, 52: -55 },
  six: { 21: 60, 26: 60, 60: -60, 65: -60 },
};

/** Seats whose players sit across the device and read upside down. */
const farSeats: Record<BoardName, readonly number[]> = {
  classic: [1, 2],
  small: [1, 2],
  five: [2, 3],
  six: [2, 3, 4],
};

/** Degrees by which a text is turned for the player of a seat. */
export const textRotation = (board: BoardName, seat: number) => (farSeats[board].includes(seat) ? 180 : 0);

/** The bubble that tells that a square is safe. */
export function safeBubble(board: BoardName, index: number): BubblePlace {
  const shift = safeShifts[board][index] ?? 0;
  // The square at the top of the board for four has no room above.
  return { shift, direction: board === 'classic' && index === 26 ? 0 : 1 };
}

/** On the board for four the captor may stand where the bubble would be: shifts by ring index and roll. */
const beside: Shifts = { 1: 60, 2: 30 };
const besideCaptor: { readonly [ringIndex: number]: Shifts } = {
  13: beside,
  14: beside,
  15: beside,
  16: beside,
  17: beside,
  24: { 1: 60 },
  25: beside,
};
const besideHouse: Shifts = { 1: -30, 50: -30, 51: -30 };

/** The bubble that asks for a capture, by the target and the roll that leads there. */
export function captureBubble(board: BoardName, index: number, roll: number): BubblePlace {
  const shift = boardShifts[board][index] ?? 0;
  if (board !== 'classic') return { shift, direction: 1 };
  const isBelow = index === 0 || (index >= 7 && index <= 10) || (index >= 26 && index <= 49);
  if (isBelow || (index === 6 && roll === 1)) return { shift, direction: 0 };
  return { shift: besideCaptor[index]?.[roll] ?? besideHouse[index] ?? shift, direction: 1 };
}

/** Width of the frame around a safe square. */
export const safeMarkSize: Record<BoardName, number> = { classic: 58, small: 92, five: 52, six: 52 };
