import type { Point } from '@/engine';

/** Where the items of a board's players are shown. Lists go by seat; places are in the game panel's space. */
export interface ItemPlaces {
  /** Where shields fly from. */
  shields: readonly Point[];
  /** How far a flight swings out to the side. */
  swing: number;
  /** Degrees by which the items on the board are turned, each from its square on. */
  turns: readonly (readonly [square: number, degrees: number])[];
}

const points = (...pairs: (readonly [x: number, y: number])[]): Point[] => pairs.map(([x, y]) => ({ x, y }));

/** Four seats. */
export const classicPlaces: ItemPlaces = {
  shields: points([-260, -315], [-260, 290], [260, 290], [260, -315]),
  swing: 100,
  turns: [[0, 0]],
};

export const fivePlaces: ItemPlaces = {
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
