import type { Store } from './Store';

export interface FaithfulStore extends Store {
  /** Within a transaction: has `work` done when that, or one around it, fails after all. */
  whenLost(work: () => void): void;
}

/** A store that tells when something is not kept that looked as if it were. */
export function tellLosses(store: Store): FaithfulStore {
  let waiting: (() => void)[] = [];
  let depth = 0;
  return {
    ...store,
    transaction(work) {
      const first = waiting.length;
      depth++;
      try {
        return store.transaction(work);
      } catch (error) {
        for (const tell of waiting.splice(first)) tell();
        throw error;
      } finally {
        depth--;
        if (depth === 0) waiting = [];
      }
    },
    whenLost: (work) => void waiting.push(work),
  };
}
