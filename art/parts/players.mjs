// Everything around a player's portrait.
import { INK, mix, SEAT_COLOURS, SEATS, VIOLET } from '../look/colours.mjs';
import { box, disc, hoop } from '../look/svg.mjs';
import { hollow, raised } from '../look/surfaces.mjs';
import { part } from './part.mjs';

for (const c of SEATS) {
  const [light, main, dark, deep] = SEAT_COLOURS[c];
  // A stroke lies half on each side of its radius: 55.5 + 8.5 = 64 just reaches the picture's
  // edge, and a wider one would be cut off. The thin white hoop fades out halfway down, so only
  // the top shines.
  part(`frame_${c}`, 128, 128, undefined, (pen) => hoop(64, 64, 55.5, deep, 17) + hoop(64, 64, 55.5, pen.down(mix(light, INK.white, 0.4), main, dark), 10) + hoop(64, 64, 58.8, pen.down(['#fff', 0.9], ['#fff', 0, 0.5]), 2.4));
  part(`level_${c}`, 64, 34, [20, 0, 20, 0], (pen) => box(0, 0, 64, 34, 17, INK.white) + box(3, 3, 58, 28, 14, deep) + box(3, 3, 58, 25, 12.5, pen.down(mix(dark, deep, 0.15), mix(dark, deep, 0.55))));
  part(`dicebox_${c}`, 112, 112, [40, 40, 40, 40], () => box(0, 0, 112, 112, 32, deep) + box(4, 4, 104, 104, 28, main) + hollow(11, 11, 90, 90, 22, mix(dark, deep, 0.35), deep));
}
part('turn', 150, 150, undefined, () => hoop(75, 75, 69, INK.white, 7));
// Wider than "turn" on the same radius: 63 to 75 against 65.5 to 72.5, so a dark seam of 2.5 shows
// on both sides of the white ring.
part('turn_back', 150, 150, undefined, () => hoop(75, 75, 69, INK.night, 12, 0.85));
// Clear up to half the radius, brightest just beyond it, then fading to nothing at the edge.
part('breath', 140, 140, undefined, (pen) => disc(70, 70, 70, pen.glow(70, 70, 70, ['#fff', 0, 0.5], ['#fff', 0.8, 0.55], ['#fff', 0.3, 0.72], ['#fff', 0])));
part('slot', 104, 104, [40, 40, 40, 40], (pen) => raised(pen, 0, 0, 104, 104, 32, VIOLET, { lip: 8 }) + hollow(14, 15, 76, 70, 20, INK.violet, '#3d1fa5', 4));
