import { INK } from './look/colours.mjs';
import { box, disc, join, picture, put, thick } from './look/svg.mjs';
import { GLYPHS } from './look/glyphs.mjs';

/** The game's name in two lines; the "o" of Tarvo is a die that shows one. */
export const logo = () => picture(620, 372, (pen) => {
  const letters = [];
  const word = (text, x, y, size, colours, moves) => [...text].forEach((letter, i) => {
    const [width, d] = GLYPHS[letter], k = size / 100, [turn, lift, gap] = moves[i];
    letters.push({ d, k, colours, at: `translate(${x.toFixed(1)} ${y + lift}) rotate(${turn} ${width * k / 2} ${-size * 0.3}) scale(${k})` });
    x += width * k + gap;
  });
  word('Tarv', 42, 180, 212, ['#fff6c9', pen.down('#ffe066', '#ffb800', '#ff9a0a'), '#c25e00'], [[-7, 4, -18], [3, 0, 6], [-3, 3, 0], [4, -2, 0]]);
  word('World', 92, 330, 158, ['#ffffff', pen.down('#ffffff', '#efe6ff'), '#a78ae6'], [[-4, 0, 6], [3, 0, 7], [-2, 0, 7], [2, 0, 6], [4, 0, 0]]);
  const layer = (down, width, paint) => put(0, down, join(letters, (l) => `<g transform="${l.at}">${thick(l.d, paint(l.colours), (width / l.k).toFixed(1))}</g>`));
  const die = (...layers) => put(520, 112, join(layers, ([grow, down, paint]) => box(-58 - grow, -58 - grow + down, 116 + 2 * grow, 116 + 2 * grow, 34 + grow, paint)), 'rotate(13)');
  const gaps = box(372, 250, 46, 60, 8, INK.deep) + box(120, 84, 40, 46, 8, INK.deep); // small holes between the letters
  return die([20, 10, INK.night]) + layer(10, 40, () => INK.night) + die([20, 0, INK.deep]) + gaps + layer(0, 40, () => INK.deep)
    + layer(9, 4, ([, , lip]) => lip) + layer(0, 4, ([rim]) => rim) + layer(4, 3, ([, face]) => face)
    + die([8, 3, INK.deep], [0, 8, '#a78ae6'], [0, 0, INK.white], [-2, 3, pen.down(INK.white, '#eee5ff')])
    + put(520, 112, disc(0, 4, 31, '#8c0f25') + disc(0, 8, 28.5, pen.down('#f0384b', '#ff6a72')), 'rotate(13)');
});
