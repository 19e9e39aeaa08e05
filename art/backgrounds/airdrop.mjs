// Crates that float down from the sky.
import { COLOURS } from '../look/colours.mjs';
import { box, line, put, shape } from '../look/svg.mjs';
import { cloud, hill } from './scenery.mjs';

/**
 * Everything but the sky and the hills is placed from the middle and from `top`, so a wider
 * picture shows more at the sides and moves nothing.
 */
export function airdrop(pen, w, h, top) {
  const x = w / 2;
  // The ropes are painted first, so that parachute and box hide their ends. The point given lies
  // between the two: at size 0.84 the crate reaches about 101 above it and 79 below.
  const crate = (dx, dy, size, colour) => put(x + dx, top + dy, line('M-58-52L-26 36M58-52L26 36M0-52V36', '#fff', 3)
    + shape('M-76-46A76 74 0 0 1 76-46Q56-64 38-46Q20-64 0-46Q-20-64-38-46Q-56-64-76-46z', COLOURS[colour][1]) + shape('M-38-46Q-36-100 0-120Q36-100 38-46Q20-64 0-46Q-20-64-38-46z', '#fff')
    + box(-34, 34, 68, 60, 12, '#8a4a12') + box(-34, 30, 68, 56, 12, '#e39a45') + line('M-34 58H34', '#8a4a12', 5) + box(-9, 48, 18, 20, 5, COLOURS.yellow[0]), `scale(${size})`);
  // Painted from far to near: sky, clouds, crates, then three hills, each lower and darker than
  // the last.
  return box(0, 0, w, h, 0, pen.from(0, top + 1150, '#2b7fe6', '#6bbcff', '#c9efff')) + cloud(x - 290, top + 250, 1, '#fff', 0.7) + cloud(x + 300, top + 150, 1.2, '#fff', 0.6) + cloud(x - 600, top + 420, 1.6, '#fff', 0.7) + cloud(x + 640, top + 560, 1.5, '#fff', 0.6)
    + crate(0, 206, 0.84, 'red') + crate(-540, 300, 1.2, 'yellow') + crate(560, 380, 1.4, 'purple')
    + hill(w, h, top + 1100, 90, 0.3, '#66c46a') + hill(w, h, top + 1165, 60, 0.55, '#35a050') + hill(w, h, top + 1240, 50, 0.2, '#1d7f3d');
}
