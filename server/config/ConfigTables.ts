import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { isWhole, servedTables } from '@/protocol/tables';
import { QvHexStrToByteArray } from '@/records/codec';
import { md5 } from '@/records/digests';
import { zipCompress } from '@/records/QvCompress';
import type { Log } from '../log';
import { DamagedFile } from '../store/checkStore';
import { changesOf } from './changes';

/** A table as it goes out. */
export interface ServedTable {
  id: number;
  /** A zlib stream of its JSON text. */
  zipped: Uint8Array;
  length: number;
  digest: Uint8Array;
}

/** Gives the content of a table by its name. */
type Read = <Table>(name: string) => Table;

/** Files of the game, and those beside this one, which add to them. */
const shippedFolders = ['../../assets/config/', './'].map((place) =>
  fileURLToPath(new URL(place, import.meta.url)),
);

/** The configuration of the game, as rules and clients read it. It follows its files. */
export class ConfigTables {
  private texts: ReadonlyMap<string, string> = new Map();
  private readonly served = new Map<number, ServedTable>();
  /** Each makes what it shows of other tables, and gives what puts that in place. */
  private readonly views: ((read: Read) => () => void)[] = [];
  private readonly haveFilesChanged: () => boolean;

  constructor(
    private readonly log: Log,
    private readonly folders = shippedFolders,
  ) {
    this.haveFilesChanged = changesOf(...folders);
    for (const name of namesIn(folders)) this.change(name, contentOf(name, folders));
  }

  /** The content of a table. */
  read<Table>(name: string): Table {
    return readerOf(this.texts)(name);
  }

  /** Gives what is made of tables, as they stand at each call. */
  view<Value>(make: (read: Read) => Value): () => Value {
    let value = make(readerOf(this.texts));
    this.views.push((read) => {
      const next = make(read);
      return () => {
        value = next;
      };
    });
    return () => value;
  }

  /** Reads the files that have changed. A damaged one is told, and the last good table stays. Tells whether one is new. */
  renew(): boolean {
    if (!this.haveFilesChanged()) return false;
    const changed = namesIn(this.folders).filter((name) => {
      try {
        return this.change(name, contentOf(name, this.folders));
      } catch (error) {
        this.log('error', `the table ${name} stays as it was: ${(error as Error).message}`);
        return false;
      }
    });
    if (changed.length > 0) this.log('warn', `new tables: ${changed.join(', ')}`);
    return changed.length > 0;
  }

  /** Puts a table in place of the last one; throws when nothing can be made of it. Tells whether it is another. */
  change(name: string, content: unknown): boolean {
    const text = JSON.stringify(content);
    if (text === this.texts.get(name)) return false;
    const table = servedTables.find(({ cfg }) => cfg === name);
    if (table && !isWhole(table, content)) throw new Error('it has not the form of its kind');
    const texts = new Map(this.texts).set(name, text);
    const updates = this.views.map((prepare) => prepare(readerOf(texts)));
    for (const update of updates) update();
    this.texts = texts;
    if (table) this.served.delete(table.id);
    return true;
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

function readerOf(texts: ReadonlyMap<string, string>): Read {
  return (name) => {
    const text = texts.get(name);
    if (text === undefined) throw new Error(`there is no table ${name}`);
    return JSON.parse(text);
  };
}

function namesIn(folders: readonly string[]): string[] {
  const files = folders.flatMap((folder) => readdirSync(folder)).filter((name) => name.endsWith('.json'));
  return [...new Set(files.map((name) => path.parse(name).name))];
}

/** What all files of a table hold together. */
function contentOf(name: string, folders: readonly string[]): unknown {
  const files = folders.map((folder) => path.join(folder, `${name}.json`)).filter(existsSync);
  return files.map(readJson).reduce(extended);
}

function readJson(file: string): unknown {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch (error) {
    throw new DamagedFile(file, (error as Error).message);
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
