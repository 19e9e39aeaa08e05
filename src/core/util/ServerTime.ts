import { clock } from '@/engine';

/** What the server's clock showed, and what the device's clocks showed at that moment. */
let last: { server: number; wall: number; elapsed: number } | undefined;

/** The server's wall clock: the last answer of the server, carried on by the time that has passed since. */
export const ServerTime = {
  /** Ms since 1970; the device's own time until the server has answered. */
  now(): number {
    if (!last) return clock.now();
    // While the device sleeps, only its wall clock goes on; somebody may have set that one back.
    const passed = Math.max(clock.elapsed() - last.elapsed, clock.now() - last.wall);
    return Math.round(last.server + passed);
  },

  set(ms: number): void {
    last = { server: ms, wall: clock.now(), elapsed: clock.elapsed() };
  },
};
