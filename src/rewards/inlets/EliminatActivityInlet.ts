import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import '../activities/EliminateActivityModel';
import { ActivityInletBase } from './ActivityInletBase';

const games = () => DataModelManager.getModel('EliminateActivityModel');

/** Leads to the bets on fish, while the server takes them. */
export class EliminatActivityInlet extends ActivityInletBase {
  protected override onBegin(): void {
    games().QuestEliminatInfo();
  }

  override isShow(): boolean {
    return super.isShow() && games().GetActivity()?.IsTime() === true;
  }

  protected override onClick(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_EliminatGamePanel);
  }
}
registerComponent('EliminatActivityInlet', EliminatActivityInlet);
