import type { Clock } from '@/base/clock';

/** Lets somebody do a thing so often a second, and a number of times at once after a rest. */
export class Allowance {
  private left: number;
  private last: number;

  constructor(
    private readonly clock: Clock,
    private readonly perSecond: number,
    private readonly burst: number,
  ) {
    this.left = burst;
    this.last = clock.elapsed();
  }

  /** Whether it may be done once more. */
  take(): boolean {
    const now = this.clock.elapsed();
    this.left = Math.min(this.burst, this.left + ((now - this.last) / 1000) * this.perSecond);
    this.last = now;
    if (this.left < 1) return false;
    this.left--;
    return true;
  }

  /** Whether it has been left alone long enough to be as good as new. */
  get isFull(): boolean {
    return this.left + ((this.clock.elapsed() - this.last) / 1000) * this.perSecond >= this.burst;
  }
}
