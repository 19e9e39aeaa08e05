import { DataModelManager } from '@/core/model/DataModelManager';
import { tell } from '@/core/ui/tell';
import { textOf } from '@/text';
import type { Recruitment } from './recruitment';

/** Joins somebody in the room that he waits in. */
export function joinRoom({ params, curGameType }: Recruitment): void {
  if (curGameType !== undefined) {
    DataModelManager.getModel('InviteLinkModel').follow(params);
    return;
  }
  tell(textOf('AlertText.Client_Low_Version'));
}
