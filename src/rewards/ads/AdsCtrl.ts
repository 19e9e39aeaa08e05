import { clock, type TimerId } from '@/base/clock';
import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import type { AdModeKey, SaveAdCount, SaveGameCount } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { attempt } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { type DeviceFilter, isAllowed } from './deviceFilter';
import type { ShareOptions } from './shareInstead';

/** What a rewarded video is offered for, in the common table. */
export interface AdFilter {
  FilterAdsCfg?: DeviceFilter;
}

/** What the network calls the places of an account. */
export interface Placements {
  /** Shown for all places. */
  rewarded: string;
  daily: string;
  computer: string;
  gameWin: string;
  gameLose: string;
  mission: string;
}

type Award = () => void;

/** Seconds between two requests for a video. */
const AdCoolDownTime = 30;
/** Seconds that a reward waits for the servers before the player may go on. */
const PATIENCE = 30;

const windows = () => UIManager.getInstance();
const session = () => DataModelManager.getModel('SessionModel');
const player = () => MirvoFacade.getCore().playerInfo.uin;

/**
 * The advertisements of a run. Each host has its own way to show them; what a video has earned is paid here, once the
 * servers can be reached.
 */
export abstract class AdsCtrl {
  /** Which advertisement the last match has left for the lobby; null for none. */
  gameAdKey: SaveGameCount | null = null;
  showAdKey: SaveAdCount | null = null;
  modeAdKey: AdModeKey | null = null;
  /** The running local game was loaded: its end counts for no advertisement. */
  isSaveGame = false;

  protected abstract readonly placements: Placements;
  /** What the latest video gives. */
  private onAward?: Award;
  /** What was earned and waits for the servers, and by whom. */
  private earned: { uin: number; award: Award }[] = [];
  /** The player is still to be told that he has closed a video too early. */
  protected isTipFullAds = false;
  private supportStatus?: boolean;
  private laveCoolDown = 0;
  private coolDownInterval?: TimerId;

  constructor() {
    MessageCenter.addListen(this, this.onReconnectSucc, MessageIDS.MsgID_OnHandleReconnectSucc);
    MessageCenter.addListen(this, this.onRewarded, MessageIDS.MsgID_GetRewardedAds);
  }

  // Videos

  /** Has a video ready. */
  abstract loadAds(placement?: string): void;
  abstract isLoaded(placement?: string): boolean;

  /**
   * Shows a video; `rewarded` is called once when it was watched to its end. The player may have closed the window by
   * then, or left the scene: the reward is his all the same. Where there is no video he may share the game instead, if
   * there are `options` for that.
   */
  abstract showAds(placement: string, rewarded: Award, options?: ShareOptions): void;

  protected expect(award: Award): void {
    this.onAward = award;
  }

  /** There is no video. What asks for a share in its place is loaded for it. */
  protected shareInstead(options?: ShareOptions): void {
    const refuse = () => toast(textOf('Tips.Ads_none_tips'));
    if (!options) refuse();
    else import('./shareInstead').then((found) => found.shareInstead(options), refuse);
  }

  /** A video has ended; only `false` says that it was closed too early. */
  onRewarded(result: unknown): void {
    const award = this.onAward;
    this.onAward = undefined;
    if (result === false) this.isTipFullAds = true;
    else if (award) this.earned.push({ uin: player(), award });
    // Whoever plays with the servers waits until they are back; nobody else would ever hear of them.
    const isOffline = session().isOffline;
    if (!isOffline && this.isInterruptMirvo()) return;
    if (isOffline || MirvoFacade.getCore().isHallFerrinOpened()) this.pay();
    this.tipsFullyShow();
  }

  onReconnectSucc(): void {
    windows().hideLoading();
    this.pay();
    this.tipsFullyShow();
  }

  /** Whether a reward waits for the servers. */
  get hasUnpaid(): boolean {
    return this.earned.some(({ uin }) => uin === player());
  }

  private pay(): void {
    const due = this.earned.filter(({ uin }) => uin === player());
    this.earned = this.earned.filter(({ uin }) => uin !== player());
    for (const { award } of due) attempt(award);
  }

