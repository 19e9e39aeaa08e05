import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import type { Checkerboard } from '../board/Checkerboard';
import type { MapGrid } from '../board/MapGrid';
import type { Chess } from '../token/Chess';

// Questions about captures, which tips, items and computer players ask.

/** A token that can capture, and the square on which it does. */
export interface Capture {
  chess: Chess;
  square: MapGrid;
}

const isActive = (chess: Chess) => chess.CurrentStatus === Status.Active;

/** The first token of a seat that captures on the ring with so many steps. */
export function findCapture(board: Checkerboard, seat: number, steps: number): Capture | undefined {
  const lastOfRing = board.gameModel.gridRoundCount - 2;
  for (const chess of board.getPlayerChess(seat)) {
    const index = chess.GridIndex + steps;
    if (!isActive(chess) || index > lastOfRing) continue;
    const square = board.squareAt(seat, index);
    if (square?.CanKickChess(chess)) return { chess, square };
  }
  return undefined;
}

/** Whether an opponent can reach a token with one roll and capture it. */
export function isThreatened(board: Checkerboard, seat: number, chess: Chess): boolean {
  const square = board.squareOf(chess);
  const isSafe = !square || square.isSpecialPoint || square.getChessCount(seat) > 1;
  if (isSafe || chess.ProtectiveCoverSwitch === 1) return false;
  return opponents(board, seat).some((other) => reaches(board, other, square));
}

/** The tokens on the way of everybody but the seat's own team. */
function opponents(board: Checkerboard, seat: number): Chess[] {
  const team = board.playerModel.getPlayer(seat)?.TeamCode || undefined;
  return board.playerModel
    .players()
    .filter((player) => player.seatId !== seat && player.TeamCode !== team)
    .flatMap((player) => board.getPlayerChess(player.seatId).filter(isActive));
}

function reaches(board: Checkerboard, chess: Chess, square: MapGrid): boolean {
  for (let roll = 1; roll <= ConstDefine.ControlMaxDiceNum; roll++) {
    if (board.squareAt(chess.ChessColor, chess.GridIndex + roll) === square) return true;
  }
  return false;
}

/** A square's place on the ring, from 0; the last one has an id of its own. */
export function ringIndexOf({ gameModel }: Checkerboard, square: MapGrid): number {
  return square.ID === gameModel.gridRoundLastNum ? gameModel.gridRoundCount - 1 : square.ID - 1;
}

/** Whether the seat's tokens leave it no choice: at most one is on its way, or all stand on one square. */
export function isWithoutChoice(tokens: readonly Chess[]): boolean {
  return new Set(tokens.filter(isActive).map((chess) => chess.GridIndex)).size <= 1;
}
