// Coins, prizes, the wheel.
import { DRUMS, HARP, MARIMBA, MUSIC_BOX, TRIANGLE, VIBRAPHONE } from '../studio/instruments.mjs';
import { chord, run } from '../studio/phrases.mjs';

const coin = (at, key) => [[at, MUSIC_BOX, key, 85, 0.08], [at + 0.035, MUSIC_BOX, key + 5, 80, 0.18]];
const SPIN = 2.7; // seconds, as in SharePresentPanel
/** The wheel's pegs: it gets faster, then slower, and stands when the prize is heard. */
const pegs = Array.from({ length: 27 }, (_, i) => i / 27).map((way) => SPIN * (way < 0.5 ? Math.cbrt(way / 4) : 1 - Math.cbrt(2 - 2 * way) / 2));

export const REWARDS = {
  // One coin: several land one after the other.
  tarvo_gift_getcoin: { notes: coin(0, 91), length: 0.4, loud: 0.55, soft: 6500, room: 0.2 },
  tarvo_gift_rollgift: { tones: pegs.map((at) => [at, 760, 560, 0.035, 0.8]), noise: pegs.map((at) => [at, 2200, 1600, 0.02, 0.35]), length: SPIN, loud: 0.65, soft: 5000, room: 0.1 },
  tarvo_gift_show: { notes: [...run(HARP, [60, 64, 67, 72, 76, 79, 84], 0.05, 95), ...chord(VIBRAPHONE, [72, 76, 79, 84], 0.38, 95, 1), ...chord(MARIMBA, [60, 67, 72], 0.38, 95, 0.6), ...run(MUSIC_BOX, [91, 96, 100], 0.08, 65, 0.42), [0.38, DRUMS, TRIANGLE, 60, 0.6]], length: 1.9, loud: 0.95, room: 0.45 },
};
