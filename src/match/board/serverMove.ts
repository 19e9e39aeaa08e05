/*
 * Carries out what the server has decided about a token's move, then stacks the token on its
 * square. The pending events are taken from the board and dispatched by kind to their handlers,
 * except for a saved capture, which is held back until the others are done. That one delays the
 * stacking until the collision clip has ended.
 */
import { EventFinish } from '../events/EventFinish';
import { EventGenItem } from '../events/EventGenItem';
import { EventKick } from '../events/EventKick';
import { EventKickBean } from '../events/EventKickBean';
import { EventPick } from '../events/EventPick';
import type { Chess } from '../token/Chess';
import { playThen } from '../token/playThen';
import type { Checkerboard } from './Checkerboard';
import { showSaved } from './MapGrid';
import { takeEvents } from './moves';
import { tokensOf } from './queries';
import { type GameEvent, GameEventType } from './records';

/** How far the two tokens of a saved capture stand beside the middle of their square. */
const APART = 15;

export function settleServerMove(board: Checkerboard, chess: Chess, seat: number): void {
  const square = board.squareOf(chess);
  let saved: Chess | undefined;
  for (const event of takeEvents(board)) {
    if (event.Type.tvalue === GameEventType.avoidKick) {
      // The first saved token found is the one shown; further ones are ignored. An event that
      // names no token on the board leaves the place open for the next.
      saved ??= tokensOf(board, event.Event.AvoidKickEvent.AvoidKickPlayer.tvalue)[0];
    } else {
      // Square ids count from 1 and the index from 0, so id 14 gives 13; without a square it is
      // -1.
      apply(board, seat, chess, (square?.ID ?? 0) - 1, event);
    }
  }
  const settle = () => square?.OverlayChess(chess);
  if (saved) bumpAgainstShield(chess, saved, settle);
  else settle();
}

function apply(
  board: Checkerboard,
  seat: number,
  chess: Chess,
  squareIndex: number,
  { Type, Event }: GameEvent,
): void {
  // Kinds without a case, such as pointMismatch and roundItem, have no effect here.
  switch (Type.tvalue) {
    case GameEventType.kick:
      EventKick.DisposeEvent(board, seat, Event.KickEvent, chess);
      break;
    case GameEventType.pick:
      EventPick.DisposeEvent(board, seat, Event.PickEvent, squareIndex);
      break;
    case GameEventType.finish:
      EventFinish.DisposeEvent(board, seat, Event.FinishEvent);
      break;
    case GameEventType.genItem:
      EventGenItem.DisposeEvent(board, seat, Event.GenItemEvent);
      break;
    case GameEventType.kickBean:
      EventKickBean.DisposeEvent(board, seat, Event.KickBeanEvent);
      break;
  }
}

/** The shield throws the captor back; only then it stands on its square. */
function bumpAgainstShield(captor: Chess, saved: Chess, settle: () => void): void {
  showSaved(saved);
  saved.SetSpriteScale(1);
  // The sprites move, not the token nodes: -15 and 15 put them 30 apart around the middle.
  saved.spriteNode.setPosition(-APART, 0);
  const { shieldAni } = saved;
  if (shieldAni) playThen(shieldAni, 'Props_Shield_trigger', () => shieldAni.play('Props_Shield'));
  captor.SetSpriteScale(1);
  captor.spriteNode.setPosition(APART, 0);
  playThen(captor.ani, 'UI_Chess_Tilt_Right', settle);
}
