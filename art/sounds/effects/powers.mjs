// The items of the power game.
import { CELESTA, HARP, KALIMBA, MARIMBA, MUSIC_BOX, VIBRAPHONE, VOICES } from '../studio/instruments.mjs';
import { chord, repeat, run } from '../studio/phrases.mjs';

/** A die that tumbles until `end`, then shows its face: in PropsAniInfoPanel after 0.4 s. */
const tumble = (end) => repeat(Array.from({ length: 6 }, (_, i) => end * (1 - (1 - i / 6) ** 1.4)), (at, i) => [[at, 620 + (i % 3) * 130, 460 + (i % 3) * 90, 0.05, 0.5]]);

export const POWERS = {
  tarvo_power_born: { tones: [[0, 300, 900, 0.12, 0.5]], notes: run(MUSIC_BOX, [84, 88, 91], 0.06, 90, 0.04), length: 0.75, loud: 0.75, room: 0.35 },
  tarvo_power_get: { notes: [...run(MARIMBA, [72, 79, 84, 91], 0.05, 105), ...run(CELESTA, [84, 91, 96], 0.05, 60, 0.05)], length: 0.75, loud: 0.9, room: 0.3 },
  tarvo_power_use: { tones: [[0, 330, 990, 0.18, 0.6]], notes: chord(KALIMBA, [72, 76, 79, 84], 0.14, 95, 0.5), length: 0.8, loud: 0.85, room: 0.3 },
  tarvo_power_luckynumber: { notes: [...run(CELESTA, [72, 76, 79, 84, 88, 91, 96], 0.06, 90), ...chord(VIBRAPHONE, [72, 79, 84, 88], 0.42, 85, 0.7), ...run(CELESTA, [96, 100, 103], 0.07, 60, 0.45)], length: 1.4, loud: 0.9, room: 0.45 },
  tarvo_power_dice: { tones: [[0, 380, 560, 0.09, 0.7], [0.08, 560, 760, 0.1, 0.7]], notes: run(KALIMBA, [67, 74], 0.08, 85), length: 0.45, loud: 0.8 },
  tarvo_power_Guard: { tones: [[0, 220, 660, 0.35, 0.5, true]], notes: [...chord(HARP, [60, 67, 72, 76], 0.06, 95, 0.9), ...chord(VOICES, [72, 76, 79], 0.05, 55, 0.7)], length: 1.2, loud: 0.8, soft: 6000, room: 0.5 },
  tarvo_power_doubledistance: { tones: [...tumble(0.3), ...tumble(0.36)], notes: [...run(MARIMBA, [72, 76, 79], 0.07, 100, 0.38), ...run(MARIMBA, [77, 81, 84], 0.07, 105, 0.63), ...run(CELESTA, [84, 89], 0.25, 75, 0.48)], length: 1.25, loud: 0.9, room: 0.25 },
  tarvo_power_asignednumber: { tones: tumble(0.33), notes: [...run(MARIMBA, [72, 76, 79, 84], 0.07, 100, 0.38), ...chord(CELESTA, [84, 88], 0.63, 75, 0.4)], length: 1.15, loud: 0.9, room: 0.25 },
};
