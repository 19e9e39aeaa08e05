// A stadium before the match.
import { COLOURS } from '../look/colours.mjs';
import { box, disc, join, line, put, shape, upTo } from '../look/svg.mjs';
import { many } from './scenery.mjs';

export function cricket(pen, w, h, top) {
  const x = w / 2, y = top + 300;
  const lamp = (dx) => line(`M${x + dx} ${y}V${top + 170}`, '#cfe3f5', 9) + disc(x + dx, top + 156, 190, pen.glow(x + dx, top + 156, 190, ['#fffbd6', 0.8], ['#fffbd6', 0]))
    + box(x + dx - 62, top + 122, 124, 66, 14, '#e8f3ff') + join(upTo(6), (i) => disc(x + dx - 38 + (i % 3) * 38, top + (i > 2 ? 170 : 141), 11, '#fffbe0'));
  const crowd = many(w / 4, (a, b, c) => disc(a * w, y - 84 + b * 66, 7, [COLOURS.yellow[1], '#fff', COLOURS.red[1], COLOURS.blue[0], COLOURS.orange[0]][Math.floor(c * 5)], 0.4));
  const mown = join(upTo(21), (i) => shape(`M${x + (i * 2 - 21) * 43} ${y}h43L${x + (i * 2 - 20) * 144} ${h}h-144z`, '#fff', 0.09));
  const wicket = join([-26, 0, 26], (dx) => box(dx - 6, -118, 12, 122, 6, '#b86e00') + box(dx - 6, -118, 8, 122, 4, '#ffd98a')) + box(-36, -128, 34, 10, 5, '#ffe9b8') + box(2, -128, 34, 10, 5, '#ffe9b8');
  return box(0, 0, w, h, 0, pen.from(top, y, '#1c5fc4', '#7cc4ff')) + box(0, y - 96, w, 100, 0, '#274a8f') + crowd + lamp(0) + lamp(-620) + lamp(620)
    + box(0, y, w, h - y, 0, pen.from(y, h, '#3fbf5a', '#12803f')) + mown + `<ellipse cx="${x}" cy="${top + 1230}" rx="450" ry="120" fill="#d9b77a" opacity=".6"/>` + put(x + 30, top + 1178, wicket);
}
