// What every screen needs: the interface parts and the white signs for buttons.
import { PARTS } from '../parts/index.mjs';
import { sign } from '../tools/sources.mjs';
import { FILLED_SIGNS, LINE_SIGNS } from './signs.mjs';

const SIGN_SIZE = 54; // as it stands on a round button of 88

const signs = (icons, bolder) => Object.fromEntries(Object.entries(icons).map(([name, icon]) => [`sign_${name}`, sign(icon, SIGN_SIZE, bolder)]));

export const common = {
  scale: 1.5, // the sharpest at which all of it fits into one texture; even sizes stay whole pixels
  pictures: { ...PARTS, ...signs(LINE_SIGNS, 14), ...signs(FILLED_SIGNS) },
};
