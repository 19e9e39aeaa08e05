import { windowID } from '@/core/const/windowID';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { textOf } from '@/text';
import { LuckSevenModel } from '../activities/LuckSevenModel';
import { ActivityInletBase } from './ActivityInletBase';

const PATIENCE = 15;

/** Leads to the lucky dice. */
export class LuckyDiceInlet extends ActivityInletBase {
  protected override onClick(): void {
    const windows = UIManager.getInstance();
    windows.showLoading({ showDelay: 0, closeTime: PATIENCE });
    LuckSevenModel.getDateFromS((date) => {
      windows.hideLoading();
      if (!date) toast(textOf('AlertText.Common_Netword_Fail'));
      else if (this.node.activeInTree) windows.ShowWindow(windowID.WindowID_LuckSevenPanel);
    });
  }
}
registerComponent('LuckyDiceInlet', LuckyDiceInlet);
