// What is thrown at a portrait, by the name of its animation, in time with its clip in assets/prefabs/Spine/.
import { CELESTA, DRUMS, HARP, KICK, MARIMBA, PIZZICATO, STEEL_DRUMS, TIMPANI, TRIANGLE } from '../studio/instruments.mjs';
import { repeat, run } from '../studio/phrases.mjs';

const bubbles = (times, from = 340) => times.map((at, i) => [at, from + (i % 3) * 90, 2 * from + (i % 4) * 110, 0.07, 0.7]);
const splat = (at, pitch = 420) => [[at, pitch, pitch * 0.35, 0.14, 0.9]];
const rings = Array.from({ length: 16 }, (_, i) => i * 0.075);
const bell = repeat(rings, (at, i) => [[at, CELESTA, i % 2 ? 88 : 84, 85, 0.06]]);
/** A bang, after other noise; phones play nothing of its low part. */
const bang = (at, ...before) => ({
  noise: [...before, [at, 2600, 420, 0.8, 2.4]], tones: [[at, 160, 42, 0.6, 0.7], [at, 1100, 320, 0.25, 0.9]], notes: [[at, DRUMS, KICK, 80, 0.4], [at, TIMPANI, 36, 60, 0.8]],
});
const cluck = (at, pitch) => [[at, pitch, pitch * 1.5, 0.06, 0.8], [at + 0.06, pitch * 1.6, pitch * 0.9, 0.09, 0.8]];

const SOUNDS = {
  daocha: { tones: bubbles([0, 0.08, 0.15, 0.23, 0.3, 0.38, 0.45], 380), noise: [[0, 1800, 2600, 0.6, 0.25, 0.4]], length: 0.75, loud: 0.75 },
  zan: { tones: [[0, 300, 700, 0.1, 0.6]], notes: run(MARIMBA, [72, 76, 79, 84], 0.06, 100, 0.05), length: 0.65, loud: 0.85 },
  shuitong: { noise: [[0, 900, 2600, 0.34, 0.6, 0.7], [0.3, 2600, 500, 0.8, 1.2]], tones: bubbles([0.7, 0.82, 0.93, 1.08, 1.2], 420), length: 1.45, loud: 0.7, soft: 5500 },
  zhadan: { ...bang(0.5, [0, 2600, 3400, 0.5, 0.25, 0.3]), length: 1.7, loud: 0.95, soft: 5000, room: 0.5 },
  fanqie: { tones: splat(0), noise: [[0, 1500, 350, 0.24, 1.3]], length: 0.4, loud: 0.95, soft: 4500 },
  naozhong: { notes: bell, tones: repeat(rings, (at) => [[at, 1050, 1000, 0.05, 0.2]]), length: 1.45, loud: 0.8, soft: 6000 },
  nuhuo: { noise: [[0, 700, 2200, 0.6, 1.2, 0.5], [0.5, 1600, 500, 0.2, 1]], tones: [[0, 420, 780, 0.5, 0.5, true], [0.5, 720, 280, 0.2, 1]], notes: [[0.5, TIMPANI, 43, 50, 0.4]], length: 0.95, loud: 0.9, soft: 4500 },
  zhuoji: { tones: [...cluck(0, 520), ...cluck(0.25, 560), ...cluck(0.5, 540), ...cluck(0.75, 580), ...cluck(0.93, 640), [1.07, 700, 1150, 0.16, 0.8, true]], length: 1.3, loud: 0.75, soft: 4500 },
  rengtuoxie: { tones: [[0, 520, 180, 0.07, 0.9]], noise: [[0, 2200, 900, 0.07, 1.2]], length: 0.18, loud: 0.9, soft: 5000, room: 0.15 },
  xianhua: { notes: run(HARP, [72, 76, 79, 84, 88], 0.04, 85), length: 0.6, loud: 0.7, room: 0.4 },
  pijiu: { notes: [[0.12, CELESTA, 91, 90, 0.2], [0.132, CELESTA, 94, 75, 0.2], [0.12, DRUMS, TRIANGLE, 50, 0.2]], length: 0.57, loud: 0.7, soft: 7000 },
  pingdiguo: { notes: [[0, STEEL_DRUMS, 60, 115, 0.25]], tones: [[0, 330, 300, 0.3, 0.9], [0, 905, 880, 0.18, 0.35]], length: 0.5, loud: 0.9 },
  matongun: { tones: [[0, 620, 340, 0.14, 1], [0.3, 340, 520, 0.14, 0.5], [0.45, 620, 340, 0.14, 0.9], [0.75, 340, 560, 0.14, 0.5], [0.9, 620, 340, 0.14, 0.9], [1.2, 340, 1050, 0.12, 1.1], [1.31, 1150, 620, 0.08, 0.6]], length: 1.5, loud: 0.85, soft: 4000 },
  pisa: { tones: splat(0, 900), noise: [[0, 1600, 500, 0.3, 1.6]], notes: [[0, PIZZICATO, 60, 70, 0.2]], length: 0.45, loud: 0.9, soft: 3800 },
  penqi: { noise: [[0, 2600, 3300, 0.22, 1, 0.2], [0.34, 2500, 3400, 0.24, 1, 0.2], [0.69, 2600, 3500, 0.28, 1, 0.2]], length: 1.1, loud: 0.65, soft: 5500, room: 0.1 },
  jidan: { tones: [[0, 1300, 800, 0.025, 0.7], [0.03, 380, 150, 0.14, 0.9]], noise: [[0, 3000, 1800, 0.03, 1], [0.03, 1000, 350, 0.2, 0.9]], length: 0.35, loud: 0.85, soft: 5000 },
};

/** The scenes that gifts play in the lobby's chat. */
const SCENES = {
  zhadan: { ...bang(1.5, [0, 2600, 3600, 1.5, 0.3, 0.3]), length: 2.7, loud: 0.95, soft: 5000, room: 0.5 },
  xiaogui: { tones: [[0, 320, 620, 0.5, 0.6], [0.5, 620, 300, 0.7, 0.6], [1.3, 360, 760, 0.5, 0.6], [1.8, 760, 260, 0.8, 0.6]], length: 2.7, loud: 0.7, soft: 3000, room: 0.6 },
  qiqiu: { notes: run(HARP, [60, 64, 67, 72, 76, 79, 84, 88, 91, 96], 0.16, 85, 0.4), length: 2.6, loud: 0.75, room: 0.45 },
  dangao: { notes: [...run(CELESTA, [72, 76, 79, 84], 0.12, 95, 0.2), ...run(MARIMBA, [60, 64, 67, 72], 0.12, 90, 0.2), [0.6, CELESTA, 88, 100, 0.6], [0.6, HARP, 76, 95, 0.6], [0.6, HARP, 84, 95, 0.6]], noise: [[0.6, 3000, 1200, 0.12, 0.8]], length: 1.8, loud: 0.85, room: 0.4 },
};

export const GIFTS = Object.fromEntries([
  ...Object.entries(SOUNDS).map(([gift, recipe]) => [`emoji/tarvo_emoj_${gift}`, recipe]),
  ...Object.entries(SCENES).map(([gift, recipe]) => [`Gift/${gift}`, recipe]),
]);
