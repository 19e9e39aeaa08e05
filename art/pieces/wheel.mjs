// The lucky wheel.
import { COLOURS, INK } from '../look/colours.mjs';
import { disc, join, picture, shape, upTo } from '../look/svg.mjs';

/**
 * Builds the wheel from discs, eight slices and sixteen bulbs, with the pointer and hub painted
 * last so that they cover the slices' tips.
 */
const PARTS = 8;

/** 256 units wide; the pointer stands in its middle and points up. */
export const wheel = () => picture(256, 260, () => {
  const at = (turn, r) => `${(128 + r * Math.sin(turn)).toFixed(1)} ${(128 - r * Math.cos(turn)).toFixed(1)}`, step = (2 * Math.PI) / PARTS;
  const colours = ['red', 'green', 'yellow', 'blue'].map((name) => COLOURS[name][1]);
  // Slice 0 is centred at the top, from -22.5 to 22.5 degrees. Even slices are cream; 1, 3, 5 and
  // 7 take colours 0 to 3, so more parts would need more colours.
  const slices = join(upTo(PARTS), (i) => shape(`M128 128L${at((i - 0.5) * step, 106)}A106 106 0 0 1 ${at((i + 0.5) * step, 106)}z`, i % 2 ? colours[(i - 1) / 2] : INK.cream));
  const bulbs = join(upTo(16), (i) => disc(128 + 115 * Math.sin((i * Math.PI) / 8), 128 - 115 * Math.cos((i * Math.PI) / 8), 5, i % 2 ? INK.white : COLOURS.yellow[0]));
  const pointer = `<path d="M128 70l-17 40h34z" fill="${COLOURS.red[1]}" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>`;
  return disc(128, 134, 126, COLOURS.yellow[3]) + disc(128, 128, 126, COLOURS.yellow[3]) + disc(128, 128, 121, '#ff9d1c') + slices + bulbs
    + pointer + disc(128, 128, 29, INK.white) + disc(128, 128, 23, COLOURS.yellow[1]);
});
