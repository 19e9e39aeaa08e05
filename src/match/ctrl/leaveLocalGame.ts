import { modeOf } from '@/core/const/gameModes';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { LocalGameOverType } from '@/login/reports/SnsType';
import { textOf } from '@/text';
import { LOADED_MATCH } from '../save/records';
import { savedGames } from '../save/savedGames';
import type { OfflineCtrl } from './OfflineCtrl';

/** The mode in brackets; absent where games are not saved by name. */
export function modeName(gameType: number): string | undefined {
  const { way, name } = modeOf(gameType);
  return way === 'local' ? `[${textOf(name)}]` : undefined;
}

/**
 * There is something to lose. A match that was loaded is still stored until it goes on, and one whose board is not
 * there yet has not begun.
 */
export function isUnderWay({ gameModel, playerModel, checkerBoard }: OfflineCtrl): boolean {
  const isStillStored = gameModel.reconnectState && gameModel.playState !== LOADED_MATCH;
  return !gameModel.isFinishGame && !isStillStored && Boolean(checkerBoard && playerModel.GetSelfInfo());
}

const ARABIC = /[\u0600-\u06ff]/;

/** Asks whether to leave a match that is under way, and whether to save it. It goes on meanwhile. */
export function askToLeave(ctrl: OfflineCtrl): void {
  const { gameModel } = ctrl;
  if (!isUnderWay(ctrl)) {
    leave(ctrl, GameTypes.GT_Local);
    return;
  }
  const mode = ctrl.getModelName() ?? '';
  // Beside Arabic letters the date and the time would change places. WebKit knows no newer marks than these.
  const time = ARABIC.test(mode) ? `\u202a${gameModel.gameSavedName}\u202c` : gameModel.gameSavedName;
  const proposedName = mode + time;
  UIManager.getInstance().ShowWindow(windowID.WindowID_AlertLeaveLocalGamePanel, {
    mainText: textOf('AlertText.Common_Game_Local_Leave'),
    confirmText: textOf('AlertText.Button_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_No'),
    editName: proposedName,
    confirmCallback: () => {
      // Computer players may have ended it while the question was open.
      if (isUnderWay(ctrl)) {
        ctrl.initPlayerExitRank();
        ctrl.notifyReport(LocalGameOverType.LGOT_Leave);
      }
      leave(ctrl, GameTypes.GT_Local);
    },
    /** With the text of the name box. */
    setIsChecked: (name?: string) => {
      if (save(ctrl, name === proposedName ? undefined : name)) leave(ctrl, GameTypes.GT_Local);
      else tellThatNothingWasSaved();
    },
  });
}

/** Puts the match into the list; a name that the player has typed takes the place of the time. */
function save(ctrl: OfflineCtrl, typedName = ''): boolean {
  // It may have ended while the question was open.
  if (!isUnderWay(ctrl)) return true;
  const game = ctrl.getSaveData();
  const isSaved = savedGames.add({ ...game, savedName: typedName.trim() || game.savedName });
  if (isSaved) ctrl.notifySaveReport();
  return isSaved;
}

export function tellThatNothingWasSaved(): void {
  toast(textOf('SaveGame.Save_Failed'));
}

/** Goes back to the lobby, and there to the window in which such a game is set up. */
export function leave({ playerModel }: OfflineCtrl, gameType: GameTypes): void {
  playerModel.ExitGame(() =>
    UIManager.getInstance().ShowWindow(windowID.WindowID_OfflineSelectPanel, gameType),
  );
}
