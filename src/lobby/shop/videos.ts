import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { AdManager } from '@/rewards/AdManager';
import { type AdOffer, asksFirst } from '@/rewards/adOffers';

const offer = () => CommonCfgModel.getCommonDataByKey<{ Store?: AdOffer }>('RewardedAdsCfg')?.Store;

/** Worked out once, when the table is there. */
let suitsDevice: boolean | undefined;

/** Whether the shop gives things for videos on this device. */
export function areVideosOffered(): boolean {
  const ads = AdManager.getInstance();
  if (offer()) suitsDevice = ads.isFilterAds(offer(), suitsDevice);
  return ads.isSupport() && suitsDevice === true;
}

/** Whether the player is asked before he watches one. */
export function asksBeforeVideo(): boolean {
  const store = offer();
  return store !== undefined && asksFirst(store);
}
