import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type ExtraObj, FBEVENTReport } from '@/login/reports/FBEVENTReport';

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
  const { IsABTest, abtest_code, isNewUser, playerNum, roomData } =
    DataModelManager.getModel('GameInfoModel');
  FBEVENTReport.EventReport(event, null, {
    is_abtest: IsABTest,
    abtest_code,
    is_new_player: isNewUser,
    players: playerNum,
    ...kindOfMatch(),
    bet: withStake ? roomData?.minbean : undefined,
  });
}
