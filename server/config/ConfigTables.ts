import { readdirSync, readFileSync } from 'node:fs';
import { servedTables } from '@/protocol/tables';
import { QvHexStrToByteArray } from '@/records/codec';
import { md5 } from '@/records/digests';
import { zipCompress } from '@/records/QvCompress';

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
    const known = servedTables.find((one) => one.id === id);
    const text = known && this.texts.get(known.cfg);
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
