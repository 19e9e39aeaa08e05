// Coins, prizes, the wheel.
import { DRUMS, HARP, MARIMBA, MUSIC_BOX, TRIANGLE, VIBRAPHONE } from '../studio/instruments.mjs';
import { chord, repeat, run } from '../studio/phrases.mjs';

const coin = (at, key) => [[at, MUSIC_BOX, key, 85, 0.08], [at + 0.035, MUSIC_BOX, key + 5, 80, 0.18]];
/** The wheel's pegs: quick at first, then slower and slower. */
const pegs = Array.from({ length: 27 }, (_, i) => 0.0036 * i * i + 0.025 * i);

export const REWARDS = {
  tarvo_gift_getcoin: { notes: repeat([0, 0.08, 0.17, 0.25, 0.35], (at, i) => coin(at, 88 + [0, 2, 0, 4, 7][i])), length: 0.95, loud: 0.8, soft: 6500, room: 0.3 },
  tarvo_gift_rollgift: { tones: pegs.map((at) => [at, 760, 560, 0.035, 0.8]), noise: pegs.map((at) => [at, 2200, 1600, 0.02, 0.35]), length: 3.3, loud: 0.65, soft: 5000, room: 0.1 },
  tarvo_gift_show: { notes: [...run(HARP, [60, 64, 67, 72, 76, 79, 84], 0.05, 95), ...chord(VIBRAPHONE, [72, 76, 79, 84], 0.38, 95, 1), ...chord(MARIMBA, [60, 67, 72], 0.38, 95, 0.6), ...run(MUSIC_BOX, [91, 96, 100], 0.08, 65, 0.42), [0.38, DRUMS, TRIANGLE, 60, 0.6]], length: 1.9, loud: 0.95, room: 0.45 },
};
