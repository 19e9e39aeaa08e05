// What is thrown at a portrait, by the name of its animation.
import { CELESTA, DRUMS, HARP, KICK, MARIMBA, PIZZICATO, STEEL_DRUMS, TIMPANI, TRIANGLE } from '../studio/instruments.mjs';
import { repeat, run } from '../studio/phrases.mjs';

const bubbles = (times, from = 340) => times.map((at, i) => [at, from + (i % 3) * 90, 2 * from + (i % 4) * 110, 0.07, 0.7]);
const splat = (at, pitch = 420) => [[at, pitch, pitch * 0.35, 0.14, 0.9]];
const bell = repeat(Array.from({ length: 9 }, (_, i) => i * 0.075), (at, i) => [[at, CELESTA, i % 2 ? 88 : 84, 85, 0.06]]);
const cluck = (at, pitch) => [[at, pitch, pitch * 1.5, 0.06, 0.8], [at + 0.06, pitch * 1.6, pitch * 0.9, 0.09, 0.8]];

const SOUNDS = {
  daocha: { tones: bubbles([0, 0.08, 0.15, 0.23, 0.3, 0.38, 0.45], 380), noise: [[0, 1800, 2600, 0.6, 0.25, 0.4]], length: 0.75, loud: 0.75 },
  zan: { tones: [[0, 300, 700, 0.1, 0.6]], notes: run(MARIMBA, [72, 76, 79, 84], 0.06, 100, 0.05), length: 0.65, loud: 0.85 },
  shuitong: { noise: [[0, 900, 2600, 0.18, 0.8, 0.5], [0.12, 2600, 500, 0.55, 1.2]], tones: bubbles([0.35, 0.43, 0.5, 0.6], 420), length: 0.85, loud: 0.9, soft: 5500 },
  zhadan: { tones: [[0, 160, 42, 0.6, 1.6]], noise: [[0, 900, 120, 0.8, 2]], notes: [[0, DRUMS, KICK, 120, 0.4], [0, TIMPANI, 36, 115, 0.8]], length: 1.2, loud: 1.15, soft: 3000, room: 0.5 },
  fanqie: { tones: splat(0), noise: [[0, 1500, 350, 0.24, 1.3]], length: 0.4, loud: 0.95, soft: 4500 },
  naozhong: { notes: bell, tones: repeat(Array.from({ length: 9 }, (_, i) => i * 0.075), (at) => [[at, 1050, 1000, 0.05, 0.2]]), length: 0.95, loud: 0.8, soft: 6000 },
  nuhuo: { noise: [[0, 300, 1500, 0.6, 1.2, 0.5]], tones: [[0, 140, 260, 0.5, 0.8, true]], notes: [[0.5, TIMPANI, 43, 105, 0.4]], length: 0.95, loud: 0.9, soft: 3500 },
  zhuoji: { tones: [...cluck(0, 520), ...cluck(0.2, 560), ...cluck(0.38, 640), [0.52, 700, 1150, 0.16, 0.8, true]], length: 0.75, loud: 0.75, soft: 4500 },
  rengtuoxie: { tones: [[0, 520, 180, 0.07, 0.9]], noise: [[0, 2200, 900, 0.07, 1.2]], length: 0.18, loud: 0.9, soft: 5000, room: 0.15 },
  xianhua: { notes: run(HARP, [72, 76, 79, 84, 88], 0.04, 85), length: 0.6, loud: 0.7, room: 0.4 },
  pijiu: { notes: [[0, CELESTA, 91, 90, 0.2], [0.012, CELESTA, 94, 75, 0.2], [0, DRUMS, TRIANGLE, 50, 0.2]], length: 0.45, loud: 0.7, soft: 7000 },
  pingdiguo: { notes: [[0, STEEL_DRUMS, 60, 115, 0.25]], tones: [[0, 330, 300, 0.3, 0.9], [0, 905, 880, 0.18, 0.35]], length: 0.5, loud: 0.9 },
  matongun: { tones: [[0, 240, 120, 0.14, 1], [0.2, 130, 520, 0.12, 1.1], [0.31, 620, 300, 0.08, 0.6]], length: 0.5, loud: 0.85, soft: 4000 },
  pisa: { tones: splat(0, 320), noise: [[0, 900, 250, 0.3, 1.2]], notes: [[0, PIZZICATO, 48, 100, 0.2]], length: 0.45, loud: 0.9, soft: 3800 },
  penqi: { noise: [[0, 2600, 3300, 0.18, 1, 0.2], [0.24, 2500, 3400, 0.34, 1, 0.2]], length: 0.65, loud: 0.65, soft: 5500, room: 0.1 },
  jidan: { tones: [[0, 1300, 800, 0.025, 0.7], [0.03, 380, 150, 0.14, 0.9]], noise: [[0, 3000, 1800, 0.03, 1], [0.03, 1000, 350, 0.2, 0.9]], length: 0.35, loud: 0.85, soft: 5000 },
};

/** The scenes that gifts play in the lobby's chat. */
const SCENES = {
  zhadan: { noise: [[0, 2600, 3600, 1.5, 0.3, 0.3], [1.5, 900, 120, 0.9, 2.2]], tones: [[1.5, 160, 42, 0.6, 1.7]], notes: [[1.5, DRUMS, KICK, 120, 0.4], [1.5, TIMPANI, 36, 115, 0.8]], length: 2.7, loud: 1.1, soft: 3600, room: 0.5 },
  xiaogui: { tones: [[0, 320, 620, 0.5, 0.6], [0.5, 620, 300, 0.7, 0.6], [1.3, 360, 760, 0.5, 0.6], [1.8, 760, 260, 0.8, 0.6]], length: 2.7, loud: 0.7, soft: 3000, room: 0.6 },
  qiqiu: { notes: run(HARP, [60, 64, 67, 72, 76, 79, 84, 88, 91, 96], 0.16, 85, 0.4), length: 2.6, loud: 0.75, room: 0.45 },
  dangao: { notes: [...run(CELESTA, [72, 76, 79, 84], 0.12, 95, 0.2), ...run(MARIMBA, [60, 64, 67, 72], 0.12, 90, 0.2), [0.6, CELESTA, 88, 100, 0.6], [0.6, HARP, 76, 95, 0.6], [0.6, HARP, 84, 95, 0.6]], noise: [[0.6, 3000, 1200, 0.12, 0.8]], length: 1.8, loud: 0.85, room: 0.4 },
};

export const GIFTS = Object.fromEntries([
  ...Object.entries(SOUNDS).map(([gift, recipe]) => [`emoji/tarvo_emoj_${gift}`, recipe]),
  ...Object.entries(SCENES).map(([gift, recipe]) => [`Gift/${gift}`, recipe]),
]);
