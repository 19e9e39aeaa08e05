import { WindowUrl, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type AssetKind, resources } from '@/engine';

/** The question whether to play offline, what the largest buttons of that lobby open, and what follows on a match. */
const WINDOWS = [
  windowID.WindowID_Alert,
  windowID.WindowID_OfflinePanel,
  windowID.WindowID_ComputerPanel,
  windowID.WindowID_OfflineSelectPanel,
];
/** Shown only to who plays without the servers. */
export const OFFLINE_TILE = 'lobby/tile_online';

/** Has all come that a game without the servers needs: when somebody wants to play one, his line may be gone. */
export async function prepareOffline(): Promise<void> {
  const windows = WINDOWS.map((id): [string, AssetKind] => [WindowUrl[id] ?? '', 'prefab']);
  await resources.prefetch([...windows, [OFFLINE_TILE, 'spriteFrame']]);
  await DataModelManager.getModel('PreloadGameResModel').prefetch();
  const { powerPrefabs } = await import('@/match/power/rules/powerPrefabs');
  await resources.prefetch(powerPrefabs.map((path) => [path, 'prefab']));
}
