import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';

/** Has the player set up an online game of a type. */
export function setUpOnline(gameType: number): void {
  const windows = UIManager.getInstance();
  const { WindowID_OnlineSelectPanel: STAKES } = windowID;
  // He may have those of another game before him.
  if (windows.GetWindow(STAKES)) windows.HideWindow(STAKES);
  DataModelManager.getModel('GameInfoModel').chooseMode(gameType);
  windows.ShowWindow(STAKES);
}
