// Window frames, cards and hollows.
import { COLOURS, INK, mix } from '../look/colours.mjs';
import { box, line, put, shape } from '../look/svg.mjs';
import { hollow, raised } from '../look/surfaces.mjs';
import { part } from './part.mjs';

/**
 * `top` is where the cream hollow begins; it ends 40 above the bottom. From back to front: shadow,
 * outline, lip, bright edge, face, hollow.
 */
const frame = (pen, w, h, top) => box(0, 8, w, h - 8, 56, INK.night, 0.4) + box(0, 0, w, h - 8, 56, INK.deep) + box(5, 5, w - 10, h - 18, 51, INK.shade)
  + box(5.5, 5, w - 11, 120, 51, '#e3d4ff') + box(5, 11, w - 10, h - 34, 50, pen.from(5, top + 40, '#a47cff', INK.frame))
  + hollow(21, top, w - 42, h - top - 40, 36, INK.cream, INK.shade);
// The rows that stretch, 130 to 180, lie between the hollow's corners: it runs from 88 to 220 with
// a radius of 36. A change of `top` needs new borders.
part('panel', 240, 260, [60, 130, 60, 80], (pen) => frame(pen, 240, 260, 88));
part('popup', 200, 200, [60, 64, 60, 80], (pen) => frame(pen, 200, 200, 26));
/** A title's ribbon in a candy colour. */
export const ribbon = (colours) => (pen) => {
  const [, main, dark, deep] = colours, cloth = 'M4 34H92V106H4L24 70z';
  const tail = line(cloth, deep, 5) + shape(cloth, mix(main, dark, 0.45)) + shape('M50 86h42v20z', deep);
  // The right tail is the left one mirrored: x becomes 360 - x. The body comes after both and
  // hides their inner ends. Each tail ends at 92, within the border of 100, so only the body is
  // stretched.
  return tail + put(360, 0, tail, 'scale(-1 1)') + raised(pen, 48, 2, 264, 88, 24, colours, { lip: 7 })
    + line('M72 21H288M72 71H288', INK.white, 2.5, 0.28);
};
part('ribbon', 360, 112, [100, 0, 100, 0], ribbon(COLOURS.red));
// The lower border is 36 instead of 32, as the lip of 5 lies there.
part('card', 96, 96, [32, 32, 32, 36], () => box(0, 0, 96, 96, 28, INK.line) + box(0, 0, 96, 91, 28, INK.white));
part('card_own', 96, 96, [32, 32, 32, 36], () => box(0, 0, 96, 96, 28, '#f2b21b') + box(4, 4, 88, 84, 24, '#fff3c4'));
part('well', 96, 96, [32, 32, 32, 32], () => hollow(0, 0, 96, 96, 28, INK.sand, INK.line, 4));
part('cover', 16, 16, [4, 4, 4, 4], () => box(0, 0, 16, 16, 0, INK.night, 0.74));
