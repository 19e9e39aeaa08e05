import type { Point } from '@/engine';
import type { Placing } from '../../state/boardGeometry';

/** Where the items of a board's players are shown. Lists go by seat; places are in the game panel's space. */
export interface ItemPlaces {
  /** Each seat's bar where several people play on one device. */
  bars: readonly Placing[];
  /** Where a picked item flies to. */
  pickUp: readonly Point[];
  /** Where shields fly from. */
  shields: readonly Point[];
  /** How far a flight swings out to the side. */
  swing: number;
  /** Degrees by which the items on the board are turned, each from its square on. */
  turns: readonly (readonly [square: number, degrees: number])[];
}

const points = (...pairs: (readonly [x: number, y: number])[]): Point[] => pairs.map(([x, y]) => ({ x, y }));
const placed = (...places: (readonly [x: number, y: number, angle: number])[]): Placing[] =>
  places.map(([x, y, angle]) => ({ x, y, angle }));

/** Four seats: the bars lie in the outer corners, and face the players across the table. */
export const classicPlaces: ItemPlaces = {
  bars: placed([-88, -584, 0], [-96, 584, 180], [0, 584, 180], [88, -584, 0]),
  pickUp: points([-300, -420], [-300, 420], [300, 420], [300, -420]),
  shields: points([-260, -315], [-260, 290], [260, 290], [260, -315]),
  swing: 100,
  turns: [[0, 0]],
};

export const fivePlaces: ItemPlaces = {
  bars: placed([0, -396, 0], [-298, -302, 90], [-215, 300, 144], [230, 290, 216], [298, -300, 270]),
  pickUp: points([0, -310], [-282, -100], [-171, 229], [185, 222], [280, -110]),
  shields: points([0, -278], [-248, -100], [-154, 201], [165, 196], [245, -98]),
  swing: 0,
  turns: [
    [0, -36],
    [5, 36],
    [18, 108],
    [31, 180],
    [44, 254],
    [57, -36],
  ],
};

export const sixPlaces: ItemPlaces = {
  bars: placed(
    [0, -442, 0],
    [-305, -379, 90],
    [-305, 387, 90],
    [0, 442, 180],
    [305, 387, 270],
    [305, -379, 270],
  ),
  pickUp: points([3, -329], [-286, -169], [-280, 157], [5, 317], [288, 148], [286, -175]),
  shields: points([0, -302], [-261, -161], [-255, 143], [0, 294], [263, 139], [263, -160]),
  swing: 0,
  turns: [
    [0, 330],
    [5, 30],
    [18, 90],
    [31, 150],
    [44, 210],
    [57, 270],
    [70, 330],
  ],
};

/** Degrees by which an item on a square is turned. */
export function turnOn({ turns }: ItemPlaces, square: number): number {
  return turns.findLast(([from]) => from <= square)?.[1] ?? 0;
}
