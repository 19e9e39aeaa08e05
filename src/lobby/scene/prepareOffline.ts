import { WindowUrl, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type AssetKind, resources } from '@/engine';
import { powerPrefabs } from '@/match/power/rules/powerPrefabs';

/** The question whether to play offline, what the largest buttons of that lobby open, and what follows on a match. */
const LOBBY_WINDOWS = [
  windowID.WindowID_Alert,
  windowID.WindowID_OfflinePanel,
  windowID.WindowID_ComputerPanel,
  windowID.WindowID_OfflineSelectPanel,
];
/** How captured tokens feel, how a game against the computer ends, and how items are used. */
const MATCH_WINDOWS = [
  windowID.WindowID_KickEmoji,
  windowID.WindowID_GameOver,
  windowID.WindowID_SelectDicePanel,
  windowID.WindowID_PropsPromtPanel,
  windowID.WindowID_PropsUsedExplainPanel,
];
/** Shown only to who plays without the servers. */
export const OFFLINE_TILE = 'lobby/tile_online';

const prefab = (path = ''): [path: string, kind: AssetKind] => [path, 'prefab'];

/** Has all come that a game without the servers needs: when somebody wants to play one, his line may be gone. */
export async function prepareOffline(): Promise<void> {
  const lobby = LOBBY_WINDOWS.map((id) => prefab(WindowUrl[id]));
  await resources.prefetch([...lobby, [OFFLINE_TILE, 'spriteFrame']]);
  await DataModelManager.getModel('PreloadGameResModel').prefetch();
  const match = MATCH_WINDOWS.map((id) => prefab(WindowUrl[id]));
  await resources.prefetch([...match, ...powerPrefabs.map((path) => prefab(path))]);
}
