// Buttons.
import { COLOURS, INK } from '../look/colours.mjs';
import { line, put } from '../look/svg.mjs';
import { pressed, raised } from '../look/surfaces.mjs';
import { part } from './part.mjs';

/**
 * Open lines around (0, 0): only their stroke gives them body.
 */
const CROSS = 'M-14-14L14 14M14-14L-14 14', ARROW = 'M17 0H-17M-3-15L-18 0L-3 15', PLUS = 'M0-17V17M-17 0H17';
/**
 * Marks are designed for a button of 88 and scaled from there: at 48 the plus shrinks to about
 * 0.55. They sit at 0.47 of the height, a little above the middle, because the lip takes up the
 * bottom.
 */
const round = (name, size, colour, mark) => part(name, size, size, undefined, (pen) => raised(pen, 0, 0, size, size, size / 2, COLOURS[colour], { lip: size * 0.09 })
  + (mark ? put(size / 2, size * 0.47, line(mark, COLOURS[colour][3], 18) + line(mark, INK.white, 11), `scale(${size / 88})`) : ''));
for (const c of ['green', 'yellow', 'blue', 'red', 'purple']) {
  // Both states share size and borders, so one can replace the other without a shift.
  part(`button_${c}`, 200, 96, [56, 0, 56, 0], (pen) => raised(pen, 0, 0, 200, 96, 46, COLOURS[c]));
  part(`button_${c}_down`, 200, 96, [56, 0, 56, 0], (pen) => pressed(pen, 200, 96, 46, COLOURS[c]));
  round(`round_${c}`, 88, c);
}
part('button_off', 200, 96, [56, 0, 56, 0], (pen) => raised(pen, 0, 0, 200, 96, 46, COLOURS.grey));
round('round_off', 88, 'grey');
round('close', 80, 'red', CROSS);
round('back', 88, 'purple', ARROW);
round('plus', 48, 'green', PLUS);
