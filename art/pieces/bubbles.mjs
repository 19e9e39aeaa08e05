// Speech bubbles in the skins that players wear. Each has the shape of the part "bubble", and its own little thing in the upper right corner.
import { INK, mix } from '../look/colours.mjs';
import { picture, shape, thick } from '../look/svg.mjs';
import { emojiData } from '../tools/sources.mjs';

/** Its tail leaves the lower left corner, towards who speaks beside it. */
const SHAPE = 'M30 12H104A26 26 0 0 1 130 38V64A26 26 0 0 1 104 90H42Q24 94 5 107Q10 92 4 68V38A26 26 0 0 1 30 12z';
const LIP = 'M4 58V64A26 26 0 0 0 30 90H104A26 26 0 0 0 130 64V58A26 26 0 0 1 104 84H30A26 26 0 0 1 4 58z';

/** fill, outline, and the thing's code point. The texts' colours stand in the goods table; they are dark on light skins and light on dark ones. */
const SKINS = {
  default: ['#ffffff', INK.deep],
  cricket: ['#e9ffe6', '#0c7a38', '1f3cf'],
  jewelry: ['#5b2aa8', '#2a0f5c', '1f48e'],
  airdrop: ['#ffe6c2', '#8a4a12', '1f4e6'],
  cupid: ['#ffeaf3', '#d1437f', '1f498'],
  cat: ['#fff1db', '#a86a2c', '1f431'],
  planet: ['#28358f', '#0f1550', '1fa90'],
  diwali: ['#7a1f8f', '#3b0a4a', '1fa94'],
  christmas: ['#ffffff', '#a5122c', '1f384'],
};

const bubble = ([fill, outline, thing]) => ({
  w: 140,
  h: 112,
  slice: [70, 46, 46, 56],
  draw: async () => {
    const data = thing && (await emojiData(thing, 88));
    return picture(140, 112, () => thick(SHAPE, outline, 8) + shape(SHAPE, fill) + shape(LIP, mix(fill, outline, 0.2))
      + (data ? `<image href="${data}" x="96" y="0" width="44" height="44"/>` : ''));
  },
});

export const BUBBLES = Object.fromEntries(Object.entries(SKINS).map(([skin, look]) => [`bg_bubble_${skin}`, bubble(look)]));
