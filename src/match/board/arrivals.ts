/*
 * Settles what follows a token's move, above all when it reaches the last square of its path. The
 * local move records the arrival, puts the token on its square and hands on to the caller's next
 * step unless the game is finished. Sound, lights and the player's count of arrivals have their
 * own functions. Whether a seat is complete is asked of its tokens' status, not of that count.
 */
import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import type { Chess } from '../token/Chess';
import type { Checkerboard } from './Checkerboard';
import { awardExperience } from './experience';

export function settleLocalMove(board: Checkerboard, seat: number, chess: Chess, then: () => void): void {
  const { gameModel, playerModel } = board;
  const square = board.squareOf(chess);
  if (chess.GridIndex === gameModel.playerMaxGrid - 1) {
    // Has to come before isSeatHome below, which counts the tokens with status Arrived.
    chess.SetArrived();
    awardExperience(board, seat, square, 'arrivedChessExp');
    playerModel.CanContinueDice = true;
    gameModel.playerChessArrived = true;
    board.PlayerChessArrive(seat);
    if (isSeatHome(board, seat)) {
      // The flag stays set only while the seat has other tokens still to bring home.
      gameModel.playerChessArrived = false;
      board.gameCtrl?.onAllChessArrived({ playerIndex: seat, chess });
    }
  }
  square?.OverlayChess(chess);
  if (!gameModel.isFinishGame) then();
}

/** All four tokens of a seat have come home. */
export function isSeatHome(board: Checkerboard, seat: number): boolean {
  return board.CurStatusCount(Status.Arrived, seat) === ConstDefine.CHESS_COUNT;
}

export function safeGridTip(board: Checkerboard, chess: Chess): void {
  const { gameModel, guideModel, gamePanel, grids } = board;
  if (gameModel.CurSeat !== 0 || !guideModel.isContinue()) return;
  const square = board.squareOf(chess);
  // Ids count from 1 and the guide takes an index from 0: square 9 is passed as 8.
  if (square?.isSpecialPoint) guideModel.tipsInSafeGrid(gamePanel.node, 0, square.ID - 1, grids);
}

export function celebrate(board: Checkerboard, seat: number): void {
  const kind = board.gameModel.mode.board;
  UISoundManager.getInstance().playEffect(AudioEffectName.Effect_one_chess_reach);
  board.updatePlayerChessArrivedCount(seat);
  if (isSeatHome(board, seat)) {
    board.allPlayerChessArrivedAni();
    if (kind === 'classic') board.playerChess?.allArrived(seat);
    return;
  }
  if (kind === 'classic' || kind === 'small') board.playerChess?.singleArrived(seat);
  board.oneChessArrivedAni();
}

export function countArrival({ gameModel, playerModel }: Checkerboard, seat: number): void {
  if (gameModel.isFinishGame) return;
  // In a team game the seat on turn gets the count, even for another seat's token.
  const player = playerModel.getPlayer(gameModel.isTeamUp() ? gameModel.CurSeat : seat);
  if (player) player.arrivedCount++;
}
