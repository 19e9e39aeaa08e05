import type { Clock } from '@/base/clock';

const DAY = 86_400;

export const secondsOf = (clock: Clock): number => Math.floor(clock.now() / 1000);

/** Days change at midnight UTC, weeks with Monday. */
export const dayOf = (seconds: number): number => Math.floor(seconds / DAY);
export const weekOf = (seconds: number): number => Math.floor((dayOf(seconds) + 3) / 7);
export const startOfDay = (day: number): number => day * DAY;
