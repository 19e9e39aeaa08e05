import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

interface Reconnection {
  isReconnecting: boolean;
  isSlow: boolean;
  reconnect(): void;
}

/** Asked before whatever needs the servers. */
export const NetworkManager = {
  isNetworkValid(): boolean {
    return MirvoFacade.getCore().isNetworkStateValid();
  },

  /** Whether the servers can be reached; if not, the player is told why. */
  otherNetworkCheck(): boolean {
    if (NetworkManager.isNetworkValid()) return true;
    NetworkManager.tellWhy();
    return false;
  },

  /** On a plain page nobody can say who plays: its network has nothing to do with it. */
  tellWhy(): void {
    const hasHost = MirvoFacade.getCore().hasHost();
    toast(textOf(hasHost ? 'AlertText.Common_Netword_Fail' : 'AlertText.No_Account_Here'));
  },

  /**
   * As `otherNetworkCheck`, for what needs a player who is logged in. Who is not is logged in now, as far as his host
   * lets him; then he may try again.
   */
  onlineNetworkCheck(): boolean {
    const { loginRes, userLoginType } = DataModelManager.getModel('SessionModel');
    MirvoFacade.getLogger().info(`last login ${loginRes}, kind ${userLoginType}`);
    if (!NetworkManager.otherNetworkCheck()) return false;
    const way = LogicUnitManager.getBehavior<Reconnection>('ReconnectManager');
    const isOffline = UITool.isAndroid() && userLoginType === LoginType.OfflineLogin;
    const isKnown = loginRes === 0 && !way?.isSlow;
    if (isKnown || !(isOffline || host.isInstantGame() || way?.isReconnecting)) return true;
    way?.reconnect();
    return false;
  },

  /** As `onlineNetworkCheck`, for what opens or buys something: who could not be logged in is told so. */
  loginCheck(): boolean {
    if (!NetworkManager.onlineNetworkCheck()) return false;
    if (DataModelManager.getModel('SessionModel').isLoggedIn) return true;
    toast(textOf('Tips.Tips_Longin_Fail'));
    return false;
  },
};
