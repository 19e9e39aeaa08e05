import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import type { Point } from '@/engine';
import type { Checkerboard } from '../board/Checkerboard';
import { awardExperience } from '../board/experience';
import { currentRoll, tokensOf } from '../board/queries';
import type { KickEvent } from '../board/records';
import type { Chess } from '../token/Chess';
import { ChessEmojiPool } from '../token/ChessEmojiPool';
import { recordRoll } from './recordRoll';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A seat has captured so many tokens, at a place of the board. */
    MsgID_PlayerKick: [seat: number, place: Point, count: number];
  }
}

const PROUD_EMOJI = 9;

/** A capture. */
export const EventKick = {
  /** `seat` owns the captor. */
  DisposeEvent(board: Checkerboard, seat: number, { KickPlayer }: KickEvent, captor: Chess): void {
    const { gameModel, playerModel } = board;
    if (captor.node.active) showPride(captor);
    const victims = tokensOf(board, KickPlayer.tvalue);
    const farthest = victims.reduce<Chess | undefined>(
      (far, chess) => (far && far.GridIndex >= chess.GridIndex ? far : chess),
      undefined,
    );
    if (!farthest) return;
    for (const victim of victims) {
      const owner = victim.ChessPlayerIndex;
      board.squareOf(victim)?.DeleteChess(victim);
      victim.SetSpriteNode();
      board.getUnderAttackAnim(board.getKickAnim(owner, victim), victim, farthest);
      const loser = playerModel.getPlayer(owner);
      if (loser && !gameModel.isFinishGame) loser.BeKickedCount++;
    }
    // In team games the player on turn may have moved his partner's token.
    const winner = playerModel.getPlayer(gameModel.isTeamUp() ? gameModel.CurSeat : seat);
    if (winner && !gameModel.isFinishGame) winner.KickCount += victims.length;
    const square = board.squareOf(captor);
    if (square) {
      MessageCenter.sendMessage(MessageIDS.MsgID_PlayerKick, [seat, square.MapPos, victims.length]);
    }
    awardExperience(board, seat, square, 'kickChessExp', victims.length);
    recordRoll(board, gameModel.LastPrposDiceCount > 0 ? gameModel.LastPrposDiceCount : currentRoll(board));
  },
};

function showPride(captor: Chess): void {
  captor.shine('FX_shouji');
  const key = `deyi${captor.GridIndex}${captor.ChessPlayerIndex}`;
  ChessEmojiPool.getInstance().getEmojiObj(captor, PROUD_EMOJI, key);
}
