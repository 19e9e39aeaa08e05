// The looks of the dice. face: colours of a face from above to below; edge: of its rim and side; pip: of its points.
// `emblem` is the emoji that stands for the single point; `mark` the shape of the points (round without one).
import { COLOURS } from '../look/colours.mjs';

/**
 * Holds the looks of the dice as plain data: six outlines for points, then a table of skins that
 * refers to them. The outlines are SVG paths around (0, 0) that reach about 11 units at most, so
 * whoever draws them has to move and scale them into place. A new outline should keep that centre
 * and size to sit like the others.
 */
const HEART = 'M0 9C-5 5-9.5 1.5-9.5-3A5 5 0 0 1 0-5.2 5 5 0 0 1 9.5-3C9.5 1.5 5 5 0 9z';
const GEM = 'M-5.5-7.5H5.5L10-2 0 9-10-2z';
const CROSS = 'M-3.4-9.5H3.4V-3.4H9.5V3.4H3.4V9.5H-3.4V3.4H-9.5V-3.4H-3.4z';
const STAR = 'M0-10.5L3-3.8 10.2-3 4.9 1.9 6.4 9 0 5.3-6.4 9-4.9 1.9-10.2-3-3-3.8z';
const NUT = 'M-5-9H5L10 0 5 9H-5L-10 0z';
/**
 * The pad comes first, then four toes. Each toe is an arc that stops 0.1 from its start, because
 * one with equal ends would not be drawn; z closes the gap.
 */
const PAW = 'M0-1C5-1 8 4 6.5 7S2 8.5 0 8.5-5 10-6.5 7-5-1 0-1zM-9-5a2.6 3.4 0 1 1 0 .1zM-3.6-8.6a2.6 3.4 0 1 1 0 .1zM1.8-8.6a2.6 3.4 0 1 1 0 .1zM5.6-4.6a2.6 3.4 0 1 1 0 .1z';

/**
 * Face, edge and pip are pairs of colours in each skin. Default and gold have no emblem and carry
 * a pair named `one` instead.
 */
export const SKINS = {
  default: { face: ['#ffffff', '#e4def8'], edge: ['#c3b8ea', '#9f91d6'], pip: ['#251a63', '#4a3aa8'], one: ['#c81e45', '#ff5468'] },
  gold: { face: ['#fff3b0', '#ffc21a'], edge: ['#e08a00', '#b35f00'], pip: ['#7a3d00', '#a85a00'], one: ['#c81e45', '#ff5468'] },
  cricket: { face: ['#4fd06f', '#1f9a49'], edge: ['#0c7a38', '#075526'], pip: ['#ffffff', '#e6ffe9'], emblem: '1f3cf' },
  jewelry: { face: ['#c79bff', '#8447e0'], edge: ['#5c2aa8', '#3c1576'], pip: ['#ffffff', '#d8f4ff'], emblem: '1f48e', mark: GEM },
  airdrop: { face: ['#f6c27a', '#d98e3b'], edge: ['#9a5a1c', '#6b3a0c'], pip: ['#5a2f08', '#7c4614'], emblem: '1f4e6' },
  cupid: { face: ['#ffc2dc', '#ff7fb4'], edge: ['#d1437f', '#9c2458'], pip: ['#ffffff', '#fff0f6'], emblem: '1f498', mark: HEART },
  cat: { face: ['#fff4e2', '#ffd9a8'], edge: ['#d99a55', '#a86a2c'], pip: ['#7a431a', '#9c5c2a'], emblem: '1f431', mark: PAW },
  planet: { face: ['#4b5fd6', '#232c86'], edge: ['#171d5e', '#0d1140'], pip: ['#ffffff', '#b9e6ff'], emblem: '1fa90' },
  chick: { face: ['#fffbd0', '#ffe66b'], edge: ['#e6b01c', '#b37f00'], pip: ['#e85d00', '#ff8a2b'], emblem: '1f425' },
  aidkit: { face: ['#ffffff', '#ffe1e1'], edge: ['#e0626b', '#a5122c'], pip: ['#d9213a', '#f0495b'], emblem: '1fa79', mark: CROSS },
  machinery: { face: ['#d5deea', '#94a3ba'], edge: ['#5d6b84', '#3a465c'], pip: ['#2c3850', '#4a5a78'], emblem: '2699', mark: NUT },
  christmas: { face: ['#ff7a7a', '#d9263b'], edge: ['#9c1228', '#6b0718'], pip: ['#ffffff', '#ffeaea'], emblem: '1f384', mark: STAR },
  diwali: { face: ['#b04fd6', '#6d1f9c'], edge: ['#4b1272', '#300848'], pip: [COLOURS.yellow[0], COLOURS.yellow[1]], emblem: '1fa94' },
};
