import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';

/** Whether this player's next roll can be undone: he wants it, the room offers it, and he can pay. */
export function isUndoPossible(): boolean {
  const game = DataModelManager.getModel('GameInfoModel');
  return (
    LocalManager.getUndoSwitch() &&
    game.IsShowUndoEntrance() &&
    game.remainRecallNum > 0 &&
    DataModelManager.getModel('BackpackDataModel').gemObj.num >= game.nextRecallPrice
  );
}
