import { clock, reportError } from '@/engine';

interface Timer {
  key: number;
  /** Seconds from one call to the next. */
  seconds: number;
  /** When it is due, in ms of the running clock. */
  end: number;
  /** Calls still to come, the next one included. */
  callsLeft: number;
  run: () => void;
  removed: boolean;
}

/**
 * The game's one timer service. Timers fire inside `update`, in the order in which they were made, and
 * outlive scene changes. After a long pause a due timer fires once, not once for each missed period.
 */
class TimerService {
  private timers: Timer[] = [];
  private byKey = new Map<number, Timer>();
  private nextKey = 1;

  /** Calls back once; with 0 seconds at once, without the argument, and the result is -1. */
  addTimeCallBack<Argument>(
    seconds: number,
    callback: (argument: Argument) => unknown,
    argument?: Argument,
  ): number {
    if (seconds === 0) {
      (callback as () => unknown)();
      return -1;
    }
    return this.add(seconds, 1, () => callback(argument as Argument));
  }

  /** Calls back every so many seconds until it is removed. */
  addAlwayTimeCallBack<Argument>(
    seconds: number,
    callback: (argument: Argument) => unknown,
    argument?: Argument,
  ): number {
    return this.add(seconds, Number.POSITIVE_INFINITY, () => callback(argument as Argument));
  }

  /** Calls back as often as the first value of the list says, at least once. */
  addCountTimeCallBack<Argument extends [count: number, ...rest: unknown[]]>(
    seconds: number,
    callback: (argument: Argument) => unknown,
    argument: Argument,
  ): number {
    return this.add(seconds, argument[0], () => callback(argument));
  }

  /** Ends a timer; an unknown key does no harm. */
  removeTimeCallBack(key: number): number {
    const timer = this.byKey.get(key);
    if (timer) timer.removed = true;
    return 0;
  }

  removeAllTimeCallBack(): void {
    for (const timer of this.timers) timer.removed = true;
    this.timers = [];
    this.byKey.clear();
  }

  /** The tick, once a frame. Timers made by a callback are looked at in the same tick. */
  update(): void {
    this.dropRemoved();
    const timers = this.timers;
    let now = clock.elapsed();
    for (let i = 0; i < timers.length; i++) {
      const timer = timers[i] as Timer;
      if (timer.removed || now < timer.end) continue;
      timer.callsLeft--;
      try {
        timer.run();
      } catch (error) {
        reportError(error);
      }
      now = clock.elapsed();
      if (timer.callsLeft > 0) timer.end = now + timer.seconds * 1000;
      else timer.removed = true;
    }
  }

  private add(seconds: number, calls: number, run: () => void): number {
    const key = this.nextKey++;
    const timer = {
      key,
      seconds,
      end: clock.elapsed() + seconds * 1000,
      callsLeft: calls,
      run,
      removed: false,
    };
    this.timers.push(timer);
    this.byKey.set(key, timer);
    return key;
  }

  private dropRemoved(): void {
    if (!this.timers.some((timer) => timer.removed)) return;
    this.timers = this.timers.filter((timer) => {
      if (timer.removed) this.byKey.delete(timer.key);
      return !timer.removed;
    });
  }
}

export const TimerManager = new TimerService();
