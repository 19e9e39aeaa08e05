// The marks of the beginner's tips.
import { COLOURS } from '../look/colours.mjs';
import { picture, put, thick } from '../look/svg.mjs';

/**
 * Draws two fat arrows and a square frame in yellow, each as a function that runs only when its
 * entry's draw is called. The sizes beside it must match those given to picture.
 */
const DOWN = 'M-7-15H7V1H16L0 17L-16 1H-7z', UP = 'M-7 15H7V-1H16L0-17L-16-1H-7z';
const pointer = (arrow) => picture(56, 60, (pen) => {
  const [light, main, dark, deep] = COLOURS.yellow;
  return put(28, 31, thick(arrow, deep, 15) + thick(arrow, dark, 9)) + put(28, 28.5, thick(arrow, pen.down(light, main), 7));
});
/** A frame around a safe square. */
const frame = () => picture(64, 64, () => {
  const ring = (colour, width) => `<rect x="7" y="7" width="50" height="50" rx="13" fill="none" stroke="${colour}" stroke-width="${width}"/>`;
  // The widest ring goes first: widths of 10, 7 and 4 leave 1.5 units of each lower ring visible
  // on both sides.
  return ring(COLOURS.yellow[3], 10) + ring('#ffffff', 7) + ring(COLOURS.yellow[1], 4);
});

export const GUIDE_MARKS = {
  img_power_up_arrow_3: { w: 56, h: 60, draw: () => pointer(DOWN) }, // over a token
  img_power_up_arrow_4: { w: 56, h: 60, draw: () => pointer(UP) }, // under a square
  img_power_up_arrow_5: { w: 64, h: 64, draw: frame },
};
