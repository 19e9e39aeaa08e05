import { type Key, open } from 'lmdb';
import type { Store } from './Store';

export interface ClosableStore extends Store {
  /** Copies everything, as it stands at one moment, into a folder that is empty. */
  backup(folder: string): Promise<void>;
  close(): Promise<void>;
}

/** Another program keeps its players in the folder. Both would pay back the stakes of the other's matches. */
export class FolderInUse extends Error {
  constructor(folder: string, process: number) {
    super(`${folder} is in use by process ${process}`);
  }
}

/**
 * A store in a folder, for one program at a time. One that is killed leaves whole transactions behind. `besideIt` comes who
 * only looks, or changes what the other one reads anew each time.
 */
export function lmdbStore(folder: string, besideIt = false): ClosableStore {
  const database = open<unknown, string>({ path: folder, encoding: 'json' });
  // Whoever has read is listed until he ends, so that of two who come at once one sees the other.
  database.get('');
  database.readerCheck();
  const readers = [...database.readerList().matchAll(/^ *(\d+) /gm)].map(([, id]) => Number(id));
  const other = readers.find((id) => id !== process.pid);
  if (other !== undefined && !besideIt) {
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
    backup: (copy) => database.backup(copy, true),
    close: () => database.close(),
  };
}
