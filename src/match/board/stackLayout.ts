import type { Point } from '@/engine';

/** Most tokens that are shown side by side on a square. */
export const MOST_PLACES = 12;

/** How tokens share a square: the size of their pictures, and where these stand, in order of arrival. */
export interface StackLayout {
  scale: number;
  places: Point[];
}

/** The x of tokens side by side, for an offset from the square's middle. */
const across = {
  one: () => [0],
  two: (offset: number) => [-offset, offset],
  apart: (offset: number) => [-offset - 2, offset + 2],
  three: (offset: number) => [-offset - 4, 0, offset + 4],
  four: (offset: number) => [-offset - 5, -(offset + 5) / 3, (offset + 5) / 3, offset + 5],
};

/** The y of a row. */
const height = {
  upper: (offset: number) => offset - 5,
  middle: () => -5,
  lower: (offset: number) => -offset - 5,
  second: () => -7,
  third: (offset: number) => -offset - 9,
};

type Rows = { [Height in keyof typeof height]?: keyof typeof across };

/** The rows for each number of tokens from two on, the upper one first. */
const layouts: Rows[] = [
  { middle: 'two' },
  { upper: 'two', lower: 'one' },
  { upper: 'two', lower: 'two' },
  { upper: 'apart', middle: 'one', lower: 'apart' },
  { upper: 'three', lower: 'three' },
  { upper: 'three', lower: 'four' },
  { upper: 'four', lower: 'four' },
  { upper: 'three', second: 'three', third: 'three' },
  { upper: 'three', second: 'three', third: 'four' },
  { upper: 'three', second: 'four', third: 'four' },
  { upper: 'four', second: 'four', third: 'four' },
];

/** The layout for 1 to 12 tokens; `offset` is the board's distance of two tokens from the middle. */
export function stackLayout(count: number, offset: number): StackLayout {
  if (count === 1) return { scale: 1, places: [{ x: 0, y: 0 }] };
  const places: Point[] = [];
  for (const [row, tokens] of Object.entries(layouts[count - 2] as Rows)) {
    const y = height[row as keyof typeof height](offset);
    for (const x of across[tokens](offset)) places.push({ x, y });
  }
  return { scale: count === 2 ? 0.6 : count <= 4 ? 0.5 : 0.4, places };
}
