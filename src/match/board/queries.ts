import { Status } from '@/core/const/PublicEnum';
import { SelfMap } from '@/core/util/SelfMap';
import { exists } from '../state/exists';
import type { Chess } from '../token/Chess';
import type { Checkerboard } from './Checkerboard';
import type { SeatTokens } from './records';

// What the board knows about its tokens.

/** Steps of the seat on turn. */
export const currentRoll = ({ gameModel }: Checkerboard): number =>
  gameModel.DiceCount[gameModel.CurSeat] ?? 0;

export function statusCount(board: Checkerboard, status: Status, seat: number): number {
  let count = 0;
  for (const chess of board.getPlayerChess(seat)) if (chess.CurrentStatus === status) count++;
  return count;
}

export function teamStatusCount(board: Checkerboard, status: Status, teamCode: number): number | undefined {
  if (teamCode === 0) return undefined;
  return board.playerModel
    .players()
    .filter((player) => player.TeamCode === teamCode)
    .reduce((count, player) => count + statusCount(board, status, player.seatId), 0);
}

/** The tokens that can go so many steps without passing the arrival square. */
export function movable(board: Checkerboard, seat: number, steps: number): Chess[] {
  const { playerMaxGrid } = board.gameModel;
  return board
    .getPlayerChess(seat)
    .filter((chess) => chess.CurrentStatus === Status.Active && chess.GridIndex + steps < playerMaxGrid);
}

export function canMoveList(board: Checkerboard, seat: number): SelfMap<number, Chess> {
  const list = new SelfMap<number, Chess>();
  for (const chess of movable(board, seat, currentRoll(board))) list.set(chess.GridIndex, chess);
  return list;
}

/** The tokens on the board that pass a test of their path index and that of the ring's last square. */
export function activeWhere(
  board: Checkerboard,
  seat: number,
  test: (pathIndex: number, lastOfRing: number) => boolean,
): Chess[] {
  const lastOfRing = board.gameModel.gridRoundCount - 2;
  return board
    .getPlayerChess(seat)
    .filter((chess) => chess.CurrentStatus === Status.Active && test(chess.GridIndex, lastOfRing));
}

/** The token that an order or a record names; absent when there is none. */
export function tokenNamed(board: Checkerboard, seat: number, index: number): Chess | undefined {
  const tokens = board.getPlayerChess(seat);
  return exists('token', index, tokens.length) ? tokens[index] : undefined;
}

/** The tokens that a record names, in its order; those that the board does not hold are left out. */
export function tokensOf(board: Checkerboard, seats: readonly SeatTokens[]): Chess[] {
  return seats.flatMap(({ SeatID, PlaneID }) => {
    const seat = board.playerModel.GetLocalSeatFrom(SeatID.tvalue, board.gameModel.playerNum);
    return Array.from(PlaneID.tvalue).flatMap((index) => tokenNamed(board, seat, index) ?? []);
  });
}
