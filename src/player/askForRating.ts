import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { isShowRateUs } from '@/core/util/PublicFunction';

/** Asks a player who has just won something. `occasion` is a value of `GoogleEvaluationTypes`. */
export function askAfterPrize(occasion: number): void {
  if (DataModelManager.getModel('ShowAssessModel').isCanShowGooglePlay() && isShowRateUs())
    UIManager.getInstance().ShowWindow(windowID.WindowID_AssessPanel, occasion);
}
