// Music is written in beats: a tune is a list of [key, beats], where key 0 is a rest; a chord is a list of keys, bass first.

/** A tune as notes from a beat on. */
export function tune(instrument, line, at, velocity, shift = 0) {
  let beat = at;
  return line.flatMap(([key, beats]) => {
    const start = beat;
    beat += beats;
    return key ? [[start, instrument, key + shift, velocity - (start % 1 ? 8 : 0), beats * 0.9]] : [];
  });
}

/** A pattern in every bar: `make(chord)` gives notes [beat, instrument, key, velocity, beats] of one bar. */
export const bars = (chords, at, make) =>
  chords.flatMap((chord, bar) => make(chord, bar).map(([beat, ...rest]) => [at + bar * 4 + beat, ...rest]));

/** Beats to seconds. `swing` delays every second eighth by so many beats, which makes the music skip. */
export function inSeconds(notes, tempo, swing = 0) {
  const beat = 60 / tempo;
  return notes.map(([at, instrument, key, velocity, beats]) => [(at + (Math.abs((at % 1) - 0.5) < 0.01 ? swing : 0)) * beat, instrument, key, velocity, beats * beat]);
}
