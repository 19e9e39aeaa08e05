import { UISoundManager } from '@/core/audio/UISoundManager';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { AdManager } from '@/rewards/AdManager';
import type { LocalGameSetup } from './GameInfoModel';

/** Goes from the lobby into a new match on this device. */
export function enterLocalMatch(setup: LocalGameSetup): void {
  AdManager.getInstance().isSaveGame = false;
  DataModelManager.getModel('GameInfoModel').gameInfo = setup;
  DataModelManager.getModel('PlayerInfoModel').InitOfflinePlayerInfo();
  // Keeps touches off until the match is there; the spinner waits for slow devices.
  UIManager.getInstance().showLoading({ showDelay: 1, closeTime: 60 });
  UISoundManager.getInstance().stopMusic();
  SceneManager.loadSceneResource(SceneManager.Game_Scene_Name);
}
