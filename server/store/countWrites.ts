import type { Store } from './Store';

export interface Counted {
  /** Records that have been written since it was opened. */
  readonly writes: number;
}

/** A store that knows how much work it had: writing takes longer than all else. */
export function countWrites<Kind extends Store>(store: Kind): Kind & Counted {
  let writes = 0;
  return {
    ...store,
    put: (key, value) => {
      writes++;
      store.put(key, value);
    },
    remove: (key) => {
      writes++;
      store.remove(key);
    },
    get writes() {
      return writes;
    },
  };
}
