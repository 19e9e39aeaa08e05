// What windows show large: prizes, achievements, and what stands in place of an empty list.
import { PARTS } from '../parts/index.mjs';
import { emoji } from '../tools/sources.mjs';

const SIZE = 160;

const THINGS = {
  mail: '1f48c',
  backpack: '1f392',
  friends: '1f91d',
  wave: '1f44b',
  envelope: '1f9e7',
  gift: '1f381',
  coins: '1f4b0',
  trophy: '1f3c6',
  fire: '1f525',
  glove: '1f94a',
  shield: '1f6e1',
};

/** The star of a new level. */
const star = () => PARTS.star.draw().replace(/ width="\d+" height="\d+"/, ` width="${SIZE}" height="${SIZE}"`);

export const large = {
  scale: 1.5, // the emoji have no more pixels
  quality: 76,
  pictures: {
    ...Object.fromEntries(Object.entries(THINGS).map(([name, code]) => [name, emoji(code, SIZE)])),
    star: { w: SIZE, h: SIZE, draw: star },
  },
};
