import { expect, test } from 'vitest';
import { boardGeometry } from '@/match/state/boardGeometry';
import { type BoardKind, boards, cornerOf, homeOf, ringSquare } from '../../server/game/boards';

test.each(Object.keys(boards) as BoardKind[])('server and game play on the same %s board', (kind) => {
  const board = boards[kind];
  const game = boardGeometry[kind];
  expect(board).toMatchObject({
    corners: game.playerMaxCount,
    ring: game.gridRoundCount,
    spacing: game.playerSpaceGridCount,
    path: game.playerMaxGrid,
  });
  expect([...board.safe].sort((a, b) => a - b)).toEqual(game.specialPoints);
});

test('a token walks the ring from its own start and then turns into its home column', () => {
  const { classic } = boards;
  expect(ringSquare(classic, cornerOf(2, 1), 0)).toBe(26);
  expect(ringSquare(classic, 3, 13)).toBe(0);
  expect(ringSquare(classic, 0, 50)).toBe(50);
  expect([-1, 51, homeOf(classic)].map((index) => ringSquare(classic, 0, index))).toEqual(Array(3));
});
