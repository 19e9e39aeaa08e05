// The frames around a four-seat board that a theme brings: gold with lights; at Christmas candy stripes on the board's
// rim, snow on top, a garland below. 720 x 780 units; the board's middle lies 10 above the frame's.
import { COLOURS } from '../look/colours.mjs';
import { disc, join, picture, shape, upTo } from '../look/svg.mjs';
import { emojiData } from '../tools/sources.mjs';

const BOARD_TOP = 21.5, BOARD_SIZE = 717, RIM = 7, CORNER = 49;
const BALLS = ['red', 'yellow', 'blue', 'purple'];

/** A line along the board's rim. */
const rim = (colour, more = '', width = RIM) => `<rect x="${1.5 + RIM / 2}" y="${BOARD_TOP + RIM / 2}" width="${BOARD_SIZE - RIM}" height="${BOARD_SIZE - RIM}" rx="${CORNER}" fill="none" stroke="${colour}" stroke-width="${width}"${more}/>`;

/** Gold with lights. */
export const goldenFrame = () => picture(720, 780, () => {
  const [light, main, dark, deep] = COLOURS.yellow;
  const length = 4 * (BOARD_SIZE - RIM - 2 * CORNER) + 2 * Math.PI * CORNER;
  const lights = (colour, width) => rim(colour, ` stroke-dasharray="0 ${length / 56}" stroke-linecap="round"`, width);
  return rim(deep, '', RIM + 3) + rim(dark) + rim(main, '', RIM - 2.5) + lights(deep, 12) + lights(light, 8.5) + lights('#ffffff', 4);
});

/** Snow that lies on the upper edge, and hangs over it in drops: [width, depth] from right to left. */
const DROPS = [[46, 22], [60, 10], [52, 24], [70, 8], [58, 18], [74, 10], [50, 12], [62, 8], [66, 20], [54, 10], [48, 24], [62, 14]];
function snow(lower) {
  const edge = 22 + lower, drops = join(DROPS, ([width, depth]) => `q${-width / 2} ${depth} ${-width} 0`);
  return `M8 ${edge}Q6 6 46 7Q190-4 360 5T674 7Q714 6 712 ${edge}${drops}L8 ${edge}z`;
}

export const christmasFrame = async () => {
  const bow = await emojiData('1f380', 180), bells = await emojiData('1f514', 100);
  return picture(720, 780, () => {
    const bottom = BOARD_TOP + BOARD_SIZE;
    const along = (i, n) => { const x = 40 + (640 * i) / (n - 1), part = ((x - 40) % 320) / 320; return [x, bottom - 6 + 64 * part * (1 - part)]; };
    const twig = (i) => { const [x, y] = along(i, 81), turn = (i * 73) % 180; return `<path d="M-15 0Q0-7 15 0Q0 7-15 0z" transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${turn})" fill="${['#15704a', '#1c8a58', '#26a468'][i % 3]}"/>`; };
    const ball = (i) => { const [x, y] = along(i, 17), [light, main, dark] = COLOURS[BALLS[i % 4]]; return i % 8 === 0 ? '' : disc(x, y + 9, 10.5, dark) + disc(x, y + 8, 9.5, main) + disc(x - 3, y + 4.5, 3, light); };
    const hung = (data, x, y, size) => `<image href="${data}" x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}"/>`;
    return rim('#ffffff') + rim(COLOURS.red[1], ' stroke-dasharray="15 15"') + shape(snow(4), '#a9c8f0') + shape(snow(0), '#ffffff')
      + join(upTo(81), twig) + join(upTo(17), ball) + hung(bow, 360, bottom + 10, 62) + hung(bells, 40, bottom, 44) + hung(bells, 680, bottom, 44);
  });
};
