import { execFile } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { type Key, open } from 'lmdb';
import { FORMER_TODAY } from '../times';
import type { Store } from './Store';

export interface ClosableStore extends Store {
  /** Copies everything, as it stands at one moment, into a folder that is empty. The signal ends it half done. */
  backup(folder: string, signal: AbortSignal): Promise<unknown>;
  close(): Promise<void>;
}

/** Another program keeps its players in the folder. Both would pay back the stakes of the other's matches. */
export class FolderInUse extends Error {
  constructor(folder: string, process: number) {
    super(`${folder} is in use by process ${process}`);
  }
}

/** The number of the program whose store it is. */
const OWNER = 'owner';
const COPIER = fileURLToPath(new URL('./copyAll.mjs', import.meta.url));

/**
 * A store in a folder, for one program at a time. One that is killed leaves whole transactions behind. `besideIt` comes who
 * only looks, or changes what the other one reads anew each time.
 */
export function lmdbStore(folder: string, besideIt = false): ClosableStore {
  const database = open<unknown, string>({ path: folder, encoding: 'json' });
  // Whoever has read is listed until he ends.
  database.get('');
  const takeOver = () => {
    database.readerCheck();
    const readers = [...database.readerList().matchAll(/^ *(\d+) /gm)].map(([, id]) => Number(id));
    // An older version names nobody, and leaves the name of who was there before.
    const owner = database.doesExist(FORMER_TODAY) ? undefined : database.get(OWNER);
    const other = readers.find((id) => id !== process.pid && (owner === undefined || id === owner));
    if (other === undefined && owner !== process.pid) database.putSync(OWNER, process.pid);
    return other;
  };
  const other = besideIt ? undefined : database.transactionSync(takeOver);
  if (other !== undefined) {
    void database.close();
    throw new FolderInUse(folder, other);
  }
  return {
    get: <Value>(key: string) => database.get(key) as Value | undefined,
    has: (key) => database.doesExist(key),
    put: (key, value) => void database.putSync(key, value),
    remove: (key) => void database.removeSync(key),
    keys: (prefix, limit) =>
      [...database.getKeys({ start: prefix, end: `${prefix}\uffff` as Key, limit })] as string[],
    transaction: (work) => database.transactionSync(work),
    backup: (copy, signal) => promisify(execFile)(process.execPath, [COPIER, folder, copy], { signal }),
    close: () => database.close(),
  };
}
