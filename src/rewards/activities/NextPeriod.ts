import { clock, type TimerId } from '@/base/clock';

/** Ms after a period's end until the servers know what follows, and between two questions that were not answered. */
const wait = { end: 3000, answer: 30_000 };
/** What a timer can wait at most. */
const LONGEST = 2 ** 31 - 1;

/** Has somebody ask what follows when a period is over, and again until the servers have told it. */
export class NextPeriod {
  private timer: TimerId | undefined;

  constructor(private readonly ask: () => void) {}

  /** It is known what runs now, and for how many ms. */
  isKnown(left: number): void {
    this.askIn(left + wait.end);
  }

  /** Nobody has answered. */
  isUnknown(): void {
    this.askIn(wait.answer);
  }

  private askIn(ms: number): void {
    clock.clearTimeout(this.timer);
    this.timer = clock.setTimeout(this.ask, Math.min(Math.max(0, ms), LONGEST));
  }
}
