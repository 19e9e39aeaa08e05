import type { PopGiftBagSceneType } from '@/core/const/PublicEnum';

/** The gift packs that open by themselves. They are for sale, and without the servers nothing is. */
export const PopGiftBagModel = {
  /** Shows the packs that are due on an occasion. */
  ShowPanel(_occasion: PopGiftBagSceneType): void {},
};
