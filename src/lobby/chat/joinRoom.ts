import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { textOf } from '@/text';
import type { Recruitment } from './recruitment';

/** Joins somebody in the room that he waits in. */
export function joinRoom({ params, curGameType }: Recruitment): void {
  if (curGameType !== undefined) {
    DataModelManager.getModel('InviteLinkModel').follow(params);
    return;
  }
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, {
    mainText: textOf('AlertText.Client_Low_Version'),
    singleText: textOf('AlertText.Button_Common_Confirm'),
  });
}
