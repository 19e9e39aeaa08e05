import { PlayerStates, Status } from '@/core/const/PublicEnum';
import type { Checkerboard } from './Checkerboard';
import { putIntoBase } from './restore';

// Beginning anew.

/** Shows the tokens of all players in their bases. */
export function showTokens(board: Checkerboard): void {
  board.playerManagerCom?.hidePlayerReady();
  board.playerChess?.resetPlayerChess();
  for (const { seatId, playerState } of board.playerModel.players()) {
    if (playerState !== PlayerStates.PS_Leave) board.playerChess?.showChess(seatId);
  }
}

/** Stops all tokens where they are. */
export function stopTokens(board: Checkerboard): void {
  const { gamePanel, localPlayerView, playerModel } = board;
  board.node.stopAllActions();
  if (board.playerChess) {
    gamePanel.hideDice();
    gamePanel.hideHintNode(false);
    for (const { seatId } of playerModel.players()) {
      for (const chess of board.getPlayerChess(seatId)) {
        chess.ResetAni();
        if (seatId === 0) chess.button.interactable = false;
      }
      localPlayerView.changePlayerState(seatId, PlayerStates.PS_Wait);
    }
  }
  board.moveAnitTime = 1;
}

/** Empties the squares, and forgets what this player has chosen. */
export function clearSquares({ grids, gameCtrl }: Checkerboard): void {
  for (const square of grids) square.clearAllChess();
  if (!gameCtrl) return;
  gameCtrl.isSelChess = false;
  gameCtrl.isSelDice = false;
}

/** Clears the board for another game. */
export function clearBoard(board: Checkerboard): void {
  const { gameModel, playerChess } = board;
  board.losePlayerRank = gameModel.playerNum;
  // The bases may have new owners by the time at which they were to be hidden.
  for (const hide of board.leaving.splice(0)) board.unschedule(hide);
  if (!playerChess) return;
  board.winPlayerCount = 0;
  for (let seat = 0; seat < gameModel.playerMaxCount; seat++) board.hidePlayerChessBySeatID(seat);
  board.gamePanel.hideDice();
  playerChess.hidePlayerState();
  for (const square of board.grids) square.clearAllChess();
}

/** Returns a seat's tokens to the base, and hides them. */
export function removeTokens(board: Checkerboard, seat: number): void {
  for (const chess of board.getPlayerChess(seat)) {
    const sign = board.playerChess?.arrivedSigns[seat]?.[chess.SelfIndex];
    if (sign) sign.active = false;
    chess.CanNotClick();
    chess.ResetAni();
    if (chess.CurrentStatus !== Status.Inactive) board.squareOf(chess)?.DeleteChess(chess);
    putIntoBase(board, chess);
    chess.SetNoDisplay();
    chess.initCloseProtectiveCover();
  }
}
