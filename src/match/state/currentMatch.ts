import { assign } from '@/base/assign';
import { UIManager } from '@/core/ui/UIManager';
import { type Course, Match } from './Match';
import type { Own } from './own';

let match = new Match();

/** The match that is set up, played or looked back on. Another value is another match. */
export const currentMatch = (): Match => match;

/** Nothing is left of the match before: one is set up, or the player has left his, in whatever way. */
export function beginAnew(): void {
  match = new Match();
}

/** Another match, in the scene of the last one. Here stands what goes over into it: no question about the last. */
export function playAgain(): void {
  UIManager.getInstance().moveOn();
  const { course, seating } = match;
  const { SvrId, roomId, tableId, mySeatId, isTableFree, ShowGameOver } = course;
  const { playerInfoItemList, isBackGround } = seating;
  match = new Match();
  // The end of the last match may be told once more: its result has been seen.
  assign(match.course, { SvrId, roomId, tableId, mySeatId, ShowGameOver });
  assign<Own<Course, 'isTableFree'>>(match.course, { isTableFree });
  assign(match.seating, { playerInfoItemList, isBackGround });
}
