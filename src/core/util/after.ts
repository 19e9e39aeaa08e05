import { call, delay, sequence, world } from '@/engine';

/** Calls back after so many seconds. Unlike a timer it cannot be ended: leaving a match ends all timers. */
export function after(seconds: number, callback: () => void): void {
  world.root.runAction(sequence(delay(seconds), call(callback)));
}
