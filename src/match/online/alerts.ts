import { DataModelManager } from '@/core/model/DataModelManager';
import { tell } from '@/core/ui/tell';
import { host } from '@/core/util/host';
import { world } from '@/engine';
import { textOf } from '@/text';

/** Tells why the match is over for the player, and leads him to the lobby; `then` runs there. */
export function tellEnd(reason: string, then?: () => void, isOnTop = false): void {
  // The text asks whether to update now.
  const next = reason === 'Client_Low_Version' ? () => host.update() : then;
  const leave = () => DataModelManager.getModel('PlayerInfoModel').ExitGame(next);
  tell(textOf(`AlertText.${reason}`), leave, isOnTop ? world.scene?.findDeep('TopUI') : undefined);
}

/** Tells the player that the servers do not answer; `then` runs when he has read it. */
export function tellNoConnection(then: () => void): void {
  tell(textOf('AlertText.Common_Netword_Fail'), then);
}
