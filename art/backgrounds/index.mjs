// Everything is placed from the middle, so that one picture serves every screen that is cut out of its middle.
// The board hides the middle in a match; the gaps above and below it, between two seats, carry the theme.
import { picture } from '../look/svg.mjs';
import { airdrop } from './airdrop.mjs';
import { christmas } from './christmas.mjs';
import { cricket } from './cricket.mjs';
import { lobby, login } from './evening.mjs';
import { match } from './match.mjs';
import { neon } from './neon.mjs';
import { sea } from './sea.mjs';

const SCENES = { login, lobby, match, neon, cricket, airdrop, christmas, sea };

const SMOOTH = 90; // at less quality the wide gradients fall into blocks

/** A background in any size from 720 x 1280 up. */
export const background = (name, w, h) => ({ w, h, quality: SMOOTH, draw: () => picture(w, h, (pen) => SCENES[name](pen, w, h, h / 2 - 640)) });
