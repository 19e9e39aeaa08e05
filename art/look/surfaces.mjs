// The three surfaces of everything that is touched: raised, pressed down, hollow.
import { INK, mix } from './colours.mjs';
import { box } from './svg.mjs';

/** The body of everything that can be pressed: outline, lip, and a face lit from above with a bright upper edge. */
export function raised(pen, x, y, w, h, r, [light, main, dark, deep], { lip = 9, edge = 4, rim = 5 } = {}) {
  const left = x + edge, top = y + edge, wide = w - 2 * edge, high = h - 2 * edge, corner = r - edge;
  return box(x, y, w, h, r, deep) + box(left, top, wide, high, corner, dark)
    + box(left + 0.5, top, wide - 1, high - lip - rim, corner, mix(light, INK.white, 0.55))
    + box(left, top + rim, wide, high - lip - rim, corner, pen.down(mix(light, main, 0.5), mix(main, dark, 0.1)));
}
/** The same, pressed down: the face stands 6 lower and turns darker. */
export const pressed = (pen, w, h, r, [, main, dark, deep]) => box(0, 0, w, h, r, deep) + box(4, 4, w - 8, h - 8, r - 4, dark)
  + box(4, 10, w - 8, h - 14, r - 4, pen.down(mix(main, dark, 0.35), mix(main, dark, 0.1)));
/** A hollow in a surface, with the shadow of its upper edge. */
export const hollow = (x, y, w, h, r, fill, shade, depth = 5) => box(x, y, w, h, r, shade) + box(x, y + depth, w, h - depth, r, fill);
