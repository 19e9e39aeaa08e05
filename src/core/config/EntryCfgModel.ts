import { ConstDefine } from '../const/ConstDefine';
import { ClientType, EntryType } from '../const/PublicEnum';
import { GetClienType } from '../util/clientType';
import { ServerTime } from '../util/ServerTime';
import { loadTable } from './loadTable';

/** A tile of the lobby that opens a kind of play. */
export interface EntryRow {
  /** 1 and 2 stand in the first row, higher ones in the scrolling second row. */
  EntryIndex: number;
  EntryType: EntryType;
  ClientType: ClientType;
  /** Badge; 0 for none. */
  Tag: number;
  /** 0: never shown; 1: no bound; else a date such as "2023/03/08" or ms since 1970. */
  ShowStartTime: number | string;
  ShowEndTime: number | string;
}

const tilePrefabs: Record<EntryType, string> = {
  [EntryType.power]: 'InentPower',
  [EntryType.classlc]: 'InentClasslc',
  [EntryType.friends]: 'InentFriends',
  [EntryType.mini]: 'InentMiniMap',
  [EntryType.offline]: 'InentOffline',
};

let rows: EntryRow[] = [];

export const EntryCfgModel = {
  /** Calls back when the tiles for this client are known. */
  loadEntrySetting(callback?: () => void): void {
    loadTable<EntryRow[]>(ConstDefine.ConfigsType.EntryCfg, (table) => {
      rows = table.filter(isForThisClient);
      callback?.();
    });
  },

  /** The tiles of this moment. */
  getEntryCfgData(): EntryRow[] {
    return rows.filter(isShownNow);
  },

  /** Name of a tile's prefab, or its whole path; empty for an unknown kind. */
  getEntryItemUrl(entryType: EntryType, withFolder = false): string {
    const name = tilePrefabs[entryType] ?? '';
    return name && withFolder ? `prefabs/EntranceGame/${name}` : name;
  },
};

function isForThisClient(row: EntryRow): boolean {
  const client = GetClienType();
  if (row.ClientType === ClientType.All || row.ClientType === client) return true;
  return row.ClientType === ClientType.FB && (client ?? ClientType.All) <= ClientType.FbIos;
}

function isShownNow({ ShowStartTime: start, ShowEndTime: end }: EntryRow): boolean {
  const now = ServerTime.now();
  if (Number(start) === 0 || Number(end) === 0) return false;
  return !(Number(start) !== 1 && now < timeOf(start)) && !(Number(end) !== 1 && now >= timeOf(end));
}

function timeOf(bound: number | string): number {
  const ms = Number(bound);
  return Number.isNaN(ms) ? new Date(bound).getTime() : ms;
}
