import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { textOf } from '@/text';

/** Tells the player that the servers do not answer; `then` runs when he has read it. */
export function tellNoConnection(then: () => void): void {
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, {
    mainText: textOf('AlertText.Common_Netword_Fail'),
    singleText: textOf('AlertText.Button_Common_Confirm'),
    singleCallBack: then,
  });
}
