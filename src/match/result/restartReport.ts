import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { ExtraObj } from '@/login/reports/FBEVENTReport';
import { reportEvent } from '@/login/reports/reportEvent';

type Kind = Pick<ExtraObj, 'mode' | 'game'>;

const kinds: { readonly [gameType: number]: Kind } = {
  [GameTypes.GT_Local]: { mode: 'local', game: 'classic' },
  [GameTypes.GT_PropsLocal]: { mode: 'local', game: 'power' },
  [GameTypes.GT_Computer]: { mode: 'computer', game: 'classic' },
  [GameTypes.GT_PropsComputer]: { mode: 'computer', game: 'power' },
  [GameTypes.GT_Online]: { mode: 'online', game: 'classic' },
  [GameTypes.GT_PropsOnline]: { mode: 'online', game: 'power' },
};

function kindOfMatch(): Kind {
  const game = DataModelManager.getModel('GameInfoModel');
  if (game.isPrivateRoom()) {
    return { mode: 'friends', game: game.gameType === GameTypes.GT_Online ? 'classic' : 'power' };
  }
  return kinds[game.gameType] ?? (game.isOfflineGame() ? { mode: 'local' } : {});
}

/** Tells the analytics that the player wants another game. */
export function reportRestart(event: `custom_${string}`, withStake = false): void {
  const { playerNum, roomData } = DataModelManager.getModel('GameInfoModel');
  const bet = withStake ? roomData?.minbean : undefined;
  reportEvent(event, { ...kindOfMatch(), players: playerNum, bet });
}
