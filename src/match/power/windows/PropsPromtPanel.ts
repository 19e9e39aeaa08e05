import { slotOf } from '@/core/const/itemKinds';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { clearance } from '@/core/ui/clearPlace';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { TimerManager } from '@/core/util/TimerManager';
import { boxOf, EdgeAlign, type Label, registerComponent, screen, world } from '@/engine';
import { tableLayout } from '../../state/tableLayout';
import { endSuggestions, suggestionText } from '../suggestions';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The kind that is suggested. */
    WindowID_PropsPromtPanel: [kind: number];
  }
}

const SHOW_SECONDS = 5;
/** From the lower edge of a tall screen: clear of the names above, and of the hand that points at the item. */
const TALL_MARGIN = 250;
/** From the middle of the bar to the bubbles, from slot to slot, and from a bubble to the window's side. */
const ABOVE = 60;
const PITCH = 100;
const MARGIN = 16;
/** How far a bubble may stand above its place: seats and buttons are close there, and the board has room at its edge. */
const shifts = Array.from({ length: 80 }, (_, index) => 4 * index);
/** Between a bubble and what it spares. */
const GAP = 6;

/** Says over the bar of the player on this device which item to use, and why. */
export class PropsPromtPanel extends UIBaseWindow {
  /** One over each slot. */
  bubbles!: Label[];
  private timerKey = -1;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const edges = this.node.findDeep('ShowAnimation')?.getComponent(EdgeAlign);
    if (edges && ScreenAdapter.isIphoneX()) edges.bottom = TALL_MARGIN;
    if (edges) this.followBar(edges);
  }

  /** In a wide window the bar stands at the side, and the bubbles give way to stay on the screen. */
  private followBar(edges: EdgeAlign): void {
    const { board, bars, barSize } = tableLayout();
    const [bar] = bars;
    if (board === 1 || !bar) return;
    edges.bottom = screen.height / 2 + bar.y + ABOVE * barSize;
    edges.node.x = bar.x;
    for (const [index, { node }] of this.bubbles.entries()) {
      const slot = node.parent;
      const bubble = slot?.getChildByName('Bubble');
      if (!slot || !bubble) continue;
      slot.x = (index - 1) * PITCH * barSize;
      const least = MARGIN + bubble.width / 2 - screen.width / 2;
      bubble.x = node.x = Math.max(0, least - bar.x - slot.x);
    }
  }

  override ShowWindow([kind]: readonly [kind: number]): void {
    if (!SceneManager.isInMatch()) {
      this.node.active = false;
      return;
    }
    super.ShowWindow();
    const game = DataModelManager.getModel('GameInfoModel');
    const text = suggestionText(kind, DataModelManager.getModel('PlayerInfoModel'), game);
    const slot = slotOf(kind);
    for (const [index, bubble] of this.bubbles.entries()) {
      (bubble.node.parent ?? bubble.node).active = index === slot;
      bubble.text = text;
    }
    this.findPlace(slot);
    this.timerKey = TimerManager.addTimeCallBack(SHOW_SECONDS, endSuggestions);
  }

  /**
   * A bubble that covers something stands further up, without its arrow: the hand points at the item all the same. What
   * lies on the board gives way, or beginners would look for the bubble far from its item.
   */
  private findPlace(slot: number): void {
    const label = this.bubbles[slot]?.node;
    const place = label?.parent;
    const bubble = place?.getChildByName('Bubble');
    if (!label || !place?.parent || !bubble) return;
    const { gamePanelName } = DataModelManager.getModel('GameInfoModel');
    const isClear = clearance(this.node, world.canvas?.getChildByName(gamePanelName) ?? undefined);
    // The window still grows: what counts is where it will be.
    const [width, height] = [bubble.width, bubble.height + 2 * GAP];
    const left = place.parent.x + place.x + bubble.x - width / 2;
    const bottom = place.parent.y - height / 2;
    const shift = shifts.find((y) => isClear(boxOf(this.node, left, bottom + y, { width, height }))) ?? 0;
    bubble.y = label.y = shift;
    place.child('Arrow').active = shift === 0;
  }

  override HideWindow(callback?: () => void): void {
    TimerManager.removeTimeCallBack(this.timerKey);
    super.HideWindow(callback);
  }

  override onDestroy(): void {
    TimerManager.removeTimeCallBack(this.timerKey);
  }
}

registerComponent('PropsPromtPanel', PropsPromtPanel);
