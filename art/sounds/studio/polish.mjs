// What every sound gets in the end: no sharp edge, a small room, and its loudness.
import { RATE } from './rate.mjs';

/** Takes away what is harsh above `pitch` Hz. */
export function soften(track, pitch) {
  const w = (2 * Math.PI * pitch) / RATE, alpha = Math.sin(w) / Math.SQRT2, c = Math.cos(w), a0 = 1 + alpha;
  const b = [(1 - c) / 2 / a0, (1 - c) / a0, (1 - c) / 2 / a0], a = [(-2 * c) / a0, (1 - alpha) / a0];
  let x1 = 0, x2 = 0, y1 = 0, y2 = 0;
  for (let i = 0; i < track.length; i++) {
    const x = track[i], y = b[0] * x + b[1] * x1 + b[2] * x2 - a[0] * y1 - a[1] * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    track[i] = y;
  }
}

const ECHOES = [0.0297, 0.0371, 0.0411, 0.0437]; // seconds, without a common measure
/** Adds the echo of a small room; `wet` is its share. */
export function addRoom(track, wet) {
  const dry = track.slice();
  for (const delay of ECHOES) {
    const line = new Float32Array(Math.round(delay * RATE));
    let damped = 0;
    for (let i = 0, at = 0; i < dry.length; i++, at = (at + 1) % line.length) {
      const echo = line[at];
      damped += 0.45 * (echo - damped);
      line[at] = dry[i] + 0.72 * damped;
      track[i] += (wet / ECHOES.length) * echo;
    }
  }
}

const WINDOW = Math.round(0.05 * RATE), CEILING = 0.89;
/** The loudness of the loudest moment. Low tones count less, as for the ear and for a phone's speaker. */
export function loudness(tracks) {
  let most = 0;
  for (const track of tracks) {
    let low = 0, sum = 0;
    const squares = new Float32Array(track.length);
    for (let i = 0; i < track.length; i++) {
      low += 0.04 * (track[i] - low); // about 280 Hz
      squares[i] = (track[i] - low) ** 2;
      sum += squares[i] - (squares[i - WINDOW] ?? 0);
      most = Math.max(most, sum);
    }
  }
  return Math.sqrt(most / WINDOW);
}

/** Brings the tracks to a loudness; peaks above the ceiling are rounded off, never cut. */
export function level(tracks, wanted) {
  const gain = wanted / Math.max(1e-9, loudness(tracks)), knee = 0.6;
  for (const track of tracks) {
    for (let i = 0; i < track.length; i++) {
      const v = track[i] * gain, size = Math.abs(v);
      track[i] = size < knee ? v : Math.sign(v) * (knee + (CEILING - knee) * Math.tanh((size - knee) / (CEILING - knee)));
    }
  }
}
