import type { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { host } from '@/core/util/host';
import { reportError } from '@/engine';

// Only the Instant Games host sells gift packs: only there their rules are loaded, when the lobby stands.
const load = () => import('./PopGiftBagModel');

/** Asks the servers which gift packs there are. */
export function fetchGiftPacks(): void {
  if (host.isInstantGame())
    load().then(({ PopGiftBagModel }) => PopGiftBagModel.InitDataModel(), reportError);
}

/** Has the gift packs open that are due on an occasion; some are bound to the room in which the player is. */
export function offerGiftPacks(occasion: PopGiftBagSceneType, room?: number): void {
  if (host.isInstantGame()) {
    load().then(({ PopGiftBagModel }) => PopGiftBagModel.ShowPanel(occasion, room), reportError);
  }
}
