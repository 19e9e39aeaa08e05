import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { OnExitGame } from '@/core/util/PublicFunction';
import { NetworkManager } from '@/hall/NetworkManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

type Answer = [text: string, then?: () => void];

/** Asks in place of the settings. An answer without consequences only closes the question. */
function ask(title: string, text: string, [yes, onYes]: Answer, [no, onNo]: Answer): void {
  const windows = UIManager.getInstance();
  windows.ShowWindow(windowID.WindowID_Alert, {
    alertTitle: textOf(title),
    mainText: textOf(text),
    confirmText: textOf(yes),
    confirmCallback: onYes,
    cancelText: textOf(no),
    cancelCallback: onNo,
  });
  windows.HideWindow(windowID.WindowID_Setting);
}

/** The European question of whether the player's data may leave the region. Who refuses can only leave the game. */
export function askDataTransfer(): void {
  if (NetworkManager.onlineNetworkCheck()) transfer();
}

/** Asks whether the account and all its data are to go. */
export function askDeletion(): void {
  if (NetworkManager.onlineNetworkCheck()) confirmDeletion();
}

function transfer(): void {
  ask(
    'Region.Data_Outside_Title',
    'Region.Data_Outside_Content',
    ['Region.Agree'],
    ['Region.Disagree', tellConsequence],
  );
}

function tellConsequence(): void {
  ask(
    'Region.Delete_Notice_Title',
    'Region.Delete_Notice_Content',
    ['Region.Back', transfer],
    ['Region.Delete_Account', () => confirmDeletion(tellConsequence)],
  );
}

function confirmDeletion(back?: () => void): void {
  ask(
    'Region.Delete_Account',
    'Region.Delete_Content',
    ['Region.Back', back],
    ['Region.Delete_Delete', deleteAccount],
  );
}

function deleteAccount(): void {
  const windows = UIManager.getInstance();
  windows.showLoading();
  const sent = MirvoFacade.getHallManager().ReqDelPlayerInfoMsgPara((result, answer) => {
    windows.hideLoading();
    MirvoFacade.getLogger().info(`deleteAccount result = ${result}`);
    if (answer?.ResultID.tvalue === 0) OnExitGame();
  });
  if (sent === undefined) windows.hideLoading();
}
