import type { Clock } from '@/base/clock';
import type { Log } from '../log';
import { HomeAllowances } from './HomeAllowances';

/** Characters that one address may bring into the log: a school class that starts, and then a line now and then. */
const PACE = { perSecond: 100, burst: 500_000 };

/** Knows whom the servers serve at this moment, so that nobody can fill the log: whatever happens meanwhile is his doing. */
export class Visits {
  /** Where he is; absent for what the servers do by themselves. */
  address: string | undefined;
  private readonly characters: HomeAllowances;

  constructor(
    clock: Clock,
    private readonly lines: Log,
  ) {
    this.characters = new HomeAllowances(clock, PACE);
  }

  readonly log: Log = (level, line) => {
    if (this.address === undefined || this.characters.take(this.address, line.length))
      this.lines(level, line);
  };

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
