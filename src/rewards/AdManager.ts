import type { AdModeKey, SaveAdCount } from '@/core/const/PublicEnum';

/** The advertisements. A plain page shows none. */
class AdController {
  /** The running local game was loaded: its end counts for no advertisement. */
  isSaveGame = false;

  /** Placements of the computer games, and of the lucky wheel. */
  getIdComputer(): string {
    return '';
  }
  getIdLucky(): string {
    return '';
  }

  /** Has a video ready. */
  loadAds(_placement: string): void {}
  /** Show a low or a high banner, if the configuration has one for this place and mode. */
  loadBannerAds50(_place: SaveAdCount, _mode: AdModeKey): void {}
  loadBannerAds250(_place: SaveAdCount, _mode: AdModeKey): void {}
  closeBannerAds(): void {}
}

const controller = new AdController();

export const AdManager = { getInstance: () => controller };
