// Sounds made from nothing: round tones that glide, and noise that sounds like air or water.
import { RATE } from './rate.mjs';

const ATTACK = 0.004;

/** A tone [at, fromHz, toHz, length, gain, held]. It fades away at once, or is held to its end. */
export function addTone(track, [at, from, to, length, gain = 1, held = false]) {
  const start = Math.round(at * RATE), count = Math.min(track.length - start, Math.round(length * RATE));
  let phase = 0;
  for (let i = 0; i < count; i++) {
    const t = i / RATE, part = t / length, vibrato = held ? 1 + 0.012 * Math.sin(2 * Math.PI * 7 * t) : 1;
    phase += (2 * Math.PI * from * (to / from) ** part * vibrato) / RATE;
    const wave = Math.sin(phase) + 0.16 * Math.sin(2 * phase) + 0.05 * Math.sin(3 * phase);
    const fade = held ? Math.min(1, (1 - part) * 6) : Math.exp(-5 * part) * Math.min(1, (1 - part) * 10);
    track[start + i] += gain * wave * fade * Math.min(1, t / (held ? 0.03 : ATTACK));
  }
}

/** Noise [at, fromHz, toHz, length, gain, swell] around a pitch that glides. `swell` is the part of its length in which it grows. */
export function addNoise(track, [at, from, to, length, gain = 1, swell = 0.05], chance) {
  const start = Math.round(at * RATE), count = Math.min(track.length - start, Math.round(length * RATE));
  let low = 0, band = 0;
  for (let i = 0; i < count; i++) {
    const part = i / (length * RATE), pitch = from * (to / from) ** part;
    const f = 2 * Math.sin((Math.PI * pitch) / RATE); // a state-variable filter
    const high = chance() * 2 - 1 - low - 0.9 * band;
    band += f * high;
    low += f * band;
    const shape = part < swell ? part / swell : ((1 - part) / (1 - swell)) ** 2;
    track[start + i] += gain * band * shape;
  }
}
