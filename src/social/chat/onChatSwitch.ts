/*
 * Lets a caller act according to the session's chat flag: one callback runs at once if chat is on
 * already, the other only after the player confirms, and a refusal runs neither.
 */
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { textOf } from '@/core/util/textOf';

const CHAT_REPORT = { type: 1000020, opened: 1 };

/** Runs `whenOn` when chat is on, else asks the player to switch it on. */
export function onChatSwitch(whenSwitchedOn?: () => void, whenOn?: () => void): void {
  const session = DataModelManager.getModel('SessionModel');
  if (session.isOpenChat) {
    whenOn?.();
    return;
  }
  UIManager.getInstance().ask({
    alertTitle: textOf('Region.Chat_Off_Title'),
    mainText: textOf('AlertText.Game_chat_Common_MainText'),
    confirmText: textOf('AlertText.Game_chat_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_NoUpgrade'),
    confirmCallback: () => {
      // Set before the callback, so that code in it which reads the flag, or calls `onChatSwitch`
      // again, finds chat on.
      session.isOpenChat = true;
      whenSwitchedOn?.();
      host.notifyReport(CHAT_REPORT.type, CHAT_REPORT.opened);
    },
    cancelCallback: () => {
      session.isOpenChat = false;
    },
  });
}
