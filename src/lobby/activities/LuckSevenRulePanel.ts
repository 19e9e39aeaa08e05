/*
 * Fills the rule window from the same model data as the betting table, each time it is shown.
 */
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';
import { LuckSevenModel } from '@/rewards/activities/LuckSevenModel';
import { LuckyRange } from './LuckyRange';

/** Tells what each sum pays, and which dice bring free rolls. */
export class LuckSevenRulePanel extends UIBaseWindow {
  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const wins = LuckSevenModel.getStartGoldNum();
    // The order of the ranges in the node tree decides which entry of laid_info and which win each
    // one gets; those without an entry are hidden.
    for (const [index, range] of this.node.getComponentsInChildren(LuckyRange).entries()) {
      const sums = LuckSevenModel.getDate()?.laid_info[index];
      range.node.active = sums !== undefined;
      if (sums) range.show(sums, wins[index] ?? 0);
    }
  }

  _onCloseClickTileTouchEnd(): void {
    this.close();
  }
}
registerComponent('LuckSevenRulePanel', LuckSevenRulePanel);
