import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

const FAILURE_SIZE = 28;

export function tellLoginFailed(): void {
  UIManager.getInstance().showTips({ hintText: textOf('Tips.Tips_Longin_Fail'), fontSize: FAILURE_SIZE });
}

/**
 * Opens the lobby of a player who plays without the servers, by the tables that are here. A login that is only slow goes
 * on behind it, and `letRun` takes it over.
 */
export function enterOffline(hasFailed = false, letRun?: () => void): void {
  if (!letRun) MirvoFacade.getCore().playerInfo.account.giveUp();
  // A login may have been given up between its success and the lobby.
  const session = DataModelManager.getModel('SessionModel');
  session.loginRes = -1;
  session.userLoginType = LoginType.OfflineLogin;
  SceneManager.loadSceneResource(SceneManager.getSelectScene(), () => {
    if (!session.isOffline) return; // it has ended meanwhile
    letRun?.();
    // What is offered for a time goes by the servers' clock, also for who plays without them.
    if (NetworkManager.isNetworkValid()) MirvoFacade.getHallManager().queryServerTime();
    if (hasFailed) tellLoginFailed();
    MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
  });
  LocalManager.removeEveryDay();
  LocalManager.removeEveryWeek();
}
