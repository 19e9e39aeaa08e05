/*
 * Chooses how the lobby opens once a scene change has ended. After a match the parent class
 * restores the main window and the setup behind it; from elsewhere the version is checked and the
 * main window opens afresh. A finished login is passed to the parent's handler.
 */
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { UpgradeCfgModel } from '@/login/UpgradeCfgModel';
import { prepareOffline } from './prepareOffline';
import { SelectPanelBase } from './SelectPanelBase';

/** The lobby: opens the window that fits where the player comes from. */
export class SelectGameScene extends SelectPanelBase {
  override onLoad(): void {
    this.init();
    MessageCenter.addListen(this, this.onChangeSceneEnd, MessageIDS.MsgID_ChangeSceneEnd);
    MessageCenter.addListen(this, this.loginEndCallBack, MessageIDS.MsgID_LoginEnd);
  }

  override start(): void {
    super.start();
    // Not awaited, so the lobby starts without waiting for it.
    void prepareOffline();
  }

  private onChangeSceneEnd([previous, current]: [string, string]): void {
    // The message also tells of changes to other scenes, such as into a match.
    if (current !== SceneManager.getSelectScene()) return;
    const activity = DataModelManager.getModel('NewUserActivityModel');
    if (previous === SceneManager.Game_Scene_Name) {
      // Sets only null or undefined; a false that is already there stays false.
      activity.canShow ??= true;
      this.showMainSelectPanel();
      return;
    }
    UpgradeCfgModel.checkVersion();
    activity.showType = 0;
    // Handed to `ShowWindow` as a callback instead of being sent here at once.
    const showBubbles = () => MessageCenter.sendMessage(MessageIDS.MsgID_InitBubble);
    const { WindowID_MainSelectPanel } = windowID;
    UIManager.getInstance().ShowWindow(WindowID_MainSelectPanel, undefined, null, showBubbles, false);
  }
}

registerComponent('SelectGameScene', SelectGameScene);
