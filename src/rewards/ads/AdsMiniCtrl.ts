import { promisedWithin } from '@/base/within';
import { deployment } from '@/core/const/deployment';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { after } from '@/core/util/after';
import { type InstantVideo, instantVideos } from '@/hosts/instant/video';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdsCtrl } from './AdsCtrl';
import type { ShareOptions } from './shareInstead';

/** Seconds in which a second touch is no wish for a second video. */
const ONE_TOUCH = 2;

/** Ms that the host may take to find a video, and to load it. */
const PATIENCE = 60_000;

const codeOf = (error: unknown) => (error as { code?: string } | undefined)?.code;

/** The videos of the Instant Games host. One is loaded ahead, at most every 30 seconds. */
export class AdsMiniCtrl extends AdsCtrl {
  protected readonly placements = deployment.advertising.instant;

  private video?: InstantVideo;
  private isLoadedRewarded = false;
  private isLoadingRewarded = false;
  private hasJustShown = false;

  /** Whether the host has videos; a test environment is believed to. */
  isSupportAd(): boolean {
    return instantVideos.areSupported() || deployment.build_is_used_inner_config;
  }

  /** Single places bar nobody here. */
  override isFilterAds(): boolean {
    return true;
  }

  override isLoaded(): boolean {
    return this.isLoadedRewarded;
  }

  override loadAds(): void {
    this.isTipFullAds = false;
    if (this.isSupport() && this.isSupportAd()) void this.preload();
  }

  private async preload(): Promise<void> {
    if (this.isLoadingRewarded || this.isLoadedRewarded || !this.getCoolDownData().coolDownState) return;
    this.isLoadingRewarded = true;
    try {
      this.video = await promisedWithin(PATIENCE, instantVideos.make(this.placements.rewarded));
      this.startCoolDown();
      await promisedWithin(PATIENCE, this.video.loadAsync());
      this.isLoadedRewarded = true;
    } catch (error) {
      // The host has kept the one that was loaded before, if there is any here.
      this.isLoadedRewarded = codeOf(error) === 'ADS_TOO_MANY_INSTANCES' && this.video !== undefined;
      MirvoFacade.getLogger().info(`no video: ${codeOf(error) ?? error}`);
    }
    this.isLoadingRewarded = false;
  }

  override showAds(_placement: string, rewarded: () => void, options?: ShareOptions): void {
    if (!this.isSupportAd()) {
      this.shareInstead(options);
      return;
    }
    this.isTipFullAds = false;
    if (this.hasJustShown) {
      this.shareInstead(options);
      return;
    }
    this.hasJustShown = true;
    after(ONE_TOUCH, () => {
      this.hasJustShown = false;
    });
    this.expect(rewarded);
    if (this.isLoadedRewarded && this.video) void this.play(this.video, options);
    else {
      this.shareInstead(options);
      void this.preload();
    }
  }

  private async play(video: InstantVideo, options?: ShareOptions): Promise<void> {
    try {
      await video.showAsync();
    } catch (error) {
      this.fail(video, codeOf(error), options);
      return;
    }
    this.isLoadedRewarded = false;
    const result = [0, this.placements.rewarded] as const;
    MessageCenter.sendMessage(MessageIDS.MsgID_GetRewardedAds, result, false);
    void this.preload();
  }

  private fail(video: InstantVideo, code?: string, options?: ShareOptions): void {
    this.isTipFullAds = true;
    MessageCenter.sendMessage(MessageIDS.MsgID_WatchedFail, undefined, false);
    if (!DataModelManager.getModel('SessionModel').isInterruptMirvo) this.shareInstead(options);
    if (code === 'ADS_NOT_LOADED') {
      video.loadAsync().catch((error) => MirvoFacade.getLogger().info(`no video: ${codeOf(error)}`));
    } else if (code === 'INVALID_PARAM' || code === 'USER_INPUT') {
      this.isLoadedRewarded = false;
      void this.preload();
    }
  }
}
