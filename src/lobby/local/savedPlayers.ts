import { ConstDefine } from '@/core/const/ConstDefine';
import type { SavedMatch } from '@/match/save/records';

/** The colour of every player of a match, in the order of turns. */
export function colorsOf({ color, playerNum }: Pick<SavedMatch, 'color' | 'playerNum'>): number[] {
  const places = Math.max(ConstDefine.PLAYER_FOUR, playerNum);
  // Two players sit opposite each other.
  const step = playerNum === ConstDefine.PLAYER_TWO ? 2 : 1;
  return Array.from({ length: playerNum }, (_, player) => (color + player * step) % places);
}
