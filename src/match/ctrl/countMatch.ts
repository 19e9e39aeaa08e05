import { AdModeKey, SaveAdCount, SaveGameCount } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { AdManager } from '@/rewards/AdManager';
import type { GameInfoModel } from '../state/GameInfoModel';

/** Under what a mode is counted: what may be shown after it, its matches, and those since something was last shown. */
interface Counted {
  shown: SaveAdCount;
  games: SaveGameCount;
  gamesSince?: SaveGameCount;
  mode: AdModeKey;
}

const online: Counted = {
  shown: SaveAdCount.IntersMainOnline,
  games: SaveGameCount.Online,
  mode: AdModeKey.Online,
};
const computer: Counted = {
  shown: SaveAdCount.IntersMainComputer,
  games: SaveGameCount.Computer,
  gamesSince: SaveGameCount.ComputerGame,
  mode: AdModeKey.Computer,
};
const local: Counted = {
  shown: SaveAdCount.IntersMainLocal,
  games: SaveGameCount.Local,
  gamesSince: SaveGameCount.LocalGame,
  mode: AdModeKey.Local,
};

/** The tutorials are none of them. */
function countedAs(game: GameInfoModel): Counted | undefined {
  if (game.isOnlineGame()) return online;
  if (game.isComputerGame()) return computer;
  return game.isOfflineGame() ? local : undefined;
}

/** Counts a match that begins, and notes for the lobby what may follow on it. A loaded one was counted before. */
export function countMatch(game: GameInfoModel): void {
  const ads = AdManager.getInstance();
  const counted = countedAs(game);
  if (counted && counted !== online && ads.isSaveGame) return;
  ads.showAdKey = counted?.shown ?? null;
  ads.gameAdKey = counted?.games ?? null;
  ads.modeAdKey = counted?.mode ?? null;
  for (const key of [counted?.games, counted?.gamesSince])
    if (key !== undefined) LocalManager.setAdGameCount(key, LocalManager.getAdGameCount(key) + 1);
}
