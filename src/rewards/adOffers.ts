import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { host } from '@/core/util/host';
import { type AdFilter, AdManager } from './AdManager';

/** What a rewarded video is offered for, in the common table. */
interface Offer extends AdFilter {
  /** 1 where it is open: in the application, and in the Instant Games host. */
  isOpenAd?: number;
  isOpenAdMini?: number;
}

/** Which offers suit this device; worked out once in a run. */
const suits = new Map<string, boolean>();

/** Whether the player may watch a video for something. */
export function isAdOffered(name: 'Sign' | 'PlayToSpin'): boolean {
  const offer = CommonCfgModel.getCommonDataByKey<Record<string, Offer>>('RewardedAdsCfg')?.[name];
  const isOpen = host.isInstantGame() ? offer?.isOpenAdMini : offer?.isOpenAd;
  const ads = AdManager.getInstance();
  if (!offer || isOpen !== 1 || !ads.isSupport()) return false;
  const known = suits.get(name) ?? ads.isFilterAds(offer);
  suits.set(name, known);
  return known;
}
