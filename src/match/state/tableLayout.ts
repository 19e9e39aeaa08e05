import type { BoardName } from '@/core/const/gameModes';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type Point, screen } from '@/engine';
import type { Placing } from './boardGeometry';

/** How the board and the seats around it lie in the window. Places are in units of the scene's canvas. */
export interface TableLayout {
  /** How much larger than the design the board is, and the seats with their dice. */
  board: number;
  seat: number;
  /** The middles of the portraits, by seat. */
  places: readonly Point[];
  /** The bars of items, by seat; only the seat that acts shows its own. */
  bars: readonly Placing[];
  barSize: number;
}

/** A place of so many units on the board, and so many units of the seats further out. */
type Place = readonly [x: number, y: number, out?: number];

interface Seats {
  /**
   * In a tall window the seats are above and below the board, each near its house, and each bar outside of its seat, as
   * far as the buttons let it.
   */
  tall: readonly Place[];
  tallBars: readonly Place[];
  tallBarSize: number;
  /** In a wide window both are beside the board. */
  wide: readonly Place[];
  wideBars: readonly number[];
}

const four: Seats = {
  tall: [
    [-278, -472],
    [-278, 436],
    [278, 436],
    [278, -472],
  ],
  tallBars: [
    [-88, -586],
    [-96, 586],
    [0, 586],
    [88, -586],
  ],
  tallBarSize: 1,
  wide: [
    [-360, -228, 190],
    [-360, 198, 190],
    [360, 198, 190],
    [360, -228, 190],
  ],
  wideBars: [-89, 59, 59, -89],
};

/** On the round boards a bar has to fit between the window's side and the name of the seat in the middle. */
const BESIDE_NAME = 0.88;

const seats: Record<BoardName, Seats> = {
  classic: four,
  small: four,
  five: {
    tall: [
      [0, -470],
      [-256, -368],
      [-256, 348],
      [256, 348],
      [256, -368],
    ],
    tallBars: [
      [0, -586],
      [-225, -508],
      [-225, 494],
      [225, 494],
      [225, -508],
    ],
    tallBarSize: BESIDE_NAME,
    wide: [
      [-290, -290, 40],
      [-380, -60, 90],
      [-330, 260, 20],
      [330, 260, 20],
      [380, -60, 90],
    ],
    wideBars: [-290, -175, 140, 140, -175],
  },
  six: {
    tall: [
      [0, -470],
      [-250, -366],
      [-250, 350],
      [0, 450],
      [250, 350],
      [250, -366],
    ],
    tallBars: [
      [0, -586],
      [-225, -510],
      [-225, 500],
      [0, 586],
      [225, 500],
      [225, -510],
    ],
    tallBarSize: BESIDE_NAME,
    wide: [
      [-300, -300, 40],
      [-390, -120, 90],
      [-390, 120, 90],
      [300, 300, 40],
      [390, 120, 90],
      [390, -120, 90],
    ],
    wideBars: [-300, 0, 0, 300, 0, 0],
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

const BAR_WIDTH = 292;

/** The only bar of a tall window stands on the lower bar: two buttons are on its left, and one on its right. */
export const ONLY_BAR_X = 24;

/** The layout of the running match. */
export function tableLayout(): TableLayout {
  const table = seats[DataModelManager.getModel('GameInfoModel').mode.board];
  const board = Math.min(screen.height / BOARD.height, (screen.width - 2 * BESIDE) / BOARD.width);
  return board < LEAST_GROWTH ? tallLayout(table) : wideLayout(table, board);
}

/** Whoever sits across the device reads from there. */
const turn = (y: number) => (y > 0 ? 180 : 0);

function tallLayout({ tall, tallBars, tallBarSize }: Seats): TableLayout {
  const places = tall.map(([x, y]) => ({ x, y }));
  const bars = tallBars.map(([x, y]) => ({ x, y, angle: turn(y) }));
  return { board: 1, seat: 1, places, bars, barSize: tallBarSize };
}

function wideLayout({ wide, wideBars }: Seats, board: number): TableLayout {
  const seat = Math.min(MOST_SEAT, (screen.width - BOARD.width * board) / (2 * BESIDE));
  const places = wide.map(([x, y, out = 0]) => ({ x: x * board + Math.sign(x) * out * seat, y: y * board }));
  const edge = Math.max(...wide.map(([x]) => x)) * board;
  const barSize = Math.min(seat, (screen.width / 2 - edge - 30) / BAR_WIDTH);
  const bars = places.map(({ x, y }, index) => ({
    x: Math.sign(x) * (edge + 16 + (BAR_WIDTH / 2) * barSize),
    y: (wideBars[index] ?? 0) * board,
    angle: turn(y),
  }));
  return { board, seat, places, bars, barSize };
}

/** The middle of a seat's portrait in the space of the game panel, which grows with the board. */
export function seatOnPanel(seat: number): Point | undefined {
  const { board, places } = tableLayout();
  const place = places[seat];
  return place && { x: place.x / board, y: place.y / board };
}
