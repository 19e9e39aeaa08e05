import { PlayerStates, Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Checkerboard } from './Checkerboard';
import { forgetSteps } from './moves';
import { putIntoBase } from './restore';
import { forgetPlaces } from './seatSigns';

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
    gamePanel.diceCom.stopRoll();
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
  forgetSteps(board);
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
  forgetPlaces(board);
  if (!playerChess) return;
  for (let seat = 0; seat < gameModel.playerMaxCount; seat++) {
    board.hidePlayerChessBySeatID(seat);
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowStartPoint, seat, false);
  }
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
  // A token that was on its way does not arrive any more.
  if (board.curChess?.seatId === seat) board.letGo();
}
