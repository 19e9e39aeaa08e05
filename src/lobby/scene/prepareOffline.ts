import { WindowUrl, windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { type AssetKind, resources } from '@/engine';

/** The question whether to play offline, and what the largest buttons of that lobby open. */
const WINDOWS = [windowID.WindowID_Alert, windowID.WindowID_OfflinePanel, windowID.WindowID_ComputerPanel];
/** Shown only to who plays without the servers. */
export const OFFLINE_TILE = 'lobby/tile_online';

/** Has all come that a game without the servers needs: when somebody wants to play one, his line may be gone. */
export async function prepareOffline(): Promise<void> {
  const windows = WINDOWS.map((id): [string, AssetKind] => [WindowUrl[id] ?? '', 'prefab']);
  await resources.prefetch([...windows, [OFFLINE_TILE, 'spriteFrame']]);
  DataModelManager.getModel('PreloadGameResModel').prefetch();
}
