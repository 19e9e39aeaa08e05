/*
 * Boils the mode of the current match down to a pair of analytics labels.
 */
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { ExtraObj } from '@/login/reports/FBEVENTReport';

export type MatchKind = Pick<ExtraObj, 'mode' | 'game'>;

/** What the analytics call the running match; they know only some modes. */
export function kindOfMatch(): MatchKind | undefined {
  const game = DataModelManager.getModel('GameInfoModel');
  const { way, board, items, team } = game.mode;
  // Asked before way and board, so a private room is 'friends' on whatever board.
  if (game.isPrivateRoom())
    return { mode: 'friends', game: game.gameType === GameTypes.GT_Online ? 'classic' : 'power' };
  // A local match on the 'five' board, for example, gives undefined.
  const isKnown = (way === 'online' || way === 'computer' || way === 'local') && board === 'classic' && !team;
  return isKnown ? { mode: way, game: items ? 'power' : 'classic' } : undefined;
}
