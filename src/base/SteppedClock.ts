import type { Clock } from './clock';

interface Timer {
  due: number;
  /** The length of an interval; absent for a single call. */
  every?: number;
  work: () => void;
}

/** A clock that stands still until it is stepped; then every timer runs in its order and at its own time. */
export class SteppedClock implements Clock {
  private gone = 0;
  private lastId = 0;
  private readonly timers = new Map<number, Timer>();

  /** `start` is the wall time at which it begins, in ms since 1970. */
  constructor(private readonly start: number) {}

  now(): number {
    return this.start + this.gone;
  }

  elapsed(): number {
    return this.gone;
  }

  setTimeout(work: () => void, ms: number): number {
    return this.add({ due: this.gone + Math.max(0, ms || 0), work });
  }

  setInterval(work: () => void, ms: number): number {
    const every = Math.max(1, ms || 0);
    return this.add({ due: this.gone + every, every, work });
  }

  clearTimeout(id: unknown): void {
    this.timers.delete(id as number);
  }

  clearInterval(id: unknown): void {
    this.timers.delete(id as number);
  }

  /** Lets so many ms pass. */
  advance(ms: number): void {
    const end = this.gone + ms;
    for (let next = this.earliest(end); next; next = this.earliest(end)) {
      const [id, timer] = next;
      this.gone = Math.max(this.gone, timer.due);
      if (timer.every) timer.due += timer.every;
      else this.timers.delete(id);
      timer.work();
    }
    this.gone = end;
  }

  private add(timer: Timer): number {
    this.timers.set(++this.lastId, timer);
    return this.lastId;
  }

  /** The timer that is due first, if it is due by then; of two at one time the older one. */
  private earliest(end: number): [number, Timer] | undefined {
    let found: [number, Timer] | undefined;
    for (const entry of this.timers) {
      if (entry[1].due <= end && (!found || entry[1].due < found[1].due)) found = entry;
    }
    return found;
  }
}
