import type { Point } from '@/engine';

interface Places {
  /** The board's picture, and the middle and width that it has. */
  board: string;
  y: number;
  size: number;
  /** Where the players' cards lie, by place. */
  cards: Point[];
}

const LEFT = -152;
const RIGHT = 152;

/** How the seats lie around the board, by its number of places. */
export const seatPlaces: { readonly [places: number]: Places } = {
  4: {
    board: 'boards/classic',
    y: 0,
    size: 360,
    cards: [
      { x: LEFT, y: -238 },
      { x: LEFT, y: 238 },
      { x: RIGHT, y: 238 },
      { x: RIGHT, y: -238 },
    ],
  },
  5: {
    board: 'boards/five',
    y: 48,
    size: 304,
    cards: [
      { x: 0, y: -258 },
      { x: LEFT, y: -162 },
      { x: LEFT, y: 258 },
      { x: RIGHT, y: 258 },
      { x: RIGHT, y: -162 },
    ],
  },
  6: {
    board: 'boards/six',
    y: 0,
    size: 224,
    cards: [
      { x: 0, y: -258 },
      { x: LEFT, y: -162 },
      { x: LEFT, y: 162 },
      { x: 0, y: 258 },
      { x: RIGHT, y: 162 },
      { x: RIGHT, y: -162 },
    ],
  },
};
