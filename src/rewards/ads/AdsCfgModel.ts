import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import type { AdModeKey } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { Version } from '@/core/util/Version';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type DeviceFilter, isAllowed } from './deviceFilter';

/** Whether, and how often, something is shown in one place. */
interface Slot {
  isOpen: boolean;
  /** Shown without limit. */
  isResident: boolean;
  /** Times a day. */
  showCount: number;
  /** Matches between two times. */
  intervalInnings?: number;
}

type Switch = { isOpen: boolean };
type Slots<Mode extends string = `${AdModeKey}`> = Partial<Record<Mode, Slot>>;
type Between = Switch & Slots<'computerGame' | 'localGame'> & { main?: Slots };

interface AdCfg {
  /** Pictures between two matches, in the application and in the Instant Games host. */
  Interstitial?: Switch & { app?: Between; mini?: Between; appFilterAds?: DeviceFilter };
  /** Strips, low ones where a match is set up, and high ones where it is left. */
  Banner?: Switch & { select?: Switch & Slots; exit?: Switch & Slots; filterAds?: DeviceFilter };
  /** Players and versions for whom everything is open. */
  SpecialCtlr?: { uinShowList?: (number | string)[]; versionShowList?: string[] };
}

let settings: AdCfg = {};

function isSpecial(): boolean {
  const { uinShowList = [], versionShowList = [] } = settings.SpecialCtlr ?? {};
  if (uinShowList.length > 0) {
    return uinShowList.map(String).includes(String(MirvoFacade.getCore().playerInfo.uin));
  }
  return versionShowList.some((part) => part !== '' && Version.Current.VersionName.includes(part));
}

/** A part of the settings, if it is switched on. */
const open = <Part extends Switch>(part?: Part): Part | undefined =>
  part && (part.isOpen || isSpecial()) ? part : undefined;

function isDue(slot: Slot | undefined, shown: number, games?: number): boolean {
  if (DataModelManager.getModel('NewUserActivityModel').isOpen) return false;
  const found = open(slot);
  if (!found || found.isResident) return found !== undefined;
  const interval = found.intervalInnings ?? 0;
  return shown < found.showCount && (interval === 0 || interval <= (games ?? 0));
}

const between = () => open(open(settings.Interstitial)?.[host.isInstantGame() ? 'mini' : 'app']);
const isSupported = (filter?: DeviceFilter) => (filter && isAllowed(filter)) || isSpecial();

/** Where banners, and pictures between two matches, are shown. Until the settings have come nowhere. */
export const AdsCfgModel = {
  loadAdsSetting(done?: () => void): void {
    loadTable<AdCfg[]>(ConstDefine.ConfigsType.AdCfg, ([first = {}]) => {
      settings = first;
      done?.();
    });
  },

  getAdsDataByKey<Key extends keyof AdCfg>(key: Key): AdCfg[Key] | null {
    return settings[key] ?? null;
  },

  isOpenInterstitialAd: (): boolean => open(settings.Interstitial) !== undefined,
  isOpenBannerAd: (): boolean => open(settings.Banner) !== undefined,

  isSupportInterstitialAd: (): boolean =>
    AdsCfgModel.isOpenInterstitialAd() && isSupported(settings.Interstitial?.appFilterAds),
  isSupportBannerAd: (): boolean => AdsCfgModel.isOpenBannerAd() && isSupported(settings.Banner?.filterAds),

  /** Whether a picture is due in the lobby, or during a match; `games` were played since the last one. */
  isOpenAdInMain: (mode: AdModeKey, shown = 0, games = 0): boolean =>
    isDue(between()?.main?.[mode], shown, games),
  isOpenAdInGame: (mode: AdModeKey.ComputerGame | AdModeKey.LocalGame, shown = 0, games = 0): boolean =>
    isDue(between()?.[mode], shown, games),

  /** Whether a high or a low banner is due. */
  isOpenAdInExit: (mode: AdModeKey, shown = 0): boolean =>
    isDue(open(open(settings.Banner)?.exit)?.[mode], shown),
  isOpenAdInSelect: (mode: AdModeKey, shown = 0): boolean =>
    isDue(open(open(settings.Banner)?.select)?.[mode], shown),
};
