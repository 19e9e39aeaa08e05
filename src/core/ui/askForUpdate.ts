import { host } from '../util/host';
import { textOf } from '../util/textOf';
import { UIManager } from './UIManager';

/** Something needs a newer version of the game than this: the player may have it now. */
export function askForUpdate(zIndex?: number): void {
  UIManager.getInstance().ask({
    mainText: textOf('AlertText.Client_Low_Version'),
    singleText: textOf('AlertText.Button_Common_Confirm'),
    singleCallBack: () => host.update(),
    dismissCallback: () => {},
    zIndex,
  });
}
