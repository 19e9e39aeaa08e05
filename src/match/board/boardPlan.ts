import type { BoardName } from '@/core/const/gameModes';
import type { Point } from '@/engine';
import { boardGeometry } from '../state/boardGeometry';

// A board is a regular polygon with an arm on every side, three lanes wide. The ring of squares runs round all
// arms; each middle lane is a seat's home column and ends in the centre. Between two arms lies a seat's house.
// Places are in units on the game panel. Angles are in degrees, clockwise; an arm with turn 0 points down.

/** What the places of a board follow from, besides its numbers. */
interface Shape {
  /** From square to square. */
  pitch: number;
  /** Turn of seat 0's arm. */
  firstArm: number;
  /** The ring's centre. */
  centre: Point;
  /** From there to the middle of a house. */
  house: number;
}

/** The board's pictures are drawn from the same numbers: change neither alone. */
const shapes: Record<BoardName, Shape> = {
  classic: { pitch: 47, firstArm: 0, centre: { x: 0, y: -15 }, house: 299.1 },
  small: { pitch: 78, firstArm: 0, centre: { x: 0, y: -15 }, house: 330.9 },
  five: { pitch: 41.4, firstArm: -36, centre: { x: 2, y: -14.5 }, house: 240 },
  six: { pitch: 41.4, firstArm: -30, centre: { x: 1.5, y: -10 }, house: 277 },
};

/** A square of the board. */
export interface Square extends Point {
  /** From 1. */
  id: number;
  /** The id and the square's place on each path that crosses it, as the board reads them. */
  name: string;
}

/** A square with the step at which each seat's path crosses it: from 1, or 0 for never. */
interface Step extends Point {
  steps: number[];
}

const upTo = (count: number) => [...Array(count).keys()];

/** The place `out` units from the ring's centre in a direction, and `aside` units clockwise of it. */
function place({ centre }: Shape, turn: number, out: number, aside = 0): Point {
  const angle = (turn * Math.PI) / 180;
  const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
  return { x: centre.x - out * sin - aside * cos, y: centre.y - out * cos + aside * sin };
}

/** The place so far from the ring's centre, in the direction of a seat's house. */
export function towardsHouse(board: BoardName, seat: number, out: number): Point {
  const shape = shapes[board];
  return place(shape, shape.firstArm + (seat + 0.5) * boardGeometry[board].checkerboardRotation, out);
}

/** All squares of a board, in the order of their ids. */
export function squares(board: BoardName): Square[] {
  const { playerMaxCount: seats, gridRoundCount: ringLength, gridRoundLastNum } = boardGeometry[board];
  const shape = shapes[board];
  const lap = ringLength / seats;
  const arm = (lap - 1) / 2;
  const innerEdge = (1.5 * shape.pitch) / Math.tan(Math.PI / seats);
  const cell = (seat: number, row: number, lane: number): Point =>
    place(
      shape,
      shape.firstArm + (seat * 360) / seats,
      innerEdge + (row - 0.5) * shape.pitch,
      lane * shape.pitch,
    );

  // The ring as tokens walk it: out along an arm, across its end and in again, then on to the next arm.
  const places = upTo(seats).flatMap((seat) => [
    ...upTo(arm).map((i) => cell(seat, i + 1, -1)),
    cell(seat, arm, 0),
    ...upTo(arm).map((i) => cell(seat, arm - i, 1)),
  ]);
  places.push(...places.splice(0, arm + 2)); // seat 0's start comes first
  const all: Step[] = places.map((point, i) => ({
    ...point,
    steps: upTo(seats).map((seat) => (i - seat * lap + ringLength + 1) % ringLength),
  }));
  const last = all.splice(-1);
  for (const seat of upTo(seats)) {
    for (const i of upTo(arm)) {
      const steps = upTo(seats).map((other) => (other === seat ? ringLength + i : 0));
      all.push({ ...cell(seat, arm - 1 - i, 0), steps });
    }
  }
  all.splice(gridRoundLastNum - 1, 0, ...last);
  return all.map(({ x, y, steps }, i) => ({ id: i + 1, name: squareName(i + 1, steps), x, y }));
}

/** A square that seat 0 does not cross needs its id in front. */
function squareName(id: number, steps: number[]): string {
  const parts = steps.flatMap((step, seat) => (step ? [`${seat + 1}.${step}`] : []));
  if (!steps[0]) parts.unshift(`${steps.findIndex((step) => step > 0) + 1}.${id}`);
  return parts.join('-');
}

/** Where each seat's tokens belong: the origin of their group, and the middle of its house seen from there. */
export function houses(board: BoardName): { group: Point; middle: Point }[] {
  return boardGeometry[board].beginPos.map((hollows, seat) => {
    const house = towardsHouse(board, seat, shapes[board].house);
    const middle = {
      x: hollows.reduce((sum, { x }) => sum + x, 0) / hollows.length,
      y: hollows.reduce((sum, { y }) => sum + y, 0) / hollows.length,
    };
    return { group: { x: house.x - middle.x, y: house.y - middle.y }, middle };
  });
}
