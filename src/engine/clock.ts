/** Where the game takes its time from. The page has the real one; a test steps its own. */
export interface Clock {
  /** Wall time in ms since 1970. */
  now(): number;
  /** Ms since an arbitrary start; never runs backwards. */
  elapsed(): number;
}

const realClock: Clock = {
  now: () => Date.now(),
  elapsed: () => performance.now(),
};

let current = realClock;

/** The clock that drives frames, actions, sounds and every timer. */
export const clock: Clock = {
  now: () => current.now(),
  elapsed: () => current.elapsed(),
};

/** Replaces the clock; without an argument the real one is back. */
export function setClock(next: Clock = realClock): void {
  current = next;
}
