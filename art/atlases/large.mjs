// What windows show large: prizes, achievements, and what stands in place of an empty list.
import { COLOURS } from '../look/colours.mjs';
import { pressed, raised } from '../look/surfaces.mjs';
import { picture } from '../look/svg.mjs';
import { PARTS } from '../parts/index.mjs';
import { emojiSet } from '../tools/sources.mjs';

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

/** Buttons that are twice as high as the others, with outlines as theirs. */
const BUTTON = { w: 220, h: 180, r: 88 };
const button = (make) => ({ w: BUTTON.w, h: BUTTON.h, slice: [100, 0, 100, 0], draw: () => picture(BUTTON.w, BUTTON.h, make) });
const up = (colour) => button((pen) => raised(pen, 0, 0, BUTTON.w, BUTTON.h, BUTTON.r, COLOURS[colour]));

export const large = {
  scale: 1.5, // the emoji have no more pixels
  quality: 76,
  pictures: {
    ...emojiSet(THINGS, SIZE),
    button_green: up('green'),
    button_green_down: button((pen) => pressed(pen, BUTTON.w, BUTTON.h, BUTTON.r, COLOURS.green)),
    button_off: up('grey'),
    star: { w: SIZE, h: SIZE, draw: star },
  },
};
