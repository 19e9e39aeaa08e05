// Choices, text fields, switches and progress bars.
import { COLOURS, INK, mix } from '../look/colours.mjs';
import { box, disc, hoop, line, put } from '../look/svg.mjs';
import { hollow, raised } from '../look/surfaces.mjs';
import { part } from './part.mjs';

const chosen = (w, h, r) => (pen) => raised(pen, 0, 0, w, h, r, COLOURS.yellow, { lip: 6, rim: 4 });
part('tab_on', 96, 72, [34, 0, 34, 0], chosen(96, 72, 34));
// The white face is 5 shorter than the body, which leaves the lip; its radius of 29.5 is half its
// height, so the ends stay round.
part('chip', 96, 64, [34, 0, 34, 0], () => box(0, 0, 96, 64, 32, INK.line) + box(0, 0, 96, 59, 29.5, INK.white));
part('chip_on', 96, 64, [34, 0, 34, 0], chosen(96, 64, 32));
// The borders of 50 hold the whole corner of radius 34, so only straight edges are stretched.
part('option', 160, 160, [50, 50, 50, 50], () => box(0, 2, 160, 158, 34, INK.line) + box(0, 2, 160, 150, 34, INK.white));
part('option_on', 160, 160, [50, 50, 50, 50], (pen) => raised(pen, 0, 0, 160, 160, 34, COLOURS.yellow, { lip: 7 }) + box(13, 15, 134, 126, 24, '#fffbe9'));
// The scale shrinks the stroke too: 11 becomes about 6.8.
part('check', 48, 48, undefined, (pen) => raised(pen, 0, 0, 48, 48, 24, COLOURS.green, { lip: 4, edge: 3, rim: 3 }) + put(24, 22, line('M-16 1L-5 12L17-11', INK.white, 11), 'scale(.62)'));
// The two states differ in nothing but the colour of the edge.
for (const [name, edge] of [['input', '#b8a3d9'], ['input_on', COLOURS.purple[1]]]) {
  part(name, 96, 80, [32, 32, 32, 32], () => box(0, 0, 96, 80, 26, edge) + hollow(4, 4, 88, 72, 22, INK.white, '#e5daf3'));
}
for (const on of [true, false]) {
  part(on ? 'switch_on' : 'switch_off', 112, 64, undefined, (pen) => {
    // The knob has a radius of 32: on, it covers 46 to 110, off, 2 to 66. The sign lies on the
    // side it leaves free, the bar at 28 or the ring at 80.
    const [, main, dark, deep] = COLOURS[on ? 'green' : 'grey'], x = on ? 78 : 34;
    // The track is 56 high and the knob 64, so the knob stands out by 4 above and below.
    return box(0, 4, 112, 56, 28, deep) + hollow(4, 8, 104, 48, 24, main, dark, 6) + (on ? line('M28 25V39', INK.white, 6) : hoop(80, 32, 7, INK.white, 5))
      + disc(x, 32, 32, deep) + disc(x, 32, 28, '#cfc6e6') + disc(x, 29.5, 25.5, pen.down(INK.white, '#f1ecfb'));
  });
}
// The hollow is 26 high, the bars below are 24, so a bar fits inside with 1 to spare on either
// side.
part('progress', 64, 32, [18, 0, 18, 0], () => box(0, 0, 64, 32, 16, INK.night) + hollow(3, 3, 58, 26, 12, '#3a2290', '#27146a', 4));
for (const c of ['green', 'yellow', 'blue']) {
  const [light, main, dark] = COLOURS[c];
  // The gloss runs from 7 to 41, across the borders of 14; being a level stripe, it can be
  // stretched in its middle without harm.
  part(`progress_${c}`, 48, 24, [14, 0, 14, 0], (pen) => box(0, 0, 48, 24, 12, dark) + box(0, 0, 48, 21, 10.5, pen.down(mix(light, main, 0.2), main)) + box(7, 4, 34, 5, 2.5, INK.white, 0.6));
}
