// Notes in groups. A note is [at, instrument, key, velocity, length]; times are in seconds.

/** One note after another. The last one rings on. */
export const run = (instrument, keys, step, velocity = 95, at = 0, length = step * 1.6) =>
  keys.map((key, i) => [at + i * step, instrument, key, velocity, i === keys.length - 1 ? length + 0.35 : length]);

/** Several notes at once. */
export const chord = (instrument, keys, at = 0, velocity = 90, length = 0.6) => keys.map((key) => [at, instrument, key, velocity, length]);

/** The same thing played at several times. */
export const repeat = (times, make) => times.flatMap((at, i) => make(at, i));
