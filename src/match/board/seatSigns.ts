import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Own } from '../state/own';
import { isSeatHome } from './arrivals';
import type { Checkerboard } from './Checkerboard';

// What stands over the base of a seat that no longer plays.

/** Seconds for which a seat shows that its player has left. */
const LEFT_SECONDS = 3;

/** The places that a board has given. */
type Places = Own<Checkerboard, 'winPlayerCount' | 'losePlayerRank' | 'leaving'>;

/** Begins to count anew. */
export function forgetPlaces(board: Checkerboard): void {
  const places: Places = board;
  // The bases may have new owners by the time at which they were to be hidden.
  for (const hide of board.leaving) board.unschedule(hide);
  places.leaving = [];
  places.winPlayerCount = 0;
  places.losePlayerRank = board.gameModel.playerNum;
}

export function showLeft(board: Checkerboard, seat: number): void {
  const { playerChess } = board;
  const root = playerChess?.getChessRoot(seat);
  if (!playerChess || !root) return;
  playerChess.updatePlayerStateImage(seat, 'img_player_leave_playing');
  const hide = () => {
    root.active = false;
  };
  const places: Places = board;
  places.leaving = [...board.leaving, hide];
  board.scheduleOnce(hide, LEFT_SECONDS);
}

/** Without a place of its own, the seat gets the last one that is free. */
export function showLoser(board: Checkerboard, seat: number, rank?: number): void {
  if (isSeatHome(board, seat)) return;
  board.hidePlayerChessBySeatID(seat);
  const shown = rank ?? board.losePlayerRank;
  showRank(board, seat, shown);
  const places: Places = board;
  places.losePlayerRank = Math.min(shown - 1, board.losePlayerRank);
}

export function showWinner(board: Checkerboard, seat: number): void {
  const places: Places = board;
  places.winPlayerCount++;
  showRank(board, seat, board.winPlayerCount);
}

/** Shows a place, from 1. */
export function showRank(
  { playerChess }: Pick<Checkerboard, 'playerChess'>,
  seat: number,
  rank: number,
): void {
  MessageCenter.sendMessage(MessageIDS.MsgID_HideStartPoint, seat, false);
  playerChess?.updatePlayerStateImage(seat, `img_ranking_${rank}_playing`, true);
}
