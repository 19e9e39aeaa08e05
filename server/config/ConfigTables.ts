import { readdirSync, readFileSync } from 'node:fs';
import { QvHexStrToByteArray } from '@/records/codec';
import { md5 } from '@/records/digests';
import { zipCompress } from '@/records/QvCompress';

/** The tables that clients ask for, by number: the file of each. */
const files: Readonly<Record<number, string>> = {
  1000: 'UpgradeCfg',
  1001: 'TarvoCommonCfg',
  1002: 'RoomCfg',
  1003: 'PlayerLevelCfg',
  1005: 'LocalPushCfg',
  1006: 'GoodsCfg',
  1007: 'OfflineProbability',
  1008: 'PlayerScoreCfg',
  1009: 'StateConfig',
  1010: 'BubbleConfig',
  1011: 'ShopCfg',
  1012: 'CharmGift',
  1013: 'AdCfg',
  1014: 'RoomCfg_1.6.7',
  1015: 'EntryCfg',
  1016: 'GrandPrixCfg',
  1017: 'PopGiftBagCfg',
  1018: 'CgiUrlCfg',
  1019: 'TARVOActivityInletConfig',
  1020: 'TARVOInsufficientCoinConfig',
  1030: 'AnnouncementCfg',
};

/** A table as it goes out. */
export interface ServedTable {
  id: number;
  /** A zlib stream of its JSON text. */
  zipped: Uint8Array;
  length: number;
  digest: Uint8Array;
}

/** Files of the game, and those beside this one, which add to them. */
const folders = [new URL('../../assets/config/', import.meta.url), new URL('./', import.meta.url)];

/** The configuration of the game, as rules and clients read it. */
export class ConfigTables {
  private readonly texts = new Map<string, string>();
  private readonly served = new Map<number, ServedTable>();

  constructor() {
    for (const folder of folders) {
      for (const file of readdirSync(folder).filter((name) => name.endsWith('.json'))) {
        const content: unknown = JSON.parse(readFileSync(new URL(file, folder), 'utf8'));
        const name = file.slice(0, -'.json'.length);
        const shipped = this.texts.get(name);
        this.texts.set(name, JSON.stringify(shipped ? extended(JSON.parse(shipped), content) : content));
      }
    }
  }

  /** The content of a file. */
  read<Table>(name: string): Table {
    const text = this.texts.get(name);
    if (text === undefined) throw new Error(`there is no table ${name}`);
    return JSON.parse(text);
  }

  /** A table as clients get it; nothing when there is none of this number. */
  serve(id: number): ServedTable | undefined {
    const text = this.texts.get(files[id] ?? '');
    if (text === undefined) return undefined;
    let table = this.served.get(id);
    if (!table) {
      const length = new TextEncoder().encode(text).length;
      table = { id, zipped: zipCompress(text), length, digest: QvHexStrToByteArray(md5(text)) };
      this.served.set(id, table);
    }
    return table;
  }
}

/**
 * A table with what the servers add: lists get longer, and members win over those of the same name. A table that is
 * one record in a list stays one.
 */
function extended(shipped: unknown, more: unknown): unknown {
  if (Array.isArray(shipped) && Array.isArray(more)) {
    return shipped.length === 1 ? [extended(shipped[0], more[0])] : [...shipped, ...more];
  }
  if (!isObject(shipped) || !isObject(more)) return more;
  const members = Object.entries(more).map(([name, value]) => [name, extended(shipped[name], value)]);
  return { ...shipped, ...Object.fromEntries(members) };
}

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
