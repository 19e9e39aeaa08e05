import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { LocalManager } from '@/core/storage/LocalManager';
import { host } from '@/core/util/host';
import { AdManager } from './AdManager';
import type { AdFilter } from './ads/AdsCtrl';

/** A question before a video, which says what it gives. */
interface Confirmation {
  isOpen: number;
  /** How often a day it comes by itself. */
  isAuto?: number;
}

/** What a rewarded video is offered for, in the common table. */
export interface AdOffer extends AdFilter {
  /** 1 where it is open: in the application, and in the Instant Games host. */
  isOpenAd?: number;
  isOpenAdMini?: number;
  confirmAlert?: Confirmation;
  confirmAlertMini?: Confirmation;
}

/** Which offers suit this device; worked out once in a run. */
const suits = new Map<string, boolean>();

/** An offer of the common table; absent where the player may not watch a video for it. */
export function adOffer<Offer extends AdOffer>(name: string): Offer | undefined {
  const offer = CommonCfgModel.getCommonDataByKey<Record<string, Offer>>('RewardedAdsCfg')?.[name];
  const isOpen = host.isInstantGame() ? offer?.isOpenAdMini : offer?.isOpenAd;
  const ads = AdManager.getInstance();
  if (!offer || isOpen !== 1 || !ads.isSupport()) return undefined;
  const known = ads.isFilterAds(offer, suits.get(name));
  suits.set(name, known);
  return known ? offer : undefined;
}

export const isAdOffered = (name: string): boolean => adOffer(name) !== undefined;

/**
 * Whether the player is asked before the video of an offer. Where the question also comes by itself, `key` (a value of
 * `AdConfirmKey`) keeps how often it still does so today.
 */
export function asksFirst(offer: AdOffer, key?: string): boolean {
  const question = host.isInstantGame() ? offer.confirmAlertMini : offer.confirmAlert;
  const asks = question?.isOpen === 1;
  if (key !== undefined && LocalManager.getAdConfirmAlertCount(key) === null)
    LocalManager.setAdConfirmAlertCount(key, asks ? (question.isAuto ?? 0) : 0);
  return asks;
}
