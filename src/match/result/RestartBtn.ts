import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';
import { reportRestart } from './restartReport';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The node in which it stands. */
    WindowID_RestartBtn: GameNode;
  }
}

/** Leads to another online match from the board of the last one. */
export class RestartBtn extends UIBaseWindow {
  override get isPlace(): boolean {
    return true;
  }

  override ShowWindow(place: GameNode): void {
    super.ShowWindow();
    this.node.parent = place;
  }

  _onRestartTouchEnd(): void {
    reportRestart('custom_choose_game_restart');
    // The settlement may still come: its result would cover the next match.
    DataModelManager.getModel('GameInfoModel').ShowGameOver = true;
    MessageCenter.sendMessage('NotClickGamePanel', [false]);
    MessageCenter.sendMessage(MessageIDS.MsgID_OnReplayGame);
  }
}

registerComponent('RestartBtn', RestartBtn);
