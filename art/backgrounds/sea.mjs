// Under water, with light from above.
import { box, disc, join, line, put, shape } from '../look/svg.mjs';
import { hill, many } from './scenery.mjs';

const weed = (x, y, size, fill) => put(x, y, join([[-22, 150, 1], [0, 220, -1], [24, 120, 1]], ([dx, tall, side]) =>
  line(`M${dx} 0C${dx - 26 * side} ${-tall * 0.3} ${dx + 26 * side} ${-tall * 0.6} ${dx} ${-tall}`, fill, 17)), `scale(${size})`);
const coral = (x, y, size, fill) => put(x, y, line('M0 0V-90M0-34C-40-40-46-70-44-100M0-52C36-56 44-84 40-116M-43-78C-66-82-72-98-70-116', fill, 20), `scale(${size})`);

export function sea(pen, w, h, top) {
  const x = w / 2, ground = top + 1190;
  const ray = (dx, wide, lean, light) => shape(`M${x + dx} 0h${wide}L${x + dx + wide * 2.3 + lean} ${ground}h${-wide * 2.4}z`, pen.from(0, ground, ['#ffffff', light], ['#ffffff', 0]));
  return box(0, 0, w, h, 0, pen.from(0, h, '#43c3f7', ['#2a86f5', 1, 0.32], ['#3a4fe0', 1, 0.68], '#4a27bd'))
    + ray(-420, 90, -260, 0.2) + ray(-150, 130, -90, 0.24) + ray(130, 70, 60, 0.2) + ray(330, 140, 260, 0.18)
    + many(w / 26, (a, b, c) => disc(a * w, b * ground, 3 + c * 9, '#ffffff', 0.1 + c * 0.1))
    + hill(w, h, ground - 70, 70, 0.3, '#4338c4') + weed(x - 318, ground + 60, 1.1, '#2f9c9a') + weed(x + 322, ground + 70, 1.2, '#2f9c9a') + weed(x - 700, ground + 50, 1.5, '#2f9c9a') + weed(x + 760, ground + 40, 1.6, '#2f9c9a')
    + coral(x + 236, ground + 60, 0.9, '#e0568f') + coral(x - 226, ground + 70, 0.8, '#f0883c') + coral(x + 560, ground + 50, 1.3, '#e0568f') + coral(x - 520, ground + 60, 1.4, '#f0883c')
    + hill(w, h, ground + 30, 56, 0.55, '#3420a4');
}
