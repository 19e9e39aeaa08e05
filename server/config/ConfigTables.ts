import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { configTables, isWhole, servedTables } from '@/protocol/tables';
import { QvHexStrToByteArray } from '@/records/codec';
import { md5 } from '@/records/digests';
import { zipCompress } from '@/records/QvCompress';
import type { Log } from '../log';
import { DamagedTable } from '../store/checkStore';
import type { Store } from '../store/Store';
import { changesOf } from './changes';
import { gapIn, lostIn } from './gaps';
import { checkNumbers } from './numbers';

/** A table as it goes out. */
export interface ServedTable {
  id: number;
  /** A zlib stream of its JSON text. */
  zipped: Uint8Array;
  length: number;
  digest: Uint8Array;
}

/** Bytes that the tables of one answer may take: it travels in one frame, whose length has 16 bits. */
export const MOST_BYTES = 60_000;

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

  /** The store has the last good tables, for a start that finds damaged ones. */
  constructor(
    private readonly log: Log,
    private readonly store: Store,
    private readonly folders = shippedFolders,
  ) {
    this.haveFilesChanged = changesOf(...folders);
    for (const name of this.names) {
      try {
        this.change(name, contentOf(name, folders));
      } catch (error) {
        const good = this.lastGood(name);
        if (good === undefined) throw error;
        this.change(name, JSON.parse(good));
        this.tellLastGood(name, error);
      }
    }
  }

  has(name: string): boolean {
    return this.texts.has(name);
  }

  /** The content of a table. */
  read<Table>(name: string): Table {
    return readerOf(this.texts)(name);
  }

  /** Gives what is made of tables, as they stand at each call. */
  view<Value>(make: (read: Read) => Value): () => Value {
    let value = this.makeFirst(make);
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
    const changed = this.names.filter((name) => {
      try {
        return this.change(name, contentOf(name, this.folders));
      } catch (error) {
        this.log('error', `the table ${name} stays as it was: ${(error as Error).message}`);
        return false;
      }
    });
    if (changed.length > 0) this.log('warn', `new tables: ${changed.join(', ')}`);
    this.keepGood();
    return changed.length > 0;
  }

  /** Has the next start know the tables that all could read. */
  keepGood(): void {
    this.store.transaction(() => {
      for (const [name, text] of this.texts) {
        if (text !== this.lastGood(name)) this.store.put(goodKey(name), text);
      }
    });
  }

  /** Puts a table in place of the last one; throws when nothing can be made of it. Tells whether it is another. */
  change(name: string, content: unknown): boolean {
    const text = JSON.stringify(content);
    if (text === this.texts.get(name)) return false;
    const table = servedTables.find(({ cfg }) => cfg === name);
    const texts = new Map(this.texts).set(name, text);
    try {
      if (table && !isWhole(table, content)) throw new Error('it has not the form of its kind');
      if (table) checkLength(text);
      const updates = this.views.map((prepare) => prepare(readerOf(texts)));
      for (const update of updates) update();
    } catch (error) {
      throw this.explained(name, content, error);
    }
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

  /** All that there are files of, and those that have lost theirs. */
  private get names(): string[] {
    const known = Object.values(configTables).map(({ cfg }) => cfg);
    const lost = known.filter((name) => this.texts.has(name) || this.lastGood(name) !== undefined);
    return [...new Set([...namesIn(this.folders), ...lost])];
  }

  private lastGood(name: string): string | undefined {
    return this.store.get(goodKey(name));
  }

  private tellLastGood(name: string, error: unknown): void {
    this.log('error', `the last good table ${name} is used: ${(error as Error).message}`);
  }

  /** Why nothing can be made of a table, with what it lacks: who needs that does not know where it stands. */
  private explained(name: string, content: unknown, error: unknown): Error {
    const gap = gapIn(content) ?? lostIn(JSON.parse(this.lastGood(name) ?? 'null'), content);
    const { message } = error as Error;
    return new Error(gap ? `${gap}: ${message}` : message);
  }

  /** When nothing can be made of the tables, those that have changed since the last start are to blame: one, or all. */
  private makeFirst<Value>(make: (read: Read) => Value): Value {
    try {
      return make(readerOf(this.texts));
    } catch (error) {
      const changed = [...this.texts.keys()].filter((name) => {
        const good = this.lastGood(name);
        return good !== undefined && good !== this.texts.get(name);
      });
      for (const suspects of [...changed.map((name) => [name]), changed]) {
        const good = suspects.map((name) => [name, this.lastGood(name) ?? ''] as const);
        try {
          const value = make(readerOf(new Map([...this.texts, ...good])));
          const faults = suspects.map(
            (name) => [name, this.explained(name, this.read(name), error)] as const,
          );
          for (const [name, text] of good) this.change(name, JSON.parse(text));
          for (const [name, fault] of faults) this.tellLastGood(name, fault);
          return value;
        } catch {
          // Another one is damaged.
        }
      }
      throw new DamagedTable('a table', (error as Error).message);
    }
  }
}

/** One that fits into no answer would reach nobody. */
function checkLength(text: string): void {
  const length = Buffer.byteLength(text) > MOST_BYTES ? zipCompress(text).length : 0;
  if (length > MOST_BYTES)
    throw new Error(
      `it is too long, with ${length} bytes of ${MOST_BYTES} when packed: take out what is over`,
    );
}

const goodKey = (name: string) => `table/${name}`;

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
  if (files.length === 0) throw new Error('its file is missing');
  return files.map((file) => readJson(name, file)).reduce(extended);
}

function readJson(name: string, file: string): unknown {
  try {
    const content = JSON.parse(readFileSync(file, 'utf8'));
    checkNumbers(name, content);
    return content;
  } catch (error) {
    throw new DamagedTable(file, (error as Error).message);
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
