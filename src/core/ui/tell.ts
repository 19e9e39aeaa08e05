import type { GameNode } from '@/engine';
import { textOf } from '../util/textOf';
import { UIManager } from './UIManager';

/** Tells the player something with one button; `then` runs when he has read it. */
export function tell(mainText: string, then?: () => void, parent?: GameNode | null): void {
  const singleText = textOf('AlertText.Button_Common_Confirm');
  UIManager.getInstance().ask({ mainText, singleText, singleCallBack: then }, parent);
}
