import type { Clock } from '@/base/clock';

const [HOUR, DAY] = [3600, 86_400];

export const secondsOf = (clock: Clock): number => Math.floor(clock.now() / 1000);

/** The days and weeks of the players, by number. They change at the operator's midnight, weeks with Monday. */
export class Calendar {
  /** Seconds by which that midnight comes before the one of UTC. */
  private readonly ahead: number;

  constructor(
    private readonly clock: Clock,
    hoursAheadOfUtc: number,
  ) {
    this.ahead = hoursAheadOfUtc * HOUR;
  }

  get today(): number {
    return this.dayOf(secondsOf(this.clock));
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
