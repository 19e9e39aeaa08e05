import { clock, type TimerId } from '@/base/clock';
import { ServerTime } from '@/core/util/ServerTime';

/** Ms after a period's end until the servers know what follows, and between two questions that were not answered. */
const wait = { end: 3000, answer: 30_000 };
/** Ms between two looks at the servers' time: while a device sleeps no timer comes nearer. */
const LOOK = 60_000;

/** Has somebody ask what follows when a period is over, and again until the servers have told it. */
export class NextPeriod {
  private timer: TimerId | undefined;
  /** When to ask, by the servers' time. */
  private due = 0;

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
    this.due = ServerTime.now() + Math.max(0, ms);
    this.look();
  }

  private look(): void {
    clock.clearTimeout(this.timer);
    const left = this.due - ServerTime.now();
    const next = left > 0 ? () => this.look() : this.ask;
    this.timer = clock.setTimeout(next, Math.min(Math.max(0, left), LOOK));
  }
}
