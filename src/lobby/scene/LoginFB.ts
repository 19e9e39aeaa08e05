/*
 * Finishes a login when the lobby scene loads, on top of the listeners that the parent class sets
 * up. The flag on the login behavior lets this happen on the first load only. Name, portrait and
 * uin go from the host and the core into the session, and one message then starts the lobby's
 * requests.
 */
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { instantPlayer } from '@/hosts/instant/player';
import '@/login/LoginBehavior';
import { firstName } from '@/login/scene/loginOptions';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { SelectGameScene } from './SelectGameScene';

/** The lobby inside the Instant Games host. Entered for the first time, it ends the login. */
export class LoginFB extends SelectGameScene {
  override onLoad(): void {
    // Must come first: it registers the listener for `MsgID_LoginEnd`, which `onLoginEnd` sends
    // below.
    super.onLoad();
    const login = LogicUnitManager.getBehavior('LoginBehavior');
    if (!login.isLogin) this.onLoginEnd();
    login.isLogin = true;
  }

  private onLoginEnd(): void {
    const session = DataModelManager.getModel('SessionModel');
    if (!session.isLoggedIn) {
      UIManager.getInstance().hideLoading();
      return;
    }
    MirvoFacade.setupGrelmInit();
    const hall = MirvoFacade.getHallManager();
    reportStage(GAME_STATE_TYPE.GST_LOGIN_SUCCEED);
    session.userNickName = firstName(instantPlayer.getName());
    session.userPotraitUrl = instantPlayer.getPhoto();
    const { uin, accounttype } = MirvoFacade.getCore().getSelfInfoData();
    // On a device that is new to them, Europeans are not heard or read by others before they want it.
    const isNewHere = String(session.userUin) !== String(uin);
    // Compared as strings, so a stored "7" equals a uin of 7. A choice the player has made himself
    // is kept.
    if (isNewHere && session.isEuropeanPlayer && !session.hasChosenChat) session.isOpenChat = false;
    // Overwritten only after the comparison above, which needs the uin of the login before.
    session.userUin = uin;
    session.user_accountType = accounttype;
    // Comes after the session is filled, because `fetchAfterLogin` reads uin, name and portrait
    // from it.
    MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
    instantPlayer.getASID().then(
      (asid) => hall.questPushMsgServer(asid, () => {}),
      (error) => MirvoFacade.getLogger().info(`no id for push messages: ${error}`),
    );
  }
}

registerComponent('LoginFB', LoginFB);
