// Makes the tracks of a sound from its recipe.
//   notes:   [at, instrument, key, velocity, length]
//   tones:   [at, fromHz, toHz, length, gain, held]
//   noise:   [at, fromHz, toHz, length, gain, swell]
//   length in seconds; loud: 1 is an ordinary sound; soft: Hz above which it fades; room: share of echo
import { addNoise, addTone } from './oscillators.mjs';
import { play } from './orchestra.mjs';
import { addRoom, level, soften } from './polish.mjs';
import { RATE } from './rate.mjs';

const ORDINARY = 0.16;
const FADE_OUT = 0.03, SEAM = 0.05; // seconds

/** The same numbers at every run, so that nothing changes without a reason. */
function chanceFrom(seed) {
  let state = seed;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

/** The instruments are recorded quietly; this brings them to the level of the tones. */
const NOTE_GAIN = 8;

/** One track, for an effect. */
export async function recordEffect({ notes = [], tones = [], noise = [], length, loud = 1, soft = 7000, room = 0.25 }) {
  const count = Math.round(length * RATE), track = new Float32Array(count), chance = chanceFrom(7);
  if (notes.length) {
    const [left, right] = await play(notes, count);
    for (let i = 0; i < count; i++) track[i] = ((left[i] + right[i]) / 2) * NOTE_GAIN;
  }
  for (const tone of tones) addTone(track, tone);
  for (const one of noise) addNoise(track, one, chance);
  soften(track, soft);
  if (room) addRoom(track, room);
  level([track], ORDINARY * loud);
  const fade = Math.min(FADE_OUT, length / 4) * RATE;
  for (let i = 0; i < fade; i++) track[count - 1 - i] *= i / fade;
  return [track];
}

/**
 * Two tracks, for music that goes round. It is played twice and the second time is taken, in which the end of the first still rings.
 * Its last moment blends into that of the first time, which leads to the beginning without a step.
 */
export async function recordLoop({ notes, length, loud = 1, soft = 9000 }) {
  const count = Math.round(length * RATE), seam = Math.round(SEAM * RATE);
  const twice = [...notes, ...notes.map(([at, ...rest]) => [at + length, ...rest])];
  const tracks = (await play(twice, 2 * count)).map((track) => {
    soften(track, soft);
    const second = track.slice(count);
    for (let i = 1; i <= seam; i++) second[count - i] += (track[count - i] - second[count - i]) * (1 - i / (seam + 1));
    return second;
  });
  level(tracks, ORDINARY * loud);
  return tracks;
}
