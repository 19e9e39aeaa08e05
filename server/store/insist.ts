import type { Clock } from '@/base/clock';
import type { Log } from '../log';
import type { FaithfulStore } from './tellLosses';

/** Ms until the next try, which doubles up to the longest. */
const pauses = { first: 1000, longest: 60_000 };

/**
 * Does what players have a right to: a store that takes nothing is asked again until it does. `work` hears whether it
 * is late.
 */
export function insist(
  servers: { store: FaithfulStore; clock: Clock; log: Log },
  work: (isLate: boolean) => void,
  pause = pauses.first,
): void {
  const { store, clock, log } = servers;
  const tryAgain = () =>
    clock.setTimeout(() => insist(servers, work, Math.min(2 * pause, pauses.longest)), pause);
  try {
    store.transaction(() => {
      store.whenLost(tryAgain);
      work(pause > pauses.first);
    });
  } catch (error) {
    log('error', `a payment is not kept, and tried again: ${(error as Error).stack}`);
  }
}
