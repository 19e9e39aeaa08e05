import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { ReconnectManager } from '@/login/ReconnectManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

const COVER_DELAY = 2;

const session = () => DataModelManager.getModel('SessionModel');

/** Leads a player who is offline to the login, connects a guest with an account, and logs everybody else out. */
export function changeAccount(): void {
  if (!NetworkManager.otherNetworkCheck()) return;
  const { userLoginType } = session();
  if (userLoginType === LoginType.OfflineLogin) openLogin();
  else if (userLoginType === LoginType.GuestLogin) ReconnectManager.getInstance().bindFBAccount();
  else logOut();
}

/** Leaves the account, and shows the ways into another one. */
export function logOut(): void {
  MirvoFacade.getLogger().info('the player logs out');
  UIManager.getInstance().showLoading({ showDelay: COVER_DELAY });
  OvraManager.getInstance().SetLogoutCallback(() => {
    session().clearUserInfo();
    openLogin();
  });
  OvraManager.getInstance().Ovra_Logout();
}

function openLogin(): void {
  SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name, () =>
    UIManager.getInstance().hideLoading(),
  );
}
