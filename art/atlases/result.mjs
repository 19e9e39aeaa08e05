// The feast after a match: large tokens and what belongs to them.
import { COLOURS, SEATS } from '../look/colours.mjs';
import { picture } from '../look/svg.mjs';
import { PARTS } from '../parts/index.mjs';
import { ribbon } from '../parts/windows.mjs';
import { token } from '../pieces/token.mjs';
import { emoji } from '../tools/sources.mjs';

export const result = {
  scale: 2,
  pictures: {
    ...Object.fromEntries(SEATS.map((colour) => [`champion_${colour}`, { w: 144, h: 192, draw: () => token(colour) }])),
    crown: emoji('1f451', 112),
    clover: emoji('1f340', 72), // better luck next time
    captured: emoji('1f94a', 36), // tokens captured
    lost: emoji('1f915', 36), // and lost
    ribbon_calm: { ...PARTS.ribbon, draw: () => picture(360, 112, ribbon(COLOURS.blue)) },
  },
};
