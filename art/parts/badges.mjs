// Badges, counters, stars and medals.
import { COLOURS, INK, mix } from '../look/colours.mjs';
import { box, disc, line, put, shape, thick } from '../look/svg.mjs';
import { hollow, raised } from '../look/surfaces.mjs';
import { GLYPHS } from '../look/glyphs.mjs';
import { part } from './part.mjs';

/**
 * Returns a drawing function that waits for its pen. A radius of half the size makes a circle with
 * a white rim of 4; the face ends 2 above the dark red below it, which leaves a thin lip.
 */
const badge = (size) => (pen) => box(0, 0, size, size, size / 2, INK.white) + box(4, 4, size - 8, size - 8, size / 2 - 4, COLOURS.red[2]) + box(4, 4, size - 8, size - 10, size / 2 - 5, pen.down('#ee3549', '#cf1a33'));
part('dot', 30, 30, undefined, badge(30));
// The ends of 20 and 20 leave 2 columns of the 42 to stretch, so the circle grows into a pill.
part('dot_count', 42, 42, [20, 0, 20, 0], badge(42));
for (const [name, c] of [['tag_hot', 'red'], ['tag_new', 'green']]) {
  // The body takes 44 of the 52 units, the tail hangs in the rest. Its outline goes under the
  // body, its filling over it in the colour of the lip, so that no outline cuts the tail off.
  part(name, 96, 52, [44, 0, 24, 0], (pen) => shape('M20 34L10 52L40 40z', COLOURS[c][3]) + raised(pen, 0, 0, 96, 44, 18, COLOURS[c], { lip: 4, edge: 3.5, rim: 3 }) + shape('M21 36L17 45L35 37z', COLOURS[c][2]));
}
for (const [name, c] of [['counter_coin', 'yellow'], ['counter_gem', 'blue']]) {
  part(name, 120, 56, [30, 0, 30, 0], () => box(0, 0, 120, 56, 28, mix(COLOURS[c][1], INK.night, 0.35)) + hollow(3, 3, 114, 50, 22, INK.well, INK.night));
}
/**
 * Drawn around (0, 0), so that scaling leaves its middle in place.
 */
const STAR = 'M0-40L11.8-15.2L38-12.4L18.6 6.4L23.5 32.4L0 19.6L-23.5 32.4L-18.6 6.4L-38-12.4L-11.8-15.2z';
for (const [name, c] of [['star', 'yellow'], ['star_off', 'grey']]) {
  const [light, main, dark, deep] = COLOURS[c];
  // Outline, lip, bright edge and face are the same star with ever thinner strokes: 22, 13, 12,
  // 11. The small shifts in height let the lip show below and the bright edge above.
  part(name, 104, 104, undefined, (pen) => put(52, 56, thick(STAR, deep, 22)) + put(52, 55, thick(STAR, dark, 13)) + put(52, 51, thick(STAR, mix(light, INK.white, 0.6), 12))
    + put(52, 53, thick(STAR, pen.down(mix(light, main, 0.3), main), 11), 'scale(.97)'));
}
const METALS = [COLOURS.yellow, ['#ffffff', '#c9d2ea', '#7d89ad', '#3c4568'], ['#ffd9b3', '#e8935a', '#a5552a', '#56280f']];
const ENDS = 'M18 52L11 91L27 86L37 96L46 62zM70 52L77 91L61 86L51 96L42 62z';
for (const place of [1, 2, 3, 4, 5, 6]) {
  // Places 1 to 3 find a metal; place 4 reads METALS[3], which is undefined, and so falls back to
  // purple, as do 5 and 6.
  const colours = METALS[place - 1] ?? COLOURS.purple, [, main, dark, deep] = colours;
  part(`medal_${place}`, 88, 100, undefined, (pen) => {
    const [width, figure] = GLYPHS[place];
    // The ribbon ends come first, so that the medal covers their tops. The figure is centred on 44
    // by half its scaled width: 0.28 is half of .56, so a width of 50 starts at 44 - 14 = 30.
    return (place <= 3 ? line(ENDS, COLOURS.red[3], 5) + shape(ENDS, COLOURS.red[1]) : '') + raised(pen, 4, 0, 80, 82, 40, colours, { lip: 6 })
      + disc(44, 39.5, 26, mix(main, dark, 0.35)) + disc(44, 41.5, 25, main) + put(44 - width * 0.28, 60, thick(figure, deep, 14) + shape(figure, INK.white), 'scale(.56)');
  });
}
