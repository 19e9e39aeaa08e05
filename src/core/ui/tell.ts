import type { GameNode } from '@/engine';
import { windowID } from '../const/windowID';
import { textOf } from '../util/textOf';
import { UIManager } from './UIManager';

/** Tells the player something with one button; `then` runs when he has read it. */
export function tell(mainText: string, then?: () => void, parent?: GameNode | null): void {
  const singleText = textOf('AlertText.Button_Common_Confirm');
  const options = { mainText, singleText, singleCallBack: then };
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, options, parent);
}
