import { clack } from '@/core/audio/clack';
import { GameTypes } from '@/core/const/PublicEnum';
import { type WindowId, windowID } from '@/core/const/windowID';
import { setChecked } from '@/core/ui/setChecked';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { returnToLobby } from './SetupWindow';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The kind of game to set up; one against the computer unless it is `GT_Local`. */
    WindowID_OfflineSelectPanel: GameTypes | undefined;
  }
}

/** Two tabs above the set-up windows of the games on this device. */
export class OfflineSelectPanel extends UIBaseWindow {
  _Local!: GameNode;
  _Computer!: GameNode;

  override get isBar(): boolean {
    return true;
  }

  override ShowWindow(gameType?: GameTypes, callback?: (window: GameNode) => void): void {
    super.ShowWindow(gameType, callback);
    const isLocal = gameType === GameTypes.GT_Local;
    setChecked(isLocal ? this._Local : this._Computer);
    this.open(isLocal ? windowID.WindowID_OfflinePanel : windowID.WindowID_ComputerPanel);
  }

  override onBackKey(): boolean {
    returnToLobby();
    return true;
  }

  _onLocalTouchEnd(): boolean {
    this.open(windowID.WindowID_OfflinePanel);
    return clack();
  }

  _onComputerTouchEnd(): boolean {
    this.open(windowID.WindowID_ComputerPanel);
    return clack();
  }

  /** Each of the two hides the other. */
  private open(id: WindowId): void {
    UIManager.getInstance().ShowWindow(id);
  }
}

registerComponent('OfflineSelectPanel', OfflineSelectPanel);
