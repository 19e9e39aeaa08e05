// Hills in the evening light, behind the login and the lobby.
import { COLOURS, SEATS } from '../look/colours.mjs';
import { box, disc, put, shape } from '../look/svg.mjs';
import { cloud, hill, stars } from './scenery.mjs';

function evening(pen, w, h, horizon) {
  const x = w / 2;
  return box(0, 0, w, h, 0, pen.from(0, horizon + 50, '#3417a0', ['#5b33dc', 1, 0.4], ['#9a55f2', 1, 0.72], ['#ff9fc4', 1, 0.92], '#ffd39a'))
    + disc(x, horizon, 540, pen.glow(x, horizon, 540, ['#fff3c4', 0.85], ['#ffc48a', 0.35, 0.4], ['#ffc48a', 0]))
    + cloud(x - 317, horizon - 230, 1.1, '#ffd7ee', 0.45) + cloud(x + 310, horizon - 345, 1.4, '#e9c9ff', 0.35) + cloud(x + 158, horizon - 102, 0.8, '#ffe9d9', 0.6) + cloud(x - 180, horizon - 70, 0.6, '#fff', 0.5)
    + hill(w, h, horizon + 20, 90, 0.3, '#a066ee') + hill(w, h, horizon + 70, 70, 0.55, '#7f49e0')
    + shape(`M0 ${h}V${horizon + 60}Q${x} ${horizon - 50} ${w} ${horizon + 60}V${h}z`, pen.from(horizon - 20, horizon + 360, '#7a48e6', '#4320ad'));
}
/** A road of board squares that leads over the hills to the horizon. */
function road(w, horizon) {
  let squares = '';
  for (let y = horizon + 388, i = 0, near = 1; near > 0.045; i++, near = (y - horizon) / 358) {
    const s = 128 * near, x = w / 2 + Math.sin(i * 0.42 + 2.5) * 300 * near ** 0.8 * (1 - 0.35 * near);
    const [, face, edge] = i % 3 === 1 ? COLOURS[SEATS[((i - 1) / 3) % 4]] : ['', '#fff4dc', '#cdb0f2'];
    squares = put(x.toFixed(1), y.toFixed(1), box(-s / 2, -s * 0.28, s, s, s * 0.26, edge) + box(-s / 2, -s / 2, s, s, s * 0.26, face), 'scale(1 .5)') + squares;
    y -= s * 0.54;
  }
  return squares;
}

export const login = (pen, w, h, top) => evening(pen, w, h, top + 922) + stars(w, top + 560) + road(w, top + 924);

/** Calm: tiles and texts stand on it. */
export const lobby = (pen, w, h, top) => evening(pen, w, h, top + 1024);
