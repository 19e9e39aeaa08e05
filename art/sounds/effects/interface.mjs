// Touches, tabs, matching, talk.
import { CELESTA, KALIMBA, MARIMBA } from '../studio/instruments.mjs';
import { run } from '../studio/phrases.mjs';

export const INTERFACE = {
  tarvo_click: { tones: [[0, 620, 430, 0.07], [0, 1240, 900, 0.03, 0.25]], length: 0.09, loud: 0.7, room: 0 },
  tarvo_switch: { tones: [[0, 520, 560, 0.06], [0.055, 780, 840, 0.09]], length: 0.16, loud: 0.7, room: 0.1 },
  tarvo_seaching: { notes: [...run(KALIMBA, [67, 72, 76, 79], 0.16, 85), ...run(KALIMBA, [79, 76, 72, 67], 0.16, 70, 0.8)], length: 2, loud: 0.65, room: 0.4 },
  'emoji/emojlittlecomment': { tones: [[0, 480, 760, 0.07], [0.06, 760, 1020, 0.09, 0.7]], length: 0.18, loud: 0.7, room: 0.1 },
  'emoji/tarvo_emoj_popup': { tones: [[0, 260, 720, 0.1]], notes: run(MARIMBA, [72, 79], 0.06, 80, 0.05), length: 0.35, loud: 0.8 },
  tarvo_timeout: { tones: [[0, 880, 860, 0.06], [0.09, 660, 640, 0.08, 0.7]], length: 0.2, loud: 0.85, room: 0.1 },
  tarvo_turn: { notes: run(CELESTA, [79, 84], 0.11, 95, 0, 0.3), tones: [[0, 784, 784, 0.2, 0.3], [0.11, 1047, 1047, 0.35, 0.3]], length: 0.75, loud: 0.85, room: 0.35 },
};
