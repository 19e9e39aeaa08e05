// The lobby: a skipping tune, three times eight bars; the middle eight are calmer.
import { BASS, CELESTA, CLAP, DRUMS, FLUTE, HARP, KALIMBA, KICK, MARIMBA, MUTED_GUITAR, OCARINA, PIZZICATO, SHAKER, STICK, TAMBOURINE } from '../studio/instruments.mjs';
import { bars, inSeconds, tune } from './arrange.mjs';

const TEMPO = 112, BARS = 24;

const C = [48, 64, 67, 72], G = [43, 62, 67, 71], AM = [45, 60, 64, 69], F = [41, 60, 65, 69], DM = [50, 62, 65, 69], G7 = [43, 62, 65, 71];
const VERSE = [C, G, AM, F, C, AM, F, G], MIDDLE = [AM, F, C, G, AM, F, DM, G7];

const THEME = [
  [76, 1], [79, 0.5], [76, 0.5], [72, 1], [74, 1], [74, 1], [71, 1], [67, 1], [71, 1],
  [72, 1], [76, 0.5], [74, 0.5], [72, 1], [69, 1], [72, 0.5], [74, 0.5], [72, 1], [69, 1], [67, 1],
  [76, 1], [79, 0.5], [81, 0.5], [79, 1], [76, 1], [76, 0.5], [74, 0.5], [72, 1], [69, 1], [72, 1],
  [77, 1], [76, 1], [74, 1], [72, 1], [74, 1], [71, 1], [74, 1], [67, 1],
];
const ANSWER = [
  [76, 1.5], [74, 0.5], [72, 1], [76, 1], [81, 2], [79, 1], [77, 1], [79, 1.5], [76, 0.5], [72, 1], [74, 1], [74, 2], [71, 1], [74, 1],
  [72, 1], [76, 1], [81, 2], [81, 1.5], [79, 0.5], [77, 1], [72, 1], [74, 1], [77, 1], [81, 1], [77, 1], [79, 2], [77, 1], [74, 1],
];

const bassLine = ([root]) => [[0, root], [1.5, root + 7], [2, root], [3.5, root + 7]].flatMap(([beat, key]) => [[beat, PIZZICATO, key, 92, 0.6], [beat, BASS, key - 12, 62, 0.7]]);
const strum = ([, ...keys]) => [0.5, 1.5, 2.5, 3.5].flatMap((beat) => keys.map((key) => [beat, MUTED_GUITAR, key, 52, 0.25]));
const ripple = ([, a, b, c]) => [a, b, c, b, a, b, c, b].map((key, i) => [i / 2, HARP, key, 62, 0.8]);
const shaker = () => [0, 0.5, 1, 1.5, 2, 2.5, 3, 3.5].map((beat) => [beat, DRUMS, SHAKER, beat % 1 ? 36 : 54, 0.1]);
const beat = (snare) => () => [[0, DRUMS, KICK, 66, 0.2], [2.5, DRUMS, KICK, 56, 0.2], [1, DRUMS, snare, 50, 0.1], [3, DRUMS, snare, 54, 0.1]];

const verse = (at, full) => [
  ...bars(VERSE, at, bassLine), ...bars(VERSE, at, strum), ...bars(VERSE, at, shaker), ...bars(VERSE, at, beat(full ? CLAP : STICK)),
  ...tune(MARIMBA, THEME, at, 98),
  ...(full ? [...tune(FLUTE, THEME, at, 54), ...tune(CELESTA, THEME, at, 40, 12), ...bars(VERSE, at, () => [[1, DRUMS, TAMBOURINE, 34, 0.1], [3, DRUMS, TAMBOURINE, 38, 0.1]])] : []),
];
const middle = (at) => [
  ...bars(MIDDLE, at, bassLine), ...bars(MIDDLE, at, ripple), ...bars(MIDDLE, at, shaker),
  ...tune(OCARINA, ANSWER, at, 62), ...tune(KALIMBA, ANSWER, at, 96),
];

export const lobbyMusic = { notes: inSeconds([...verse(0, false), ...middle(32), ...verse(64, true)], TEMPO, 0.08), length: (BARS * 4 * 60) / TEMPO, loud: 0.75 };
