// A night of neon lights.
import { INK, mix } from '../look/colours.mjs';
import { box, disc, join, line, put, upTo } from '../look/svg.mjs';
import { stars } from './scenery.mjs';

export function neon(pen, w, h, top) {
  const x = w / 2, y = top + 1024, tube = (d, colour, width) => line(d, colour, width * 4, 0.16) + line(d, colour, width * 2, 0.35) + line(d, mix(colour, INK.white, 0.55), width * 0.8);
  // Beside the boards real dice lie: nothing here may look like one.
  const planet = (dx, dy, size, turn, colour) => put(x + dx, top + dy, tube('M-40 0A40 40 0 1 1 40 0A40 40 0 1 1-40 0z', colour, 4)
    + tube('M-39 10Q-78 26-62 34Q-40 44 8 22T66-18Q62-32 36-17', colour, 3), `rotate(${turn}) scale(${size})`);
  const floor = join(upTo(12), (i) => `M0 ${y + 256 * (i / 7) ** 1.8}H${w}`) + join(upTo(41), (i) => `M${x + (i - 20) * 40} ${y}L${x + (i - 20) * 390} ${y + 512}`);
  return box(0, 0, w, h, 0, pen.from(0, y, '#140a45', '#26106b', '#5b1690')) + stars(w, top + 400, '#9be8ff') + disc(x, y, 430, pen.glow(x, y, 430, ['#ff4fd8', 0.6], ['#ff4fd8', 0]))
    + box(0, y, w, h - y, 0, pen.from(y, h, '#3a0f7d', '#12063c')) + tube(floor, '#e04fd8', 1.5)
    + planet(-520, 330, 1.3, 8, '#ff5ad9') + planet(560, 420, 1.5, -14, '#33e1ff');
}
