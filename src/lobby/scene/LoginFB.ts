import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { instantPlayer } from '@/hosts/instant/player';
import '@/login/LoginBehavior';
import { firstName } from '@/login/scene/loginOptions';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { SelectPanelBase } from './SelectPanelBase';

/** The lobby inside the Instant Games host. Entered for the first time, it ends the login. */
export class LoginFB extends SelectPanelBase {
  override onLoad(): void {
    this.init();
    MessageCenter.addListen(this, this.onChangeSceneEnd, MessageIDS.MsgID_ChangeSceneEnd);
    MessageCenter.addListen(this, this.loginEndCallBack, MessageIDS.MsgID_LoginEnd);
    const login = LogicUnitManager.getBehavior('LoginBehavior');
    if (!login.isLogin) this.onLoginEnd();
    login.isLogin = true;
  }

  private onChangeSceneEnd([previous, current]: [string, string]): void {
    if (current !== SceneManager.LoginFb_Scene_Name) return;
    const activity = DataModelManager.getModel('NewUserActivityModel');
    if (previous === SceneManager.Game_Scene_Name) {
      activity.canShow ??= true;
      this.showMainSelectPanel();
      return;
    }
    activity.showType = 0;
    const showBubbles = () => MessageCenter.sendMessage(MessageIDS.MsgID_InitBubble);
    UIManager.getInstance().ShowWindow(
      windowID.WindowID_MainSelectPanel,
      undefined,
      null,
      showBubbles,
      false,
    );
  }

  private onLoginEnd(): void {
    const session = DataModelManager.getModel('GameInfoModel');
    if (session.loginRes !== 0) {
      UIManager.getInstance().hideLoading();
      return;
    }
    MirvoFacade.setupGrelmInit();
    const hall = MirvoFacade.getHallManager();
    hall.reportGameStage(GAME_STATE_TYPE.GST_LOGIN_SUCCEED);
    session.userNickName = firstName(instantPlayer.getName());
    session.userPotraitUrl = instantPlayer.getPhoto();
    const { uin, accounttype } = MirvoFacade.getCore().getSelfInfoData();
    session.userUin = uin;
    session.user_accountType = accounttype;
    MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
    instantPlayer.getASID().then(
      (asid) => hall.questPushMsgServer(asid, () => {}),
      (error) => MirvoFacade.getLogger().info(`no id for push messages: ${error}`),
    );
  }
}

registerComponent('LoginFB', LoginFB);
