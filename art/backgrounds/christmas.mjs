// Snow, trees and a string of lights.
import { COLOURS, SEATS } from '../look/colours.mjs';
import { box, disc, join, line, put, shape, upTo } from '../look/svg.mjs';
import { hill, many } from './scenery.mjs';

export function christmas(pen, w, h, top) {
  // `n` counts the arcs of the wire, each 80 wide. Rounding up and doubling makes them reach both
  // edges: a width of 720 gives 10 arcs, 800 in all, so 40 hang over at each side.
  const x = w / 2, y = top + 92, n = 2 * Math.ceil(w / 160);
  // Three tiers from the lowest up, each narrower and lighter and covering the top of the one
  // below, with snow on its tip.
  const tree = (dx, dy, size) => put(x + dx, top + dy, box(-9, -14, 18, 24, 4, '#6a3a1a') + join([[0, 70, '#15704a'], [-44, 58, '#1c8a58'], [-84, 44, '#26a468']], ([up, r, green]) =>
    shape(`M0 ${up - 92}L${r} ${up - 10}Q0 ${up + 10} ${-r} ${up - 10}z`, green) + shape(`M0 ${up - 92}L${r * 0.36} ${up - 62}Q${r * 0.1} ${up - 70} 0 ${up - 58}Q${-r * 0.14} ${up - 70} ${-r * 0.36} ${up - 62}z`, '#fff')), `scale(${size})`);
  // An arc with its control point at 44 sags by half of that, 22.
  const wire = `M${x - n * 40} ${y}${join(upTo(n), () => 'q40 44 80 0')}`;
  // Two bulbs to an arc, 20 and 60 along it, where the wire hangs equally low, about 16.5. Their
  // tops are at 17, so they seem to hang from it. The glow fades to nothing in the bulb's own
  // colour.
  const bulbs = join(upTo(2 * n), (i) => { const at = x - n * 40 + 20 + i * 40, [light, main] = COLOURS[SEATS[i % 4]]; return disc(at, y + 28, 30, pen.glow(at, y + 28, 30, [light, 0.6], [light, 0])) + `<ellipse cx="${at}" cy="${y + 28}" rx="8" ry="11" fill="${main}"/>`; });
  // The number of snowflakes grows with the area, so they are equally dense in every size. The
  // trees stand between the first hill and the nearer two, which are painted over their feet.
  return box(0, 0, w, h, 0, pen.from(0, top + 1150, '#16245f', '#27509a', '#5b9bd5')) + many(w * h / 7000, (a, b, c) => disc(a * w, b * h, 2 + c * 4, '#fff', 0.3 + c * 0.5)) + line(wire, '#0d1740', 4) + bulbs
    + hill(w, h, top + 1090, 60, 0.3, '#7fadde') + tree(-560, 1130, 2.2) + tree(-420, 1150, 1.4) + tree(500, 1130, 2) + tree(680, 1150, 2.6) + tree(30, 1176, 0.98) + hill(w, h, top + 1190, 40, 0.5, '#a9cdf0') + hill(w, h, top + 1260, 40, 0.2, '#d3e7fb');
}
