import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { ExtraObj } from '@/login/reports/FBEVENTReport';

export type MatchKind = Pick<ExtraObj, 'mode' | 'game'>;

const kinds: { readonly [gameType: number]: MatchKind } = {
  [GameTypes.GT_Local]: { mode: 'local', game: 'classic' },
  [GameTypes.GT_PropsLocal]: { mode: 'local', game: 'power' },
  [GameTypes.GT_Computer]: { mode: 'computer', game: 'classic' },
  [GameTypes.GT_PropsComputer]: { mode: 'computer', game: 'power' },
  [GameTypes.GT_Online]: { mode: 'online', game: 'classic' },
  [GameTypes.GT_PropsOnline]: { mode: 'online', game: 'power' },
};

/** What the analytics call the running match; they know only some modes. */
export function kindOfMatch(): MatchKind | undefined {
  const game = DataModelManager.getModel('GameInfoModel');
  if (!game.isPrivateRoom()) return kinds[game.gameType];
  return { mode: 'friends', game: game.gameType === GameTypes.GT_Online ? 'classic' : 'power' };
}
