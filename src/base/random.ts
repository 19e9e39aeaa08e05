let source: () => number = Math.random;

/** The one source of chance: a number from 0 up to, but not including, 1. */
export function random(): number {
  return source();
}

/** A whole number from `low` to `high`, both included. */
export function randomInt(low: number, high: number): number {
  return low + Math.floor(source() * (high - low + 1));
}

/** Asked for in one go: small requests cost as much as this one. */
const pool = new Uint8Array(4096);
let used = pool.length;

/** Bytes that nobody can guess; from a replaced source they are as repeatable as everything else. */
export function randomBytes(count: number): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(count);
  if (source !== Math.random) return bytes.map(() => randomInt(0, 255));
  for (let done = 0; done < count; ) {
    if (used === pool.length) {
      crypto.getRandomValues(pool);
      used = 0;
    }
    const part = pool.subarray(used, used + count - done);
    bytes.set(part, done);
    pool.fill(0, used, used + part.length); // keys lie here: nobody needs them twice
    used += part.length;
    done += part.length;
  }
  return bytes;
}

/** Replaces the source; without an argument the platform's own is back. */
export function setRandomSource(next: () => number = Math.random): void {
  source = next;
}

/** A repeatable source: the same seed gives the same game (mulberry32). */
export function seededRandom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
}
