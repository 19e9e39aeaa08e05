import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { RequestExpID } from '@/protocol/lobby/common';
import { textOf } from '@/text';
import { isExperienceOffered, requestAddExp } from './experience';
import { shareSuccess } from './shareSuccess';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The player's experience. */
    WindowID_LevelUpPanel: [score: number];
  }
}

/** Congratulates a player on a new level, which he can share. */
export class LevelUpPanel extends UIBaseWindow {
  _LevelUpLab!: GameNode;
  _Level!: GameNode;
  _ShareTips!: GameNode;
  _SharePic!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, requestAddExp, MessageIDS.MsgID_OnHandleReconnectSucc);
  }

  override ShowWindow([score]: [score: number], callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const { level = 1 } = PlayerLevelCfgModel.getPlayerShowData(score) ?? {};
    setText(this._LevelUpLab, `${textOf('label_text.PersonalInfo_Level')}${level}`);
    setText(this._Level, String(level));
    this._ShareTips.active = isExperienceOffered();
  }

  /** What waited for this window may follow. */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLevelProgress);
  }

  _onBtnReturnTouchEnd(): void {
    this.close();
  }

  _onBtnShareTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    DataModelManager.getModel('ShareGameModel').requestExpID = RequestExpID.levelUpID;
    shareSuccess(this._SharePic, ShareSubTypes.SST_Level_Up);
    this.close();
  }
}
registerComponent('LevelUpPanel', LevelUpPanel);
