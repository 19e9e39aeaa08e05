import { DataModelManager } from '@/core/model/DataModelManager';
import type { Checkerboard } from '../board/Checkerboard';
import type { MapGrid } from '../board/MapGrid';
import type { Chess } from '../token/Chess';

/** As far back as one roll reaches. */
const PURSUIT = 6;

/** A move that the computer player weighs up. */
interface Plan {
  board: Checkerboard;
  chess: Chess;
  steps: number;
  from: MapGrid;
  to: MapGrid;
}

/** Whether the latest arrival on a square is not the token's own colour. */
const holdsOther = (square: MapGrid | undefined, chess: Chess) =>
  square !== undefined && square.ChessCount > 0 && square.getChessColor() !== chess.ChessColor;

/** Whether another colour stands on a stretch of the token's path, the end left out. */
function isOtherBetween({ board, chess }: Plan, begin: number, end: number): boolean {
  for (let index = Math.max(0, begin); index < end; index++) {
    if (holdsOther(board.squareAt(chess.ChessColor, index), chess)) return true;
  }
  return false;
}

const hasItem = ({ ID }: MapGrid) =>
  DataModelManager.getModel('PlayerInfoModel').specialPropsPoint.get(ID - 1) !== null;

/** Reasons to move a token, the best first. */
const reasons: readonly ((plan: Plan) => boolean)[] = [
  // It captures, or meets a pair that cannot be captured.
  ({ chess, to }) => !to.isSpecialPoint && holdsOther(to, chess),
  // It gets away from a pursuer.
  (plan) =>
    !plan.from.isSpecialPoint && isOtherBetween(plan, plan.chess.GridIndex - PURSUIT, plan.chess.GridIndex),
  ({ to }) => hasItem(to),
  // Nobody is passed who could pursue it then.
  (plan) =>
    plan.steps > 1 &&
    (plan.to.isSpecialPoint ||
      !isOtherBetween(plan, plan.chess.GridIndex, plan.chess.GridIndex + plan.steps)),
  ({ to }) => to.isSpecialPoint,
  () => true,
];

/** The token that a computer player moves: for the best reason, and of several the most advanced. */
export function chooseToken(board: Checkerboard, seat: number, steps: number): Chess | undefined {
  const plans = board
    .getCanMoveList(seat)
    .values()
    .flatMap((chess): Plan | [] => {
      const from = board.squareOf(chess);
      const to = board.squareAt(seat, chess.GridIndex + steps);
      return from && to ? { board, chess, steps, from, to } : [];
    });
  for (const reason of reasons) {
    const candidates = plans.filter(reason);
    if (candidates.length > 0) return mostAdvanced(candidates);
  }
  return undefined;
}

/** Of equals the later one. */
function mostAdvanced(plans: readonly Plan[]): Chess | undefined {
  let best: Chess | undefined;
  for (const { chess } of plans) if (!best || chess.GridIndex >= best.GridIndex) best = chess;
  return best;
}
