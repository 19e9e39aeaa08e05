import { type Key, open } from 'lmdb';
import type { Store } from './Store';

export interface ClosableStore extends Store {
  close(): Promise<void>;
}

/** A store in a folder. A killed program leaves whole transactions behind. */
export function lmdbStore(folder: string): ClosableStore {
  const database = open<unknown, string>({ path: folder, encoding: 'json' });
  return {
    get: <Value>(key: string) => database.get(key) as Value | undefined,
    put: (key, value) => void database.putSync(key, value),
    remove: (key) => void database.removeSync(key),
    keys: (prefix) => [...database.getKeys({ start: prefix, end: `${prefix}\uffff` as Key })] as string[],
    transaction: (work) => database.transactionSync(work),
    close: () => database.close(),
  };
}
