// What gifts leave at the portrait that they hit. White ones are tinted by the game.
import { INK } from '../look/colours.mjs';
import { disc, picture, put, shape, upTo } from '../look/svg.mjs';
import { emoji } from '../tools/sources.mjs';

/** Lengths of the arms of a splash, in hundredths of its size, clockwise. */
const ARMS = [44, 34, 47, 30, 41, 46, 33, 45, 36];

/** A splash with round arms, `size` wide. */
function splash(size, colour) {
  const at = (part, length) => {
    const angle = part * 2 * Math.PI;
    return `${(length * Math.sin(angle)).toFixed(1)} ${(-length * Math.cos(angle)).toFixed(1)}`;
  };
  const arms = upTo(ARMS.length).map((i) => {
    const far = (ARMS[i] / 100) * size, near = size * 0.25, step = 1 / ARMS.length;
    return `C${at((i - 0.2) * step, near)} ${at((i - 0.36) * step, far)} ${at(i * step, far)}C${at((i + 0.36) * step, far)} ${at((i + 0.2) * step, near)} ${at((i + 0.5) * step, near)}`;
  });
  return shape(`M${at(-0.5 / ARMS.length, size * 0.25)}${arms.join('')}z`, colour);
}

const splat = () => picture(140, 140, () => put(70, 70, splash(140, '#c9c9c9') + put(0, -4, splash(132, INK.white))) + disc(50, 52, 9, INK.white, 0.9));
const egg = () => picture(140, 140, (pen) => put(70, 70, splash(140, '#d9d4e8') + put(0, -4, splash(132, INK.white))) + disc(72, 70, 25, '#d97a00') + disc(72, 67, 25, pen.down('#ffd84a', '#ffae00')) + disc(63, 58, 7, INK.white, 0.8));
const drop = () => picture(30, 44, (pen) => shape('M15 2C20 12 28 20 28 30A13 13 0 0 1 2 30C2 20 10 12 15 2z', pen.down('#bdeaff', '#3aa0f5')) + disc(10, 30, 4, INK.white, 0.8));

export const thrown = {
  scale: 1.5,
  pictures: {
    splat: { w: 140, h: 140, draw: splat },
    egg: { w: 140, h: 140, draw: egg },
    drop: { w: 30, h: 44, draw: drop },
    water: emoji('1f4a6', 110),
    flame: emoji('1f525', 90),
    boom: emoji('1f4a5', 170),
    feather: emoji('1fab6', 50),
  },
};
