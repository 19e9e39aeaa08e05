import { DataModelManager } from '@/core/model/DataModelManager';
import { askForUpdate } from '@/core/ui/askForUpdate';
import type { Recruitment } from './recruitment';

/** Joins somebody in the room that he waits in. */
export function joinRoom({ params, curGameType }: Recruitment): void {
  if (curGameType === undefined) askForUpdate();
  else DataModelManager.getModel('InviteLinkModel').follow(params);
}
