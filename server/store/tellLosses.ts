import type { Store } from './Store';

export interface FaithfulStore extends Store {
  /** Within a transaction: has `work` done when that, or one around it, fails after all. */
  whenLost(work: () => void): void;
  /** Has `work` done when all that was changed so far is kept; never when it fails. */
  whenKept(work: () => void): void;
}

/** A store that tells when something is not kept that looked as if it were. */
export function tellLosses(store: Store): FaithfulStore {
  let waiting: { lost?: () => void; kept?: () => void }[] = [];
  let depth = 0;
  return {
    ...store,
    transaction(work) {
      const first = waiting.length;
      let done: typeof waiting = [];
      depth++;
      try {
        const result = store.transaction(work);
        if (depth === 1) done = waiting;
        return result;
      } catch (error) {
        for (const { lost } of waiting.splice(first)) lost?.();
        throw error;
      } finally {
        depth--;
        if (depth === 0) waiting = [];
        for (const { kept } of done) kept?.();
      }
    },
    whenLost: (lost) => void waiting.push({ lost }),
    whenKept(kept) {
      if (depth > 0) waiting.push({ kept });
      else kept();
    },
  };
}
