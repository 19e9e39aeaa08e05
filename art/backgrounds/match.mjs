// The ground of a match: the game's own violet, with faint tiles.
import { INK } from '../look/colours.mjs';
import { box, disc, join, put, upTo } from '../look/svg.mjs';

export function match(pen, w, h) {
  const signs = join(upTo(Math.ceil(h / 120) + 1), (j) => join(upTo(Math.ceil(w / 120) + 1), (i) =>
    put(i * 120 + (j % 2) * 60, j * 120, box(-30, -30, 60, 60, 18, '#fff', 0.035) + disc(0, 0, 8, INK.night, 0.1), 'rotate(45)')));
  return box(0, 0, w, h, 0, pen.down(INK.violet, '#4a27c0', '#32159a')) + signs + disc(w / 2, h / 2, 768, pen.glow(w / 2, h / 2, 768, ['#a77dff', 0.55], ['#a77dff', 0]));
}
