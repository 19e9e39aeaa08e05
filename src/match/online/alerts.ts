import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { world } from '@/engine';
import { textOf } from '@/text';

/** Tells the player something with one button; `then` runs when he has read it. */
export function tell(text: string, then: () => void, isOnTop = false): void {
  const parent = isOnTop ? (world.scene?.findDeep('TopUI') ?? null) : undefined;
  const options = {
    mainText: text,
    singleText: textOf('AlertText.Button_Common_Confirm'),
    singleCallBack: then,
  };
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, options, parent);
}

/** Tells why the match is over for the player, and leads him to the lobby; `then` runs there. */
export function tellEnd(reason: string, then?: () => void, isOnTop = false): void {
  const leave = () => DataModelManager.getModel('PlayerInfoModel').ExitGame(then);
  tell(textOf(`AlertText.${reason}`), leave, isOnTop);
}

/** Tells the player that the servers do not answer; `then` runs when he has read it. */
export function tellNoConnection(then: () => void): void {
  tell(textOf('AlertText.Common_Netword_Fail'), then);
}
