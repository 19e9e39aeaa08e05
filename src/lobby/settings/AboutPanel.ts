import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

/** Which version this is, whom to write to, and whose work is in it. It leads back to the settings. */
export class AboutPanel extends UIBaseWindow {
  _Version!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const { curIsUseInnerConfig } = DataModelManager.getModel('SessionModel');
    setText(this._Version, `V${MirvoFacade.getVersionNumber()}${curIsUseInnerConfig ? '.Inner' : ''}`);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    UIManager.getInstance().ShowWindow(windowID.WindowID_Setting);
  }
}

registerComponent('AboutPanel', AboutPanel);
