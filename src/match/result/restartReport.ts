import { DataModelManager } from '@/core/model/DataModelManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { kindOfMatch, type MatchKind } from '../state/matchKind';

/** Tells the analytics that the player wants another game. */
export function reportRestart(event: `custom_${string}`, withStake = false): void {
  const game = DataModelManager.getModel('GameInfoModel');
  const kind: MatchKind = kindOfMatch() ?? (game.isOfflineGame() ? { mode: 'local' } : {});
  const bet = withStake && game.isOnlineGame() ? game.roomData?.minbean : undefined;
  reportEvent(event, { ...kind, players: game.playerNum, bet });
}
