// The large lucky wheel of its window: a disc that turns, its hub and the pointer, which stand still.
import { COLOURS, INK } from '../look/colours.mjs';
import { disc, join, picture, shape, upTo } from '../look/svg.mjs';

/**
 * The number of fields must be even, or two cream ones would meet, and half of it must equal the
 * number of colours in `candy`.
 */
const FIELDS = 8, SIZE = 560, MID = SIZE / 2, RIM = 252;
const [, yellow, , brown] = COLOURS.yellow;
const candy = ['red', 'purple', 'green', 'blue'].map((name) => COLOURS[name]);

/** The first field stands at the top. */
const turning = () => picture(SIZE, SIZE, () => {
  const step = (2 * Math.PI) / FIELDS;
  // A point at an angle counted clockwise from the top: angle 0 with radius 252 gives "280.0
  // 28.0".
  const at = (turn, r) => `${(MID + r * Math.sin(turn)).toFixed(1)} ${(MID - r * Math.cos(turn)).toFixed(1)}`;
  // Half a step to each side of its middle, which puts field 0 right at the top. The arc's flags
  // mean the short way, clockwise; that holds while a field is less than half the wheel.
  const field = (i, r, fill) => shape(`M${MID} ${MID}L${at((i - 0.5) * step, r)}A${r} ${r} 0 0 1 ${at((i + 0.5) * step, r)}z`, fill);
  // Even fields are cream; the odd ones 1, 3, 5 and 7 take candy 0, 1, 2 and 3.
  const fields = join(upTo(FIELDS), (i) => (i % 2 ? field(i, RIM - 6, candy[(i - 1) / 2][1]) : field(i, RIM - 6, INK.cream)));
  const spokes = join(upTo(FIELDS), (i) => `<path d="M${MID} ${MID}L${at((i + 0.5) * step, RIM - 6)}" stroke="${brown}" stroke-opacity=".35" stroke-width="4"/>`);
  // 24 bulbs, 15 degrees apart. At radius 262 with a size of 8 they reach from 254 to 270, inside
  // the yellow ring between 252 and 273.
  const bulbs = join(upTo(24), (i) => disc(MID + 262 * Math.sin((i * Math.PI) / 12), MID - 262 * Math.cos((i * Math.PI) / 12), 8, i % 2 ? INK.white : COLOURS.red[1]));
  // Each disc covers all but the edge of the one before, so the order makes the rings. The bulbs
  // come last, or the yellow would hide them.
  return disc(MID, MID, 279, brown) + disc(MID, MID, 273, yellow) + disc(MID, MID, RIM, brown) + fields + spokes + bulbs;
});

const hub = () => picture(120, 120, () => disc(60, 60, 58, brown) + disc(60, 60, 52, yellow) + disc(60, 54, 42, COLOURS.yellow[0]) + disc(60, 60, 30, COLOURS.red[1]) + disc(52, 50, 9, '#fff'));

const pointer = () => picture(84, 104, () => {
  // The tip is at 42, 97. The large arc runs over the top and makes the round head, whose middle
  // is near 42, 41, where the white dot sits.
  const drop = 'M42 97L14 56A32 32 0 1 1 70 56z';
  // The second outline is the same drop enlarged around 42, 50, so that it runs along the outside
  // of the white edge: the radius 32 grows to about 35, and the white reaches 36. The tip then
  // comes to about 101, still inside the height of 104.
  return `<path d="${drop}" fill="${COLOURS.red[1]}" stroke="#fff" stroke-width="8" stroke-linejoin="round"/><path d="${drop}" fill="none" stroke="${COLOURS.red[3]}" stroke-width="2.5" stroke-linejoin="round" transform="translate(42 50) scale(1.1 1.09) translate(-42 -50)"/>${disc(42, 41, 12, '#fff')}`;
});

export const luckyWheel = {
  scale: 1.5,
  pictures: {
    disc: { w: SIZE, h: SIZE, draw: turning },
    hub: { w: 120, h: 120, draw: hub },
    pointer: { w: 84, h: 104, draw: pointer },
  },
};
