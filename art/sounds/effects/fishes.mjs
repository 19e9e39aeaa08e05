// The game of vanishing fishes.
import { CELESTA, KALIMBA, MARIMBA, STEEL_DRUMS, STRINGS, VIBRAPHONE } from '../studio/instruments.mjs';
import { chord, run } from '../studio/phrases.mjs';

const plop = (at, pitch, gain = 0.9) => [at, pitch, pitch * 2.1, 0.08, gain];

const SOUNDS = {
  begin: { tones: [plop(0, 260), plop(0.1, 330), plop(0.2, 420)], notes: run(STEEL_DRUMS, [60, 64, 67, 72], 0.08, 90, 0.25), length: 1.1, loud: 0.9, room: 0.35 },
  bubble: { tones: [plop(0, 300), plop(0.05, 420, 0.7), plop(0.09, 360, 0.8), plop(0.15, 520, 0.6), plop(0.2, 620, 0.5)], length: 0.4, loud: 0.8, room: 0.25 },
  winner: { notes: [...run(STEEL_DRUMS, [60, 64, 67, 72], 0.1, 95), ...chord(VIBRAPHONE, [72, 76, 79], 0.4, 85, 0.8), ...run(CELESTA, [91, 96], 0.1, 65, 0.45)], length: 1.6, loud: 0.95, room: 0.4 },
  superwinner: { notes: [...run(STEEL_DRUMS, [55, 60, 64, 67], 0.1, 95), ...run(STEEL_DRUMS, [60, 64, 67, 72], 0.1, 100, 0.45), ...chord(STRINGS, [60, 64, 67, 72], 0.9, 85, 1.2), ...run(MARIMBA, [84, 88, 91, 96, 91, 96, 100], 0.09, 100, 0.9), ...run(CELESTA, [96, 100, 103], 0.12, 70, 1.1)], length: 2.6, loud: 1.05, room: 0.45 },
  supplement: { tones: [plop(0, 620, 0.6), plop(0.07, 520, 0.7), plop(0.14, 430, 0.8)], notes: [[0.16, KALIMBA, 67, 85, 0.2]], length: 0.45, loud: 0.7 },
  xiaochu3_1: { tones: [plop(0, 420)], notes: run(KALIMBA, [72, 76], 0.06, 95, 0.02), length: 0.45, loud: 0.8 },
  xiaochu3_2: { tones: [plop(0, 360), plop(0.05, 560)], notes: run(KALIMBA, [76, 79, 84], 0.05, 100, 0.02), length: 0.55, loud: 0.85 },
};

export const FISHES = Object.fromEntries(Object.entries(SOUNDS).map(([name, recipe]) => [`XXL/xxl_${name}`, recipe]));
