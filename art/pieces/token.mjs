// A player's token, lit from the upper left, with the sign of its colour on its front.
import { INK, mix, SEAT_COLOURS, SIGNS } from '../look/colours.mjs';
import { picture, put, shape, thick } from '../look/svg.mjs';

const SKIRT = 'M48 44c-11 0-17 6-20 17-3 13-8 24-15 33-6 8 0 21 35 21s41-13 35-21c-7-9-12-20-15-33-3-11-9-17-20-17z';
const outlined = (tag, width) => tag.replace('/>', ` stroke="#fff" stroke-width="${width}" stroke-linejoin="round"/>`);
const oval = (x, y, rx, ry, fill, opacity, turn = 0) => `<ellipse rx="${rx}" ry="${ry}" transform="translate(${x} ${y}) rotate(${turn})" fill="${fill}" opacity="${opacity}"/>`;

/** 96 x 128 units; its foot stands 16 above the lower edge. */
export const token = (colour) => picture(96, 128, (pen) => {
  const [light, main, dark] = SEAT_COLOURS[colour];
  const head = pen.glow(39, 22, 42, mix(light, INK.white, 0.25), [main, 1, 0.5], dark);
  const body = pen.glow(34, 56, 70, light, [main, 1, 0.45], dark);
  return oval(48, 112, 36, 11, INK.night, 0.28)
    + outlined(shape(SKIRT, body), 5)
    + `<path d="M18 100q4 9 30 9t30-9" fill="none" stroke="${dark}" stroke-width="4" stroke-linecap="round" opacity=".45"/>`
    + outlined(`<circle cx="48" cy="32" r="24" fill="${head}"/>`, 5)
    + oval(39, 22, 8, 5, INK.white, 0.8, -30)
    + put(48, 84, thick(SIGNS[colour], dark, 4) + shape(SIGNS[colour], INK.white), 'scale(1.8)');
});

/** The shadow that stays on the square while the token hops. */
export const tokenShadow = () => picture(54, 24, () => oval(27, 12, 27, 12, INK.night, 0.35));
