import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';

/** One icon of the lobby's column: which activity, for whom and when. */
export interface InletRow {
  /** Place in the column, from 1. */
  index: number;
  /** Values of `ClientType`, with commas between them; 0 stands for all. */
  client_type?: string;
  fb_min_version?: string;
  fb_max_version?: string;
  android_min_version?: string;
  android_max_version?: string;
  aticity_type: string;
  /** Local time of the device, as in "2023-04-01 00:00:00". */
  start_time?: string;
  end_time?: string;
}

/** How the icons of an activity look; the texts and pictures of each language have a member of their own. */
export interface InletType {
  type: string;
  PrefabName: string;
  [text: `name_${string}` | `icon_url_${string}`]: string | undefined;
}

interface InletTable {
  inlet_config: InletRow[];
  aticity_type_Info: InletType[];
}

let rows: InletRow[] = [];
const types = new Map<string, InletType>();

/** The activities that have an icon in the lobby. */
export const ActivityInletModel = {
  loadActivityInletSetting(done?: () => void): void {
    loadTable<InletTable>(ConstDefine.ConfigsType.ActivityInletCfg, (table) => {
      rows = table.inlet_config;
      for (const info of table.aticity_type_Info) types.set(info.type, info);
      done?.();
    });
  },

  getActivity: (): readonly InletRow[] => rows,
  getAticityTypeInfo: (type: string): InletType | undefined => types.get(type),
};
