import { clack } from '@/core/audio/clack';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { Pages } from './Pages';

const LAST = 1;

/** How the bets on fish work, and what they pay. */
export class EliminatActivityRulePanel extends UIBaseWindow {
  _ScrollView!: GameNode;
  _BtnUp!: GameNode;
  _BtnDown!: GameNode;

  private get pages(): Pages {
    return this._ScrollView.part(Pages);
  }

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this._ScrollView.on('page', (page: number) => {
      this._BtnUp.active = page > 0;
      this._BtnDown.active = page < LAST;
    });
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.pages.show(0, 0);
  }

  _onBtnDownTouchEnd(): boolean {
    this.pages.turn(1);
    return clack();
  }

  _onBtnUpTouchEnd(): boolean {
    this.pages.turn(-1);
    return clack();
  }

  _onBtnCloseTouchEnd(): void {
    UIManager.getInstance().ClearWindow(this.curWindowId);
  }
}
registerComponent('EliminatActivityRulePanel', EliminatActivityRulePanel);
