// A player's token, lit from the upper left, with the sign of its colour on its front.
import { COLOURS, INK, mix, SIGNS } from '../look/colours.mjs';
import { picture, put, shape } from '../look/svg.mjs';

const SKIRT = 'M48 46c-9 0-13 5-15 16-3 16-9 26-17 33-6 6-1 20 32 20s38-14 32-20c-8-7-14-17-17-33-2-11-6-16-15-16z';
const outlined = (tag, width) => tag.replace('/>', ` stroke="#fff" stroke-width="${width}" stroke-linejoin="round"/>`);
const oval = (x, y, rx, ry, fill, opacity, turn = 0) => `<ellipse rx="${rx}" ry="${ry}" transform="translate(${x} ${y}) rotate(${turn})" fill="${fill}" opacity="${opacity}"/>`;

/** 96 x 128 units; its foot stands 16 above the lower edge. */
export const token = (colour) => picture(96, 128, (pen) => {
  const [light, main, dark] = COLOURS[colour];
  const head = pen.glow(39, 22, 42, mix(light, INK.white, 0.25), [main, 1, 0.5], dark);
  const body = pen.glow(34, 56, 70, light, [main, 1, 0.45], dark);
  return oval(48, 112, 36, 11, INK.night, 0.28)
    + outlined(shape(SKIRT, body), 5)
    + `<path d="M18 100q4 9 30 9t30-9" fill="none" stroke="${dark}" stroke-width="4" stroke-linecap="round" opacity=".45"/>`
    + outlined(`<circle cx="48" cy="32" r="24" fill="${head}"/>`, 5)
    + oval(39, 22, 8, 5, INK.white, 0.8, -30)
    + `<path d="M30 90c3-5 6-11 7-18" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".5"/>`
    + put(50, 85, shape(SIGNS[colour], dark, 0.45), 'translate(0 1.6) scale(1.35)') + put(50, 85, shape(SIGNS[colour], INK.white, 0.95), 'scale(1.35)');
});

/** The shadow that stays on the square while the token hops. */
export const tokenShadow = () => picture(54, 24, () => oval(27, 12, 27, 12, INK.night, 0.35));
