import { clock } from '@/base/clock';
import { deployment } from '@/core/const/deployment';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { LocalManager } from '@/core/storage/LocalManager';
import type { Notice } from '@/core/util/host';
import { callHost, isInApp } from './bridge';
import { Presence } from './Presence';

/** The price list as the application gives it; `ret` is "0" when it is one. */
export interface PriceAnswer {
  ret: string;
  productInfo?: { productId: string; price: string }[];
}

/** 0 when an advertisement is ready to be shown, and a message. */
type LoadAnswer = [code: number, message?: string];

/** Ms after which the application is asked for an advertisement again: it may never answer. */
const AD_PATIENCE = 60_000;

/** Newer applications name the product that the answer is about. */
type PayDone = (result: number, product?: string) => void;

type Kept<Argument> = ((argument: Argument) => void) | undefined;

/** Payments, advertisements and notices of the application. The application calls the operations named "on...". */
export class OvraShop {
  readonly isApk = isInApp();
  protected readonly presence = new Presence();
  /** By key: an advertisement is loaded and was not shown yet. */
  private readonly loadRewardAdGroup = new Map<string, boolean>();
  /** Until when an answer is awaited, by the clock's `elapsed`; 0 when none is. */
  private adAwaitedUntil = 0;
  private adsId = '';
  private interstitialAdAwaitedUntil = 0;
  private InterstitialAdsId = '';
  private isLoadedInterstitialAd = false;

  private vantryInitDone: Kept<number>;
  private priceDone: Kept<PriceAnswer>;
  private payDone: PayDone | undefined;
  private cleanPushDone: Kept<number>;

  // Payments

  SetVantryInitCallBack(done: Kept<number>): void {
    this.vantryInitDone = done;
  }

  SetGetVantryPayInfoCallBack(done: Kept<PriceAnswer>): void {
    this.priceDone = done;
  }

  /** Gets 0 when paid, -2 when the player has changed his mind. */
  SetVantryPayCallBack(done: PayDone): void {
    this.payDone = done;
  }

  VantryPayAPIInit(
    offerId: string,
    openId: string,
    openKey: string,
    sessionId: string,
    sessionType: string,
    zoneId: string,
    pf: string,
    pfKey: string,
  ): void {
    const isInner = deployment.build_is_used_inner_config;
    callHost('VantryInit', offerId, openId, openKey, sessionId, sessionType, zoneId, pf, pfKey, isInner);
  }

  /** Asks for prices; the products are joined by "&". */
  GetVantryPayInifo(products: string): void {
    callHost('GetVantryPayInfo', products);
  }

  VantryPay(
    offerId: string,
    openId: string,
    openKey: string,
    sessionId: string,
    sessionType: string,
    zoneId: string,
    pf: string,
    pfKey: string,
    productId: string,
  ): void {
    callHost('VantryPay', offerId, openId, openKey, sessionId, sessionType, zoneId, pf, pfKey, productId);
  }

  /** Whether the player was in a window of the application within these last ms. */
  wasAway(ms: number): boolean {
    return this.presence.wasAway(ms);
  }

  OnVantryInitCallBack(result: number): void {
    this.vantryInitDone?.(result);
  }

  OnGetVantryPayInfo(answer: PriceAnswer): void {
    this.priceDone?.(answer);
  }

  OnVantryPay(result: number, product?: string): void {
    this.presence.whenBack(() => this.payDone?.(result, product), true);
  }

  // Videos that bring a reward

  initAds(isSupported: boolean): void {
    if (isSupported) callHost('initAds');
  }

  /** One at a time: another wish is passed over. */
  loadRewardedVideoAd(key = ''): void {
    if (!this.isApk || clock.elapsed() < this.adAwaitedUntil) return;
    this.adsId = key;
    this.adAwaitedUntil = clock.elapsed() + AD_PATIENCE;
    this.loadRewardAdGroup.set(key, false);
    callHost('loadRewardedVideoAd', key);
  }

  onShowRewardedAds(key = ''): void {
    if (!this.isApk) return;
    this.loadRewardAdGroup.set(key, false);
    callHost('onShowRewardedAds');
  }

  getAdsLoadStutas(key: string): boolean {
    return this.loadRewardAdGroup.get(key) ?? false;
  }

  onLoadAdsStatus(answer?: LoadAnswer): void {
    if (!answer || !this.isApk) return;
    this.adAwaitedUntil = 0;
    this.loadRewardAdGroup.set(this.adsId, answer[0] === 0);
  }

  /** 1 when the player has seen enough of it. */
  onRewardedAdsClose(hasRewarded: number): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_GetRewardedAds, hasRewarded === 1, false);
  }

  // Pictures between the games

  initInterstitialAds(isSupported: boolean): void {
    if (isSupported) callHost('initInterstitialAds');
  }

  onLoadInterstitialAd(key = ''): void {
    if (!this.isApk || clock.elapsed() < this.interstitialAdAwaitedUntil) return;
    this.InterstitialAdsId = key;
    this.interstitialAdAwaitedUntil = clock.elapsed() + AD_PATIENCE;
    this.isLoadedInterstitialAd = false;
    this.loadRewardAdGroup.set(key, false);
    callHost('onLoadInterstitialAd', key);
  }

  /** Shows one, or has one ready for the next time. */
  onShowInterstitialAd(key: string, showKey: string, gameKey: string): void {
    if (!this.isApk) return;
    if (!this.isLoadedInterstitialAd) {
      this.onLoadInterstitialAd(key);
      return;
    }
    this.isLoadedInterstitialAd = false;
    this.loadRewardAdGroup.set(key, false);
    callHost('onShowInterstitialAd');
    countShown(showKey);
    LocalManager.remomeAdGameCount(gameKey);
  }

  onLoadInterstitialAdRes(answer?: LoadAnswer): void {
    if (!answer || !this.isApk) return;
    this.isLoadedInterstitialAd = answer[0] === 0;
    this.loadRewardAdGroup.set(this.InterstitialAdsId, this.isLoadedInterstitialAd);
    this.interstitialAdAwaitedUntil = 0;
  }

  // Strips at the edge

  initBannerAds(isSupported: boolean): void {
    if (isSupported) callHost('initBannerAds');
  }

  onLoadBannerAd(_unitId: string, showKey: string, isSmall = false): void {
    callHost(isSmall ? 'onLoadBannerAd50' : 'onLoadBannerAd250', showKey);
  }

  onCloseBannerAd(): void {
    callHost('onCloseBannerAd');
  }

  onLoadBannerAdRes(_answer?: LoadAnswer): void {}

  onShowBannerAdRes(showKey: string): void {
    if (this.isApk) countShown(showKey);
  }

  // Notices while the game is closed

  AddLocalPush(notices: readonly Notice[]): void {
    callHost('AddLocalPush', JSON.stringify(notices));
  }

  CleanLocalPush(): void {
    callHost('CleanLocalPush');
  }

  SetCleanLoadPushCallBack(done: Kept<number>): void {
    this.cleanPushDone = done;
  }

  OnCleanLoadPush(result: number): void {
    this.cleanPushDone?.(result);
  }
}

function countShown(key: string): void {
  LocalManager.setAdShowCount(key, LocalManager.getAdShowCount(key) + 1);
}
