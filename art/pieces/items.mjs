// Power items: as they lie on the board, and the pictures that explain them.
import { COLOURS, INK, mix } from '../look/colours.mjs';
import { box, disc, hoop, join, line, picture, put, thick, upTo } from '../look/svg.mjs';
import { emojiData } from '../tools/sources.mjs';
import { bubble, die, emoji, pawn, scene, shadow, shine } from './scenes.mjs';

const SIZE = 64;

/** A thing on a button of candy, small enough for a square of the board. */
const badge = (code, colour) => ({
  w: SIZE,
  h: SIZE,
  draw: async () => {
    const thing = await emojiData(code, 96), [light, main, dark, deep] = COLOURS[colour], side = 39;
    return picture(SIZE, SIZE, (pen) => disc(32, 34, 28, deep) + disc(32, 33, 26, dark) + disc(32, 31, 26, pen.down(light, main))
      + hoop(32, 31, 24, INK.white, 3, 0.9) + disc(32, 31, 21.5, pen.down(mix(light, INK.white, 0.45), light), 0.85)
      + `<image href="${thing}" x="${32 - side / 2}" y="${31 - side / 2}" width="${side}" height="${side}"/>`);
  },
});

export const ITEMS = {
  item_lucky: badge('1f340', 'yellow'),
  item_double: badge('23e9', 'purple'),
  item_control: badge('1f3af', 'purple'),
  item_shield: badge('1f6e1', 'purple'),
};

const STORY = [480, 176];
const SQUARE = 50;
const squares = (count, x, y, marked) => join(upTo(count), (i) => box(x + i * SQUARE, y, SQUARE - 5, SQUARE - 5, 11, INK.line) + box(x + i * SQUARE, y - 3, SQUARE - 5, SQUARE - 5, 11, i === marked ? COLOURS.yellow[0] : INK.white));
const hop = (x0, x1, y, height, colour) => line(`M${x0} ${y}Q${(x0 + x1) / 2} ${y - height} ${x1} ${y}`, INK.white, 12) + line(`M${x0} ${y}Q${(x0 + x1) / 2} ${y - height} ${x1} ${y}`, colour, 6);
const tip = (x, y, colour) => put(x, y, thick('M-9-8L0 5 9-8z', INK.white, 8) + thick('M-9-8L0 5 9-8z', colour, 3));

export const STORIES = {
  /** A three that goes six squares far. */
  explain_double: scene(...STORY, () => [
    squares(7, 112, 122, 6), shadow(135, 158, 40), die(3, 6, 40, 74, -8), die(3, 46, 88, 74, 8),
    hop(152, 276, 104, 84, COLOURS.blue[1]), hop(294, 424, 104, 84, COLOURS.blue[1]), tip(428, 104, COLOURS.blue[1]), pawn('blue', 112, 82, 74),
  ]),
  /** The hand that takes the six. */
  explain_control: scene(...STORY, () => [
    ...upTo(5).map((i) => die(i + 1, 14 + i * 68, 74, 60, 0)),
    `<rect x="352" y="34" width="118" height="118" rx="30" fill="${COLOURS.yellow[1]}"/><rect x="358" y="40" width="106" height="106" rx="25" fill="${COLOURS.yellow[0]}"/>`,
    die(6, 367, 49, 88, 0), emoji('1f446', 384, 106, 66, -12),
  ]),
  /** A token in its bubble, and the one that bounces off. */
  explain_shield: scene(...STORY, () => [
    squares(5, 116, 122, 2), shadow(238, 158, 46), bubble(238, 96, 70), pawn('blue', 200, 46, 100), shine(238, 96, 70),
    `<g transform="rotate(-26 356 110)">`, pawn('red', 326, 62, 88), '</g>', emoji('1f4a5', 292, 36, 60, 0),
  ]),
};
