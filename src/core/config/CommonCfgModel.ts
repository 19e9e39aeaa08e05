import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ConstDefine } from '../const/ConstDefine';
import { looselyEqual } from '../util/SelfMap';
import { textOf } from '../util/textOf';
import { LocalConfigLoader } from './LocalConfigLoader';
import { loadTable } from './loadTable';

/** A web page shown as an icon of the lobby for some days. */
export interface ActivityRecord {
  isOpen: boolean;
  name: string;
  /** Addresses of the picture and the page. */
  icon: string;
  url: string;
  /** Local time, as in "2019-11-15" and "7:00:00". */
  start_date: string;
  start_time: string;
  end_date: string;
  end_time: string;
  toolBarOffset: number;
  description?: string;
  ParamExplain?: string;
  uinShowList?: (number | string)[];
  versionShowList?: string[];
  filterVersionList?: string[];
}

type CommonRecord = Record<string, unknown>;

let record: CommonRecord = {};

/** The common table: the switches and values that nearly every feature reads. */
export const CommonCfgModel = {
  /** Calls back when the table is there. */
  loadCommonSetting(callback?: () => void): void {
    loadTable<CommonRecord[]>(ConstDefine.ConfigsType.TarvoCommonCfg, ([first = {}]) => {
      record = first;
      callback?.();
    });
  },

  /** A member of the table; null when it is absent, 0, false or empty. */
  getCommonDataByKey<Value>(key: string): Value | null {
    return (record[key] as Value) || null;
  },

  /** A member of the table. When it is absent, the shipped table is loaded and fills the gaps for the next time. */
  getCommonByKey<Value>(key: string): Value | undefined {
    if (record[key] === undefined) fillFromShipped();
    return record[key] as Value | undefined;
  },

  getActivityData(): ActivityRecord | undefined {
    return record.TarvoActivityConfig as ActivityRecord | undefined;
  },

  /** Whether an activity is open now. */
  isShowActivity(activity?: ActivityRecord): boolean {
    if (!activity?.isOpen) return false;
    const now = clock.now();
    return (
      localTime(activity.start_date, activity.start_time) <= now &&
      now <= localTime(activity.end_date, activity.end_time)
    );
  },

  /** What a stake window says of rooms that pay for captures; empty for the others. */
  getKickRewardTagText(sceneId: number | string): string {
    const reward = record.KickPlayerReward as { sceneId: (number | string)[] } | undefined;
    const pays = reward?.sceneId.some((id) => looselyEqual(id, sceneId));
    return pays ? textOf('label_text.Game_Common_Tip1') : '';
  },
};

function fillFromShipped(): void {
  LocalConfigLoader.loadConfig<CommonRecord[]>(`config/${ConstDefine.ConfigsType.TarvoCommonCfg.cfg}`).then(
    ([shipped]) => {
      record = { ...shipped, ...record };
    },
    (error) => MirvoFacade.getLogger().error(`no shipped common table: ${error}`),
  );
}

/** Ms since 1970 of a date such as "2019-12-2" and a time such as "7:00:00"; NaN when they are none. */
function localTime(date: string, time: string): number {
  const [year = Number.NaN, month = Number.NaN, day = Number.NaN] = date.split('-').map(Number);
  const [hour, minute, second] = time.split(':').map(Number);
  return new Date(year, month - 1, day, hour, minute, second).getTime();
}
