import { DataModelManager } from '@/core/model/DataModelManager';
import { type Point, screen } from '@/engine';
import type { BoardName } from './boardGeometry';
import { boardOf } from './gameModes';

/** How the board and the seats around it lie in the window. Places are in units of the scene's canvas. */
export interface TableLayout {
  /** How much larger than the design the board is, and the seats with their dice. */
  board: number;
  seat: number;
  /** The middles of the portraits, by seat. */
  places: readonly Point[];
}

/** A place of so many units on the board, and so many units of the seats further out. */
type Place = readonly [x: number, y: number, out?: number];

const fourTall: Place[] = [
  [-278, -472],
  [-278, 436],
  [278, 436],
  [278, -472],
];
const fourWide: Place[] = [
  [-360, -228, 190],
  [-360, 198, 190],
  [360, 198, 190],
  [360, -228, 190],
];

/** In a tall window the seats are above and below the board, in a wide one beside it, each near its house. */
const seatPlaces: Record<BoardName, { tall: Place[]; wide: Place[] }> = {
  classic: { tall: fourTall, wide: fourWide },
  small: { tall: fourTall, wide: fourWide },
  five: {
    tall: [
      [0, -470],
      [-238, -386],
      [-244, 354],
      [244, 354],
      [238, -386],
    ],
    wide: [
      [-290, -290, 40],
      [-380, -60, 90],
      [-330, 260, 20],
      [330, 260, 20],
      [380, -60, 90],
    ],
  },
  six: {
    tall: [
      [0, -480],
      [-232, -412],
      [-232, 392],
      [0, 458],
      [232, 392],
      [232, -412],
    ],
    wide: [
      [-300, -300, 40],
      [-390, -120, 90],
      [-390, 120, 90],
      [300, 300, 40],
      [390, 120, 90],
      [390, -120, 90],
    ],
  },
};

/** From the middle of a portrait to that of its dice box. */
export const BOX = 126;

/** Room that the seats need on both sides of a board, from its edge to the window's. */
const BESIDE = 270;
const BOARD = { width: 720, height: 836 };
/** A board that could only grow by less stays below its seats. */
const LEAST_GROWTH = 1.15;
const MOST_SEAT = 1.5;

/** The layout of the running match. */
export function tableLayout(): TableLayout {
  const { tall, wide } = seatPlaces[boardOf(DataModelManager.getModel('GameInfoModel').gameType)];
  const board = Math.min(screen.height / BOARD.height, (screen.width - 2 * BESIDE) / BOARD.width);
  if (board < LEAST_GROWTH) return { board: 1, seat: 1, places: tall.map(([x, y]) => ({ x, y })) };
  const seat = Math.min(MOST_SEAT, (screen.width - BOARD.width * board) / (2 * BESIDE));
  const places = wide.map(([x, y, out = 0]) => ({ x: x * board + Math.sign(x) * out * seat, y: y * board }));
  return { board, seat, places };
}
