/*
 * Opens the stake window on the small board with items for two players, writing that choice into
 * the game model and closing the main selection window.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes, HelpSelType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { StakeWindow } from './StakeWindow';

/** Sets up a match on the small board: always two players, always with items. */
export class MiniMapPanel extends StakeWindow {
  override mutualList = [windowID.WindowID_OnlineSelectPanel];

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    // No stored pattern is read here, so each opening sets mode and count afresh, before
    // updateBeanInfo as in the online set-ups.
    this.gameModel.chooseMode(GameTypes.GT_MinimapPropsOnline, ConstDefine.PLAYER_TWO);
    this.updateBeanInfo(true);
    UIManager.getInstance().HideWindow(windowID.WindowID_MainSelectPanel);
  }

  _onBtnHelpTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_HelpPanel, HelpSelType.Power);
  }
}
registerComponent('MiniMapPanel', MiniMapPanel);
