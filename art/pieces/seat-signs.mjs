// What a seat's house shows when its tokens are gone: its place, that all are home, that the player left. And the signs of the two teams.
import { COLOURS, INK, mix, SEAT_COLOURS, SIGNS } from '../look/colours.mjs';
import { GLYPHS } from '../look/glyphs.mjs';
import { line, picture, put, shape, thick } from '../look/svg.mjs';
import { raised } from '../look/surfaces.mjs';
import { PARTS } from '../parts/index.mjs';
import { emojiData, iconBody } from '../tools/sources.mjs';

const CROWN = await emojiData('1f451', 160);

/** A medal with the place; the winner's wears a crown. 140 x 160 units. */
export const place = (n) => picture(140, 160, () => {
  const medal = PARTS[`medal_${n}`].draw().replace('<svg ', '<svg x="13" y="27" ').replace('width="88" height="100"', 'width="114" height="130"');
  return medal + (n === 1 ? `<image href="${CROWN}" x="34" y="-12" width="72" height="72"/>` : '');
});

const badge = (size, colours, mark) => picture(size, size, (pen) => raised(pen, 0, 0, size, size, size / 2, colours, { lip: size * 0.07, edge: size * 0.04, rim: size * 0.045 }) + put(size / 2, size * 0.47, mark));
/** An icon around (0, 0), white with an outline. */
const icon = (name, size, outline) => `<g transform="scale(${size / 256}) translate(-128 -128)"><g color="${outline}" stroke="${outline}" stroke-width="34" stroke-linejoin="round">${iconBody(name)}</g><g color="#fff">${iconBody(name)}</g></g>`;

/** All four tokens of a colour are home. */
export const allHome = (colour) => badge(128, SEAT_COLOURS[colour], icon('house-simple-fill', 74, SEAT_COLOURS[colour][3]) + put(0, 9, shape(SIGNS[colour], SEAT_COLOURS[colour][1]), 'scale(1.5)'));
/** One token is home: a small mark for each. */
export const oneHome = (colour) => badge(40, SEAT_COLOURS[colour], line('M-8 0.5L-2.5 6L8.5-5', SEAT_COLOURS[colour][3], 9) + line('M-8 0.5L-2.5 6L8.5-5', INK.white, 5.5));
export const left = () => badge(128, COLOURS.grey, icon('sign-out-bold', 74, COLOURS.grey[3]));

const TEAMS = { a: ['#ffffff', '#e9dfff', INK.deep], b: ['#8b5cf6', '#4a27bd', '#170a45'] };
/** The pennant of a team, 44 x 56; its letter stands on it as a picture of its own. */
export const pennant = (team) => picture(44, 56, (pen) => {
  const [light, main, deep] = TEAMS[team], cloth = 'M6 5H38V46L22 37L6 46z';
  return thick(cloth, INK.white, 10) + thick(cloth, deep, 5.5) + shape(cloth, pen.down(light, main)) + line('M6 7H38', mix(light, INK.white, 0.6), 3, 0.8);
});
export const teamLetter = (team) => picture(32, 32, () => {
  const [width, letter] = GLYPHS[team.toUpperCase()], k = 0.42;
  return put(16 - (width * k) / 2, 29, shape(letter, team === 'a' ? INK.deep : INK.white), `scale(${k})`);
});
