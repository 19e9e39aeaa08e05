// The sample of a seat's colour, with its sign.
import { INK, SEAT_COLOURS, SIGNS } from '../look/colours.mjs';
import { picture, put, shape } from '../look/svg.mjs';
import { raised } from '../look/surfaces.mjs';

/**
 * Puts the white sign over a fainter, darker copy 1.5 units lower, which reads as its shadow;
 * translate stands before scale, so the shift is not enlarged.
 */
export const swatch = (colour) => picture(64, 64, (pen) => raised(pen, 0, 0, 64, 64, 22, SEAT_COLOURS[colour], { lip: 5, edge: 3.5, rim: 3.5 })
  + put(32, 30, shape(SIGNS[colour], SEAT_COLOURS[colour][2], 0.6), 'translate(0 1.5) scale(1.5)') + put(32, 30, shape(SIGNS[colour], INK.white), 'scale(1.5)'));
