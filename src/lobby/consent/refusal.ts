import { windowID } from '@/core/const/windowID';
import { UIManager } from '@/core/ui/UIManager';
import { OnExitGame } from '@/core/util/host';
import { textOf } from '@/text';
import type { ConsentRecord } from './ConsentWindow';

/** What a refusal leads to: the player thinks it over, or leaves the game. */
export function refusal(content: string): Required<ConsentRecord> {
  return {
    content,
    YesLabel: textOf('Region.Back'),
    NoLabel: textOf('AlertText.Button_Common_ExitUpgrade'),
    YesCallback: () => {},
    NoCallback: OnExitGame,
  };
}

/** Tells somebody who disagrees that he cannot play; the window that has asked stays beneath. */
export function tellDisagreement(content = textOf('Region.Disgree_Content')): void {
  UIManager.getInstance().ShowWindow(
    windowID.WindowID_AlertUEPanel,
    refusal(content),
    null,
    undefined,
    false,
  );
}
