// The die, the tokens, the end. A clip sets each limit: the face shows 0.3 s after the throw, a step takes 0.16 s, the way home is cut at 0.65 s.
import { BASSOON, BRASS, CELESTA, CLARINET, DRUMS, HARP, KICK, MARIMBA, PIZZICATO, SOFT_CRASH, STRINGS, TAMBOURINE, TIMPANI, XYLOPHONE } from '../studio/instruments.mjs';
import { chord, repeat, run } from '../studio/phrases.mjs';

const knock = (at, pitch, gain) => [at, pitch, pitch * 0.72, 0.05, gain];

export const MATCH = {
  tarvo_start: {
    notes: [...run(MARIMBA, [67, 67, 72], 0.14, 100), ...run(PIZZICATO, [55, 55, 60], 0.14, 95), ...chord(BRASS, [64, 67, 72], 0.42, 80, 0.5), ...chord(MARIMBA, [72, 76, 79], 0.42, 105), [0.42, DRUMS, SOFT_CRASH, 60, 0.5], ...run(CELESTA, [84, 88, 91, 96], 0.06, 75, 0.5)],
    length: 1.7, room: 0.4,
  },
  tarvo_role: {
    tones: [knock(0, 900, 0.5), knock(0.05, 760, 0.6), knock(0.095, 980, 0.55), knock(0.15, 700, 0.7), knock(0.21, 860, 0.7), knock(0.3, 520, 1.2), knock(0.385, 620, 0.5), knock(0.43, 700, 0.25)],
    noise: repeat([0, 0.05, 0.095, 0.15, 0.21, 0.3, 0.385], (at) => [[at, 1900, 1300, 0.03, at === 0.3 ? 0.9 : 0.45]]),
    length: 0.52, soft: 5000, loud: 0.95, room: 0.15,
  },
  tarvo_jump: { tones: [[0, 420, 560, 0.06], [0.004, 1120, 900, 0.03, 0.2]], notes: [[0, MARIMBA, 72, 80, 0.08]], length: 0.12, loud: 0.65, room: 0 },
  tarvo_moveout: { tones: [[0, 240, 760, 0.2, 0.6]], noise: [[0, 500, 2400, 0.26, 0.25, 0.6]], notes: run(XYLOPHONE, [67, 72, 76, 79], 0.06, 90, 0.06), length: 0.6, loud: 0.9, soft: 6000 },
  // The next turn begins in the same moment: both bells are one chord.
  tarvo_safe: { notes: run(CELESTA, [88, 91], 0.09, 90, 0, 0.35), length: 0.75, loud: 0.65, room: 0.35 },
  tarvo_hit: {
    tones: [[0, 250, 90, 0.18, 0.6], [0, 1500, 560, 0.08, 1.1], [0.012, 860, 420, 0.16, 1]], noise: [[0, 3200, 1100, 0.09, 1.5]], notes: [[0, DRUMS, KICK, 70, 0.2]],
    length: 0.5, loud: 1.2, soft: 6000,
  },
  tarvo_return_A: { tones: [[0, 1150, 330, 0.6, 0.8, true]], length: 0.64, loud: 0.65, soft: 4500, room: 0.2 },
  tarvo_reach: {
    notes: [...run(MARIMBA, [72, 76, 79, 84], 0.07, 100), ...run(CELESTA, [84, 88, 91, 96], 0.07, 80, 0.07), ...chord(HARP, [60, 67, 72, 76], 0.3, 90, 0.9), [0.3, DRUMS, TAMBOURINE, 60, 0.3]],
    length: 1.5, loud: 1, room: 0.4,
  },
  tarvo_win: {
    notes: [
      ...run(BRASS, [67, 72, 76], 0.13, 88, 0, 0.12), ...chord(BRASS, [67, 72, 79], 0.42, 95, 0.34), ...chord(BRASS, [69, 74, 77], 0.82, 90, 0.2), ...chord(BRASS, [71, 76, 84], 1.06, 98, 1.1),
      ...chord(STRINGS, [48, 55, 60, 64], 1.06, 85, 1.3), ...run(MARIMBA, [72, 76, 79, 84, 88, 91], 0.08, 100, 1.06), ...run(CELESTA, [84, 88, 91, 96, 100], 0.09, 80, 1.1),
      [0.42, TIMPANI, 48, 95, 0.4], [1.06, TIMPANI, 48, 110, 0.8], [0.42, DRUMS, SOFT_CRASH, 65, 1], [1.06, DRUMS, SOFT_CRASH, 80, 1.4],
    ],
    length: 3, loud: 1.05, room: 0.45,
  },
  tarvo_lose: {
    notes: [...run(CLARINET, [67, 66, 65, 64], 0.26, 80, 0, 0.24), ...run(BASSOON, [55, 54, 53, 52], 0.26, 85, 0, 0.24), ...chord(PIZZICATO, [48, 55, 60], 1.22, 85, 0.4)],
    length: 1.8, loud: 0.8, room: 0.35,
  },
};
