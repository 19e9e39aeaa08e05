import { clock } from '@/engine';

let time: number | undefined;

/** The server's wall clock: the last answer of the server, carried on by the frames since. */
export const ServerTime = {
  /** Ms since 1970; the device's own time until the server has answered. */
  now(): number {
    time ??= clock.now();
    return time;
  },

  set(ms: number): void {
    time = ms;
  },

  /** Once a frame, with the frame time in seconds. */
  advance(dt: number): void {
    time = ServerTime.now() + Math.round(1000 * dt);
  },
};
