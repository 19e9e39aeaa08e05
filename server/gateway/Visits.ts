import type { Clock } from '@/base/clock';
import { plainLine } from '@/base/names';
import type { Log } from '../log';
import { HomeAllowances } from './HomeAllowances';

/** Characters that one address may bring into the log: a school class that starts, and then a line now and then. */
const PACE = { perSecond: 100, burst: 500_000 };

/** What strangers write commands no terminal that shows it. Errors have several lines. */
const harmless = (text: string) => text.split('\n').map(plainLine).join('\n');

/** Knows whom the servers serve at this moment, so that nobody can fill the log: whatever happens meanwhile is his doing. */
export class Visits {
  /** Where he is; absent for what the servers do by themselves. */
  address: string | undefined;
  readonly log: Log;
  /** For what becomes of coins and orders: no flood of other lines crowds these out. */
  readonly books: Log;

  /** `crowdAt` tells how many times as much as a single player those at an address may have. */
  constructor(clock: Clock, lines: Log, crowdAt: (address: string) => number) {
    const share = (sharesOf = (_address: string) => 1): Log => {
      const characters = new HomeAllowances(clock, PACE);
      return (level, line) => {
        const { address } = this;
        if (address === undefined || characters.take(address, line.length / sharesOf(address)))
          lines(level, harmless(line));
      };
    };
    this.log = share();
    this.books = share(crowdAt);
  }

  /** Serves somebody from an address. */
  of<Result>(address: string, serve: () => Result): Result {
    const before = this.address;
    this.address = address;
    try {
      return serve();
    } finally {
      this.address = before;
    }
  }
}
