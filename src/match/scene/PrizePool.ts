/*
 * Decides on load whether the prize button is there, and lets it open and close the prize window.
 * The opening in `start` relies on `onLoad` having run, because it reads the button's own `active`
 * flag instead of repeating the test.
 */
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { moderator } from '@/core/ui/moderator';
import { UIManager } from '@/core/ui/UIManager';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';

/** In online matches for coins: shows what can be won. It opens by itself when a match begins. */
export class PrizePool extends BoundComponent {
  _PrizeBtn!: GameNode;

  private readonly game = DataModelManager.getModel('GameInfoModel');

  override onLoad(): void {
    const { game } = this;
    this._PrizeBtn.active = game.isOnlineGame() && game.gameType !== GameTypes.GT_FriendToPlay;
  }

  override start(): void {
    const { game } = this;
    if (!this._PrizeBtn.active || game.reconnectState || game.isMatching) return;
    moderator.open('remark', { id: windowID.WindowID_PrizePanel });
  }

  _onPrizeBtnTouchEnd(): void {
    const windows = UIManager.getInstance();
    // The state of the window decides, so a second tap closes it. While `isMatching` holds,
    // closing still works and only opening is barred.
    if (windows.GetWindow(windowID.WindowID_PrizePanel)) windows.HideWindow(windowID.WindowID_PrizePanel);
    else if (!this.game.isMatching) windows.ShowWindow(windowID.WindowID_PrizePanel);
  }
}

registerComponent('PrizePool', PrizePool);
