// Bars and tiles of a screen, and lights.
import { COLOURS, INK, SEATS } from '../look/colours.mjs';
import { disc, join, shape, upTo } from '../look/svg.mjs';
import { raised } from '../look/surfaces.mjs';
import { part } from './part.mjs';

/**
 * Both take the height of their rounded edge: `bank` fills from there down to 160, `brow` from 0
 * down to there. The corners of 44 fit into the side borders of 60.
 */
const bank = (top) => `M0 160V${top + 44}A44 44 0 0 1 44 ${top}H116A44 44 0 0 1 160 ${top + 44}V160z`, brow = (end) => `M0 0H160V${end - 44}A44 44 0 0 1 116 ${end}H44A44 44 0 0 1 0 ${end - 44}z`;
// Three banks, each 5 lower, leave an outline and a bright edge above the face. The borders of 148
// and 2 leave 10 plain rows to stretch, far from the curve.
part('bar_bottom', 160, 160, [60, 148, 60, 2], (pen) => shape(bank(0), INK.deep) + shape(bank(5), '#a98bff') + shape(bank(10), pen.from(10, 160, '#6a42e2', '#4522b4')));
part('bar_top', 160, 128, [60, 2, 60, 116], (pen) => shape(brow(128), INK.night, 0.35) + shape(brow(120), INK.deep) + shape(brow(115), '#4522b4') + shape(brow(108), pen.from(0, 108, '#6a42e2', '#5630cc')));
// Takes the candy colours, not those of the seats, so each name in SEATS must be a key of COLOURS
// too.
for (const c of SEATS) part(`tile_${c}`, 200, 200, [60, 60, 60, 70], (pen) => raised(pen, 0, 0, 200, 200, 44, COLOURS[c], { lip: 14, edge: 5, rim: 6 }));
part('glow', 128, 128, undefined, (pen) => disc(64, 64, 64, pen.glow(64, 64, 64, ['#fff', 0.9], ['#fff', 0.45, 0.45], ['#fff', 0])));
part('rays', 256, 256, undefined, (pen) => {
  const at = (turn) => `${(128 + 128 * Math.sin(turn)).toFixed(1)} ${(128 - 128 * Math.cos(turn)).toFixed(1)}`;
  // Twelve rays, 30 degrees apart and about 15 wide, so gaps and rays are equal. One path holds
  // them all and shares one glow.
  return shape(join(upTo(12), (i) => `M128 128L${at(i * Math.PI / 6 - 0.13)}L${at(i * Math.PI / 6 + 0.13)}z`), pen.glow(128, 128, 128, ['#fff', 0.1], ['#fff', 0.6, 0.3], ['#fff', 0]));
});
