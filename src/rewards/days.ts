/** A day of an activity that gives something every day. */
export type DayState = 'collected' | 'today' | 'later';

/** How a day stands; days count from 1, and bit 0 of `collected` is day 1. A missed day is over, too. */
export function stateOfDay(day: number, today: number, collected: number): DayState {
  if (((collected >>> (day - 1)) & 1) === 1 || today > day) return 'collected';
  return today === day ? 'today' : 'later';
}
