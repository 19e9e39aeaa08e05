import { attempt } from '@/base/attempt';

let late = 0;

/**
 * How many seconds ago, within this frame, the event now being told really happened.
 * Whatever is started meanwhile begins that much earlier, so that a chain of short steps
 * keeps its length at any frame rate.
 */
export function lateness(): number {
  return late;
}

/**
 * Tells the game of an event that happened `seconds` before the end of this frame. An error in the callback is
 * reported and stops nothing else of the frame.
 */
export function tellLate(seconds: number, callback: () => void): void {
  const before = late;
  late = seconds;
  attempt(callback);
  late = before;
}
