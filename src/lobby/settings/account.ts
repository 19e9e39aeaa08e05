import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { NetworkManager } from '@/hall/NetworkManager';

/** Leads a player who is offline to the login. There are no accounts yet that could be connected or left. */
export function changeAccount(): void {
  // Another account has gems and gifts of its own.
  DataModelManager.getModel('PersonalInfoModel').Gem = 0;
  PopupsController.getInstance().clear();
  if (!NetworkManager.otherNetworkCheck()) return;
  if (DataModelManager.getModel('GameInfoModel').userLoginType === LoginType.OfflineLogin) {
    SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name);
  }
}
