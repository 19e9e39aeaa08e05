import { SteppedClock } from '@/base/SteppedClock';

/** The time of the whole game, its connections and their servers. */
export const time = new SteppedClock(Date.UTC(2027, 0, 15, 12));
