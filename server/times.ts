import type { Clock } from '@/base/clock';
import type { Store } from './store/Store';

const [HOUR, DAY] = [3600, 86_400];
const TODAY = 'day';
/** Where older versions keep it, from their start: when it is there, one has run since this version has looked. */
export const FORMER_TODAY = 'today';
/** Seconds for which a window that was open at midnight can still bring what it shows. */
const LATE = 600;

/** The last moment that games can be told, in 2038. */
export const LAST_MOMENT = 2 ** 31 - 1;

export const secondsOf = (clock: Clock): number => Math.floor(clock.now() / 1000);

/** The days and weeks of the players, by number. They change at the operator's midnight, weeks with Monday. */
export class Calendar {
  /** Seconds by which that midnight comes before the one of UTC. */
  private readonly ahead: number;
  private latest: number;

  constructor(
    private readonly clock: Clock,
    hoursAheadOfUtc: number,
    /** Keeps which day it was. */
    private readonly store?: Store,
  ) {
    this.ahead = hoursAheadOfUtc * HOUR;
    this.latest = store?.get<number>(TODAY) ?? Number.NaN;
  }

  /** A clock that is set right may go back over midnight: what can be had daily does not come twice by that. */
  get today(): number {
    const day = this.dayOf(secondsOf(this.clock));
    if (day !== this.latest && day !== this.latest - 1) {
      this.latest = day;
      this.store?.put(TODAY, day);
    }
    return this.latest;
  }

  /** Who has not taken yet what yesterday brought can still do so. */
  get hasJustBegun(): boolean {
    return secondsOf(this.clock) - this.startOfDay(this.today) < LATE;
  }

  /** Whether a window has been open since yesterday, and can still bring what it shows. */
  isLate(shownDay: number): boolean {
    return this.hasJustBegun && shownDay === this.today - 1;
  }

  get week(): number {
    return Math.floor((this.today + 3) / 7);
  }

  dayOf(seconds: number): number {
    return Math.floor((seconds + this.ahead) / DAY);
  }

  /** In seconds since 1970, as all times. */
  startOfDay(day: number): number {
    return day * DAY - this.ahead;
  }

  startOfWeek(week: number): number {
    return this.startOfDay(week * 7 - 3);
  }
}
