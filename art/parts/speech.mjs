// Texts that float.
import { COLOURS, INK, SEATS } from '../look/colours.mjs';
import { box, join, shape, thick, upTo } from '../look/svg.mjs';
import { part } from './part.mjs';

/**
 * The tail hangs between 28 and 62, inside the left border of 70 and the lower one of 56, so it
 * keeps its form when the bubble grows.
 */
const SPEECH = 'M30 4H110A26 26 0 0 1 136 30V62A26 26 0 0 1 110 88H62L34 107Q38 96 34 88H30A26 26 0 0 1 4 62V30A26 26 0 0 1 30 4z';
part('bubble', 140, 112, [70, 32, 34, 56], () => thick(SPEECH, INK.deep, 8) + shape(SPEECH, INK.white) + shape('M4 56V62A26 26 0 0 0 30 88H110A26 26 0 0 0 136 62V56A26 26 0 0 1 110 82H30A26 26 0 0 1 4 56z', '#ddd0f5'));
part('tooltip', 96, 72, [28, 28, 28, 28], () => box(0, 0, 96, 72, 24, INK.white) + box(4, 4, 88, 64, 20, INK.deep));
// The dark triangle begins above the picture and is cut off there, so the white edge stays open at
// the top, where the arrow meets its tooltip.
part('tooltip_arrow', 52, 34, undefined, () => thick('M4 0L26 29L48 0z', INK.white, 4) + shape('M8-3L26 22L44-3z', INK.deep));
part('toast', 96, 72, [40, 35, 40, 35], () => box(0, 0, 96, 72, 36, INK.lilac) + box(3, 3, 90, 66, 33, INK.night));
part('strip', 96, 64, [32, 0, 32, 0], () => box(0, 0, 96, 64, 32, INK.lilac, 0.55) + box(3, 3, 90, 58, 29, INK.well, 0.92));
// Eight tiles, 45 degrees apart, grow from an opacity of 0.16 to 1, which gives the turn its
// direction. The first four seat colours come round twice.
part('spinner', 112, 112, undefined, () => join(upTo(8), (i) => `<g transform="rotate(${i * 45} 56 56)" opacity="${0.16 + 0.12 * i}">${box(45, 5, 22, 22, 8, INK.white)}${box(48.5, 8.5, 15, 15, 5, COLOURS[SEATS[i % 4]][1])}</g>`));
