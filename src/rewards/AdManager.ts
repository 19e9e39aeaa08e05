import { host } from '@/core/util/host';
import { AdsAppCtrl } from './ads/AdsAppCtrl';
import type { AdsCtrl } from './ads/AdsCtrl';
import { AdsMiniCtrl } from './ads/AdsMiniCtrl';

let controller: AdsCtrl | undefined;

/** The advertisements of the host that the game runs in. */
export const AdManager = {
  getInstance(): AdsCtrl {
    controller ??= host.isInstantGame() ? new AdsMiniCtrl() : new AdsAppCtrl();
    return controller;
  },
};
