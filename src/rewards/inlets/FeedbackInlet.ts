import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { ActivityInletBase } from './ActivityInletBase';

/** Leads to the support. */
export class FeedbackInlet extends ActivityInletBase {
  protected override onClick(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_FeedDackPanel, false);
  }
}
registerComponent('FeedbackInlet', FeedbackInlet);
