import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { TimerManager } from '@/core/util/TimerManager';
import { EdgeAlign, type Label, registerComponent } from '@/engine';
import { endSuggestions, suggestionText } from '../suggestions';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The kind that is suggested. */
    WindowID_PropsPromtPanel: [kind: number];
  }
}

const SHOW_SECONDS = 5;
/** From the lower edge of a tall screen. */
const TALL_MARGIN = 333;

/** Says over the bar of the player on this device which item to use, and why. */
export class PropsPromtPanel extends UIBaseWindow {
  /** One over each slot. */
  bubbles!: Label[];
  private timerKey = -1;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.curWindowId = windowID.WindowID_PropsPromtPanel;
    const edges = this.node.findDeep('ShowAnimation')?.getComponent(EdgeAlign);
    if (edges && ScreenAdapter.isIphoneX()) edges.bottom = TALL_MARGIN;
  }

  override ShowWindow([kind]: readonly [kind: number]): void {
    if (SceneManager.getcurSceneName() !== SceneManager.Game_Scene_Name) {
      this.node.active = false;
      return;
    }
    super.ShowWindow();
    const game = DataModelManager.getModel('GameInfoModel');
    const text = suggestionText(kind, DataModelManager.getModel('PlayerInfoModel'), game);
    const slot = kind - ConstDefine.PropsType.DoubleCastData;
    for (const [index, bubble] of this.bubbles.entries()) {
      (bubble.node.parent ?? bubble.node).active = index === slot;
      bubble.text = text;
    }
    this.timerKey = TimerManager.addTimeCallBack(SHOW_SECONDS, endSuggestions);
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
