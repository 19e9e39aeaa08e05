import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { ReconnectManager } from '@/login/ReconnectManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { renewRelief } from '../coins/relief';

const COVER_DELAY = 2;

const session = () => DataModelManager.getModel('SessionModel');

/** Leads a player who is offline to the login, connects a guest with an account, and logs everybody else out. */
export function changeAccount(): void {
  forgetOffers();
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
    forgetOffers();
    openLogin();
  });
  OvraManager.getInstance().Ovra_Logout();
}

/** Another account has gems, gifts and offers of its own. */
function forgetOffers(): void {
  DataModelManager.getModel('PersonalInfoModel').Gem = 0;
  PopupsController.getInstance().clear();
  renewRelief();
}

function openLogin(): void {
  SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name, () =>
    UIManager.getInstance().hideLoading(),
  );
}
