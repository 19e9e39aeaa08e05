import type { AdModeKey, SaveAdCount } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { GameNode } from '@/engine';
import { EM_SHOW_TYPE } from '@/protocol/lobby/activityCenter';

/** Models and versions for which a video is not offered. */
export interface AdFilter {
  FilterAdsCfg?: { modelVersion: object; model: object; gameVersion: string[] };
}

/** What takes the place of a video that cannot be shown. */
export interface AdOptions {
  /** A value of `ShareSubTypes`. */
  shareType?: number;
  shareNode?: GameNode;
  /** Address of a picture. */
  shareImage?: string;
  /** The game was shared instead. */
  shareFinish?: () => void;
  adFailFun?: () => void;
  /** Called before the player is asked to share instead, and when he does not want to. */
  actionFun?: () => void;
  cancelShareFun?: () => void;
}

/** Names under which the offers of a video are counted. */
export const AdConfirmKey = { COMPUTER_AUTO: 'COMPUTER_AUTO' } as const;

/** The advertisements. A plain page shows none. */
class AdController {
  /** The running local game was loaded: its end counts for no advertisement. */
  isSaveGame = false;
  /** Which advertisement the last match has left for the lobby; null for none. */
  gameAdKey: number | null = null;
  showAdKey: number | null = null;
  modeAdKey: string | null = null;

  /** Placements of the computer games, and of the lucky wheel. */
  getIdComputer(): string {
    return '';
  }
  getIdLucky(): string {
    return '';
  }
  /** That of the daily sign-in. */
  getIdDaily(): string {
    return '';
  }
  /** That of the gems. */
  getIdGems(): string {
    return '';
  }
  /** That of the missions. */
  getIdMission(): string {
    return '';
  }

  /** Whether this device shows videos, and whether one may be offered with this configuration. */
  isSupport(): boolean {
    return false;
  }
  isFilterAds(_config: AdFilter): boolean {
    return false;
  }
  /** A new player's gifts come before any offer. */
  isNewUserGift(): boolean {
    return DataModelManager.getModel('NewUserActivityModel').showType !== EM_SHOW_TYPE.EM_SHOW_TYPE_CLOSE;
  }

  /** Has a video ready. */
  loadAds(_placement: string): void {}
  isLoaded(_placement: string): boolean {
    return false;
  }
  /** Shows a video; `rewarded` is called when it was watched to its end. */
  showAds(_placement: string, _rewarded: () => void, options: AdOptions = {}): void {
    options.adFailFun?.();
  }
  /** Show a low or a high banner, if the configuration has one for this place and mode. */
  loadBannerAds50(_place: SaveAdCount, _mode: AdModeKey): void {}
  loadBannerAds250(_place: SaveAdCount, _mode: AdModeKey): void {}
  closeBannerAds(): void {}
}

const controller = new AdController();

export const AdManager = { getInstance: () => controller };
