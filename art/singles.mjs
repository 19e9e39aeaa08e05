// Pictures too large for an atlas, by their path under assets/.
import { background } from './backgrounds/index.mjs';
import { logo } from './logo.mjs';

const PHONE = [720, 1600]; // the tallest phones see all of it
const WIDE = [2048, 1280];

const backgrounds = (scene, path) => ({ [path]: background(scene, ...PHONE), [`${path}_wide`]: background(scene, ...WIDE) });

export const SINGLES = {
  'image/logo': { w: 620, h: 372, scale: 2, draw: logo },
  ...backgrounds('login', 'background/login'),
  ...backgrounds('lobby', 'background/lobby'),
  ...backgrounds('match', 'background/match'),
  ...backgrounds('neon', 'background/bg_background_neon_playing'),
  ...backgrounds('cricket', 'background/bg_background_cricket_playing'),
  ...backgrounds('airdrop', 'background/bg_background_airdrop_playing'),
  ...backgrounds('christmas', 'background/bg_background_christmas_playing'),
};
