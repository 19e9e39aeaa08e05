import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

/** Asked before whatever needs the servers. */
export const NetworkManager = {
  isNetworkValid(): boolean {
    return MirvoFacade.getCore().isNetworkStateValid();
  },

  /** Whether the servers can be reached; if not, the player is told. */
  otherNetworkCheck(): boolean {
    if (NetworkManager.isNetworkValid()) return true;
    UIManager.getInstance().showTips({ hintText: textOf('AlertText.Common_Netword_Fail') });
    return false;
  },

  /** As `otherNetworkCheck`, for what needs a player who is logged in. */
  onlineNetworkCheck(): boolean {
    return NetworkManager.otherNetworkCheck();
  },
};
