import { expect, test } from 'vitest';
import { houses, squares } from '@/match/board/boardPlan';
import { boardGeometry } from '@/match/state/boardGeometry';
// @ts-expect-error the kit that draws the pictures is plain JavaScript
import * as art from '../../art/boards/layout.mjs';

const boards = [
  {
    board: 'classic',
    squares: 76,
    at: {
      '1.1-2.40-3.27-4.14': [-47, -297],
      '1.14-2.1-3.40-4.27': [-282, 32],
      '1.13-3.39-4.26': [-329, 32],
      '2.76-2.39-3.26-4.13': [-47, -344],
      '1.52': [0, -297],
      '1.57': [0, -62],
      '2.58-2.52': [-282, -15],
    },
  },
  {
    board: 'small',
    squares: 40,
    at: {
      '1.1-2.22-3.15-4.8': [-78, -249],
      '2.40-2.21-3.14-4.7': [-78, -327],
      '1.28': [0, -249],
      '1.30': [0, -93],
      '2.31-2.28': [-234, -15],
    },
  },
  {
    board: 'five',
    squares: 95,
    at: {
      '1.1-2.53-3.40-4.27-5.14': [128, -259],
      '1.14-2.1-3.53-4.40-5.27': [-191, -210],
      '2.71-2.52-3.39-4.26-5.13': [153, -292],
      '1.65': [162, -234],
      '1.70': [40, -67],
    },
  },
  {
    board: 'six',
    squares: 114,
    at: {
      '1.1-2.66-3.53-4.40-5.27-6.14': [113, -285],
      '2.84-2.65-3.52-4.39-5.26-6.13': [133, -321],
      '1.78': [148, -264],
      '1.83': [45, -85],
    },
  },
] as const;

test.each(boards)(
  'the squares of the $board board lie where they are drawn',
  ({ board, squares: count, at }) => {
    const all = squares(board);
    expect(all).toHaveLength(count);
    for (const [name, [x, y]] of Object.entries(at)) {
      const square = all.find((one) => one.name === name);
      expect(square && Math.hypot(square.x - x, square.y - y), name).toBeLessThan(1);
    }

    const drawn = art.squares(art.BOARDS[board]);
    for (const [i, { id, name, x, y }] of all.entries()) {
      expect(drawn[i]).toMatchObject({ id, name, x: expect.closeTo(x), y: expect.closeTo(y) });
    }
    const drawnHouses = art.houses(art.BOARDS[board]);
    for (const [seat, { group }] of houses(board).entries()) {
      const hollows = boardGeometry[board].beginPos[seat]!.map(({ x, y }) => ({
        x: expect.closeTo(group.x + x),
        y: expect.closeTo(group.y + y),
      }));
      expect(drawnHouses[seat].hollows).toEqual(hollows);
    }
  },
);

test.each(boards)('the arrows of the beginner point to safe squares of the $board board', ({ board }) => {
  const { specialPoints, safeGridPosArr } = boardGeometry[board];
  const all = squares(board);
  for (const [i, arrow] of safeGridPosArr.entries()) {
    const square = all[specialPoints[i]!]!;
    expect(Math.hypot(square.x - arrow.x, square.y - arrow.y)).toBeLessThan(4);
  }
});
