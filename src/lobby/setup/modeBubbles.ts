import { type GameNode, Label } from '@/engine';
import { textOf } from '@/text';
import { BubbleCfgModel } from '../main/BubbleCfgModel';

/** A window in which a game is set up, with a bubble over each of its two modes. */
interface SetupBubbles {
  _classicBub0: GameNode;
  _powerBub0: GameNode;
}

/** The names of a window's bubbles begin with this. */
type Family = 'Online' | 'Offline' | 'Computer' | 'Friend';

export function showModeBubbles(
  { _classicBub0: classic, _powerBub0: power }: SetupBubbles,
  family: Family,
): void {
  BubbleCfgModel.initBubble([classic, classic.getComponentInChildren(Label), `${family}Classic`]);
  BubbleCfgModel.initBubble([power, null, `${family}Power`]);
  const caption = power.getComponentInChildren(Label);
  if (caption) caption.text = textOf('label_text.Game_Common_Tip2');
}

/** Who has started a game needs no bubble over its mode any more. */
export function closeModeBubble(window: SetupBubbles, family: Family, isPower: boolean): void {
  if (isPower) BubbleCfgModel.onStartBtnClick(`${family}Power`, window._powerBub0);
  else BubbleCfgModel.onStartBtnClick(`${family}Classic`, window._classicBub0);
}
