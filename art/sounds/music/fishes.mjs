// The fishes: slow and under water, sixteen bars.
import { BASS, DRUMS, KALIMBA, KICK, SHAKER, STEEL_DRUMS, STRINGS, VIBRAPHONE } from '../studio/instruments.mjs';
import { bars, inSeconds, tune } from './arrange.mjs';

const TEMPO = 96, BARS = 16;

const F = [41, 65, 69, 72], DM = [38, 62, 65, 69], BB = [46, 62, 65, 70], C = [36, 64, 67, 70], GM = [43, 62, 67, 70];
const CHORDS = [F, DM, BB, C, F, DM, GM, C];

const THEME = [
  [72, 1.5], [69, 0.5], [72, 1], [77, 1], [74, 2], [0, 0.5], [72, 0.5], [69, 1], [70, 1.5], [74, 0.5], [77, 1], [74, 1], [72, 3], [0, 1],
  [72, 1.5], [69, 0.5], [72, 1], [77, 1], [81, 2], [77, 1], [74, 1], [79, 1], [77, 1], [74, 1], [70, 1], [72, 2], [67, 1], [70, 1],
];

const bassLine = ([root]) => [[0, BASS, root, 78, 1.4], [1.5, BASS, root, 60, 0.4], [2, BASS, root + 7, 70, 1.4]];
const ripple = ([, a, b, c]) => [a, b, c, a + 12, c, b, c, b].map((key, i) => [i / 2, KALIMBA, key, i % 2 ? 54 : 64, 0.7]);
const pad = ([, ...keys]) => keys.map((key) => [0, STRINGS, key, 38, 3.9]);
const pulse = () => [[0, DRUMS, KICK, 56, 0.2], [2, DRUMS, KICK, 46, 0.2], ...[0.5, 1.5, 2.5, 3.5].map((beat) => [beat, DRUMS, SHAKER, 36, 0.1])];

const round = (at, lead, velocity, shift = 0) => [bassLine, ripple, pad, pulse].flatMap((part) => bars(CHORDS, at, part)).concat(tune(lead, THEME, at, velocity, shift));

export const fishMusic = { notes: inSeconds([...round(0, VIBRAPHONE, 84), ...round(32, STEEL_DRUMS, 84, -12)], TEMPO, 0.04), length: (BARS * 4 * 60) / TEMPO, loud: 0.7 };
