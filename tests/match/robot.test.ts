import { beforeAll, expect, test } from 'vitest';
import { GameTypes } from '@/core/const/PublicEnum';
import { resources } from '@/engine';
import { chooseToken } from '@/match/robot/chooseToken';
import { giveTurn, noteRoll } from '@/match/state/turn';
import '../harness';
import { openTable, put } from './table';

beforeAll(() =>
  Promise.all(
    ['match/img_pawn_green', 'dice/dice_roll_1', 'common/glow'].map((frame) => resources.preloadFrame(frame)),
  ),
);

/** Seat 0 on a square that seat 2 counts so: half the ring lies between their starts. */
const ofSeat0 = (index: number): [seat: number, index: number] => [0, (index + 26) % 52];

test.each([
  {
    why: 'captures, though another token is farther',
    mine: [3, 20],
    others: [ofSeat0(6)],
    steps: 3,
    moves: 0,
  },
  { why: 'heads for a pair too', mine: [3, 20], others: [ofSeat0(6), ofSeat0(6)], steps: 3, moves: 0 },
  { why: 'seeks no capture on a safe square', mine: [5, 20], others: [ofSeat0(8)], steps: 3, moves: 1 },
  { why: 'flees from a pursuer', mine: [10, 20], others: [ofSeat0(7)], steps: 2, moves: 0 },
  { why: 'does not flee from a safe square', mine: [8, 20], others: [ofSeat0(7)], steps: 2, moves: 1 },
  { why: 'passes nobody', mine: [14, 29], others: [ofSeat0(30)], steps: 3, moves: 0 },
  {
    why: 'enters a safe square past others',
    mine: [5, 29],
    others: [ofSeat0(6), ofSeat0(30)],
    steps: 3,
    moves: 0,
  },
  { why: 'with a one seeks safety first', mine: [7, 18], others: [], steps: 1, moves: 0 },
  { why: 'else moves the most advanced', mine: [4, 20, 15], others: [], steps: 2, moves: 1 },
  { why: 'moves the later of two on one square', mine: [20, 20, 15], others: [], steps: 2, moves: 1 },
  { why: 'leaves alone what cannot go so far', mine: [54, 15], others: [], steps: 4, moves: 1 },
])('a computer player $why', ({ mine, others, steps, moves }) => {
  const { board } = openTable(GameTypes.GT_Computer, 2);
  for (const [token, index] of mine.entries()) put(board, 2, token, index);
  for (const [token, [seat, index]] of others.entries()) put(board, seat, token, index);
  giveTurn(board.gameModel, 2);
  noteRoll(board.gameModel, 2, steps);
  expect(chooseToken(board, 2, steps)?.SelfIndex).toBe(moves);
});