  /** Tells the player, if that is still to be done, why he gets nothing. */
  tipsFullyShow(): void {
    if (!this.isTipFullAds) return;
    this.isTipFullAds = false;
    toast(textOf('Tips.Ads_notFull_tips'));
  }

  /** Whether the connection rests, as it does behind a video; then the player sees that something is awaited. */
  isInterruptMirvo(): boolean {
    const { isInterruptMirvo } = session();
    if (isInterruptMirvo) windows().showLoading({ showDelay: 0, closeTime: PATIENCE });
    else windows().hideLoading();
    return isInterruptMirvo;
  }

  // Who gets offers

  /** Whether videos are shown here at all. */
  isSupport(): boolean {
    if (this.supportStatus !== undefined) return this.supportStatus;
    const key = host.isInstantGame() ? 'MiniFilterAdsCfg' : 'AppFilterAdsCfg';
    const filter = CommonCfgModel.getCommonDataByKey<DeviceFilter>(key);
    // The table may still come.
    if (!filter) return false;
    this.supportStatus = this.isSupportThisAd(filter);
    return this.supportStatus;
  }

  /** Whether a place may offer a video to this device. Callers keep the answer, and give it back the next time. */
  isFilterAds(offer: AdFilter | null | undefined, known?: boolean | null): boolean {
    return known ?? (offer ? this.isSupportThisAd(offer.FilterAdsCfg) : false);
  }

  isSupportThisAd(filter?: DeviceFilter | null): boolean {
    return filter ? isAllowed(filter) : false;
  }

  /** A new player's gifts come before any offer. */
  isNewUserGift(): boolean {
    return DataModelManager.getModel('NewUserActivityModel').isOpen;
  }

  // The pause between two videos

  startCoolDown(): void {
    this.laveCoolDown = AdCoolDownTime;
    this.coolDownInterval ??= clock.setInterval(() => {
      this.laveCoolDown--;
      if (this.laveCoolDown >= 0) return;
      this.stopCoolDownInterval();
      this.loadAds();
    }, 1000);
  }

  stopCoolDownInterval(): void {
    clock.clearInterval(this.coolDownInterval);
    this.coolDownInterval = undefined;
    this.laveCoolDown = 0;
  }

  getCoolDownData(): { coolDownState: boolean; laveCoolDown: number } {
    return { coolDownState: this.laveCoolDown <= 0, laveCoolDown: this.laveCoolDown };
  }

  /** Whether the pause is over; if not, the player is told how long it lasts. */
  checkCoolDown(): boolean {
    const { coolDownState, laveCoolDown } = this.getCoolDownData();
    if (!coolDownState) {
      toast(`${textOf('Tips.Ads_coolCd_tips')} (${laveCoolDown}s)`);
    }
    return coolDownState;
  }

  // Banners and pictures between two matches. A host without them does nothing.

  /** Show a low or a high banner, if the settings have one for this place and mode. */
  loadBannerAds50(_place: SaveAdCount, _mode: AdModeKey): void {}
  loadBannerAds250(_place: SaveAdCount, _mode: AdModeKey): void {}
  closeBannerAds(): void {}
  loadInterstitialAds(): void {}
  showInterstitialAds(_place: SaveAdCount, _game: SaveGameCount): void {}

  // What the places are called. All show the same video, but each is counted by its own name.

  /** That of the daily sign-in. */
  getIdDaily = (): string => this.placements.daily;
  /** That of the lucky wheel, the relief and the lucky bag. */
  getIdLucky = (): string => this.placements.rewarded;
  /** That of the gems. */
  getIdGems = (): string => this.placements.rewarded;
  /** That of the items in games against the computer. */
  getIdComputer = (): string => this.placements.computer;
  /** Those after a match. */
  getIdGameWin = (): string => this.placements.gameWin;
  getIdGameLose = (): string => this.placements.gameLose;
  /** That of the missions. */
  getIdMission = (): string => this.placements.mission;
}
