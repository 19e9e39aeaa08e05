export type TimerId = ReturnType<typeof globalThis.setTimeout> | number;

/** Where everything takes its time from. The page and the server have the real one; a test steps its own. */
export interface Clock {
  /** Wall time in ms since 1970. */
  now(): number;
  /** Ms since an arbitrary start; never runs backwards. */
  elapsed(): number;
  /** Timers that also run while no frame is drawn, as long as the host lets them. */
  setTimeout(work: () => void, ms: number): TimerId;
  clearTimeout(id: TimerId | undefined): void;
  setInterval(work: () => void, ms: number): TimerId;
  clearInterval(id: TimerId | undefined): void;
}

const realClock: Clock = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
  setTimeout: (work, ms) => globalThis.setTimeout(work, ms),
  clearTimeout: (id) => globalThis.clearTimeout(id),
  setInterval: (work, ms) => globalThis.setInterval(work, ms),
  clearInterval: (id) => globalThis.clearInterval(id),
};

let current = realClock;

/** The clock that drives frames, actions, sounds, connections and every timer. */
export const clock: Clock = {
  now: () => current.now(),
  elapsed: () => current.elapsed(),
  setTimeout: (work, ms) => current.setTimeout(work, ms),
  clearTimeout: (id) => current.clearTimeout(id),
  setInterval: (work, ms) => current.setInterval(work, ms),
  clearInterval: (id) => current.clearInterval(id),
};

/** Replaces the clock, or the named parts of it; without an argument the real one is back. */
export function setClock(next: Partial<Clock> = {}): void {
  // Bound, so that a clock may also be an object of a class.
  const own = Object.fromEntries(
    Object.keys(realClock)
      .map((name) => [name, next[name as keyof Clock]] as const)
      .filter(([, part]) => part)
      .map(([name, part]) => [name, part?.bind(next)]),
  );
  current = { ...realClock, ...own };
}
