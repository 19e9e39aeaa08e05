import { deployment } from '@/core/const/deployment';
import type { AdModeKey, SaveAdCount } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { clock, environment, screen } from '@/engine';
import { isInApp } from '@/hosts/android/bridge';
import { OvraManager } from '@/hosts/android/OvraManager';
import { AdsCfgModel } from './AdsCfgModel';
import { AdsCtrl } from './AdsCtrl';
import type { ShareOptions } from './shareInstead';

const ovra = () => OvraManager.getInstance();

/** How far the questions that a high banner stands below reach down from the middle, in units. */
const QUESTION = 285;
/** In pixels of the page. */
const BANNER = 250;

/** Ms after which a video that was asked for is on the screen, or never will be; and for it to be loaded. */
const UNSHOWN = 20_000;
const UNLOADED = 60_000;
/** Ms in which a second touch is no wish for a second video. */
const ONE_TOUCH = 2000;

/** Whether the buttons of a question stay free above a high banner. */
const hasRoom = () => environment.windowHeight / 2 - BANNER >= QUESTION * screen.scale;

/** The advertisements that the Android application shows. A plain page has none. */
export class AdsAppCtrl extends AdsCtrl {
  protected readonly placements = deployment.advertising.app;
  private shownAt = Number.NEGATIVE_INFINITY;

  override isSupport(): boolean {
    return isInApp() && super.isSupport();
  }

  override loadAds(): void {
    if (this.isSupport()) this.loadShared();
  }

  /** A request that has brought nothing is made once more. */
  private loadShared(isAgain = false): void {
    if (this.isLoaded()) return;
    ovra().loadRewardedVideoAd(this.placements.rewarded);
    if (!isAgain) clock.setTimeout(() => this.loadShared(true), UNLOADED);
  }

  override isLoaded(): boolean {
    return ovra().getAdsLoadStutas(this.placements.rewarded);
  }

  override showAds(_placement: string, rewarded: () => void, options?: ShareOptions): void {
    if (clock.elapsed() - this.shownAt < ONE_TOUCH) return;
    this.expect(rewarded);
    if (this.isLoaded()) {
      this.shownAt = clock.elapsed();
      ovra().onShowRewardedAds(this.placements.rewarded);
      // Should it never be shown, the next touch finds another one.
      clock.setTimeout(() => this.loadAds(), UNSHOWN);
      return;
    }
    this.shareInstead(options);
    this.loadShared();
  }

  /** The next video is loaded when one closes. */
  override onRewarded(result: unknown): void {
    this.shownAt = Number.NEGATIVE_INFINITY;
    super.onRewarded(result);
    this.loadAds();
  }

  override loadBannerAds50(place: SaveAdCount, mode: AdModeKey): void {
    if (!AdsCfgModel.isOpenAdInSelect(mode, LocalManager.getAdShowCount(place))) return;
    ovra().onLoadBannerAd(deployment.advertising.app.banner50, String(place), true);
  }

  override loadBannerAds250(place: SaveAdCount, mode: AdModeKey): void {
    if (!hasRoom() || !AdsCfgModel.isOpenAdInExit(mode, LocalManager.getAdShowCount(place))) return;
    ovra().onLoadBannerAd(deployment.advertising.app.banner250, String(place));
  }

  override closeBannerAds(): void {
    ovra().onCloseBannerAd();
  }
}
