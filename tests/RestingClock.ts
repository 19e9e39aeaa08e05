import type { Clock } from '@/base/clock';

interface Timer {
  due: number;
  /** The length of an interval; absent for a single call. */
  every?: number;
  work: () => void;
  /** Its timer in the other clock, while this one goes. */
  id?: ReturnType<Clock['setTimeout']>;
}

/**
 * Goes with another clock, and can rest: then only the wall time goes on, and no timer comes nearer. So is a device that
 * sleeps; servers that were killed rest for ever.
 */
export class RestingClock implements Clock {
  private rested = 0;
  private since: number | undefined;
  private lastId = 0;
  private readonly timers = new Map<number, Timer>();

  constructor(private readonly other: Clock) {}

  now(): number {
    return this.other.now();
  }

  elapsed(): number {
    return (this.since ?? this.other.elapsed()) - this.rested;
  }

  rest(): void {
    if (this.since !== undefined) return;
    this.since = this.other.elapsed();
    for (const { id } of this.timers.values()) this.other.clearTimeout(id);
  }

  goOn(): void {
    if (this.since === undefined) return;
    this.rested += this.other.elapsed() - this.since;
    this.since = undefined;
    for (const id of this.timers.keys()) this.start(id);
  }

  setTimeout(work: () => void, ms: number): number {
    return this.add({ due: this.elapsed() + Math.max(0, ms || 0), work });
  }

  setInterval(work: () => void, ms: number): number {
    const every = Math.max(1, ms || 0);
    return this.add({ due: this.elapsed() + every, every, work });
  }

  clearTimeout(id: unknown): void {
    this.other.clearTimeout(this.timers.get(id as number)?.id);
    this.timers.delete(id as number);
  }

  clearInterval(id: unknown): void {
    this.clearTimeout(id);
  }

  private add(timer: Timer): number {
    this.timers.set(++this.lastId, timer);
    if (this.since === undefined) this.start(this.lastId);
    return this.lastId;
  }

  private start(id: number): void {
    const timer = this.timers.get(id);
    if (!timer) return;
    const ring = () => {
      if (timer.every) {
        timer.due += timer.every;
        this.start(id);
      } else this.timers.delete(id);
      timer.work();
    };
    timer.id = this.other.setTimeout(ring, timer.due - this.elapsed());
  }
}
