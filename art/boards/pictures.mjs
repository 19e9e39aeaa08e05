// The pictures of the boards. The board turns in play, so nothing on it is lit from one side.
import { mix, SEAT_COLOURS, SIGNS } from '../look/colours.mjs';
import { upTo } from '../look/svg.mjs';
import { drawnAt, houseTurn, innerEdge, outerEdge, squares } from './layout.mjs';

/** The colours in the game's order. */
export const COLOURS = ['green', 'yellow', 'blue', 'red', 'orange', 'purple'].map((name) => {
  const [light, main, dark] = SEAT_COLOURS[name];
  return { name, light, main, dark, sign: SIGNS[name] };
});

const { PI, sin, cos, tan, atan2 } = Math;
const round = (v) => Math.round(v * 100) / 100;
const svg = (size, body) => `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="${-size / 2} ${-size / 2} ${size} ${size}">${body}</svg>`;
const group = (transform, body) => `<g transform="${transform}">${body}</g>`;
const glow = (id, inner, outer, from = 0) =>
  `<radialGradient id="${id}" r=".72"><stop offset="${from}" stop-color="${inner}"/><stop offset="1" stop-color="${outer}"/></radialGradient>`;

/** A closed path through the points, clockwise, each corner rounded to its radius. */
function rounded(points, radii) {
  const corners = points.map(([x, y], i) => {
    const [ax, ay] = points.at(i - 1), [bx, by] = points[(i + 1) % points.length], r = round(radii[i]);
    const a = atan2(ay - y, ax - x), b = atan2(by - y, bx - x), cut = r / Math.abs(tan((a - b) / 2));
    return `${round(x + cut * cos(a))} ${round(y + cut * sin(a))}A${r} ${r} 0 0 1 ${round(x + cut * cos(b))} ${round(y + cut * sin(b))}`;
  });
  return `M${corners.join('L')}z`;
}

/** The board's outline, `grow` units outside the squares. */
function outline(board, grow, bulge = 0) {
  const reach = (outerEdge(board) + grow) / cos(PI / board.seats);
  const corners = upTo(board.seats).map((seat) => (houseTurn(board, seat) * PI) / 180).map((a) => [-reach * sin(a), reach * cos(a)]);
  return rounded(corners, corners.map(() => board.corner + grow - bulge));
}

/** A house's outline, `inset` units inside the wedge between two arms. It points down from the ring's centre. */
function wedge(board, inset, soft) {
  const half = PI / board.seats, lane = 1.5 * board.pitch + inset, edge = outerEdge(board) - inset;
  const x = edge * sin(half) - lane * cos(half), y = edge * cos(half) + lane * sin(half);
  const corner = Math.min(board.corner - inset, edge - (lane + soft) / tan(half));
  return rounded([[0, lane / sin(half)], [x, y], [0, edge / cos(half)], [-x, y]], [soft, soft, corner, soft]);
}

const STAR = 'M0-10L2.9-3.6 9.8-2.9 4.7 1.8 6.1 8.6 0 5.1-6.1 8.6-4.7 1.8-9.8-2.9-2.9-3.6z';
const ARROW = 'M0-11L10 1H4V10H-4V1H-10z';
const solid = (path, colour) => `<path d="${path}" fill="${colour}" stroke="${colour}" stroke-width="3" stroke-linejoin="round"/>`;
const chevron = (colour, opacity = 1) =>
  `<path d="M-6 3L0-3 6 3" fill="none" stroke="${colour}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}"/>`;
const tile = (edge, fill) =>
  `<rect x="-21.8" y="-21.8" width="43.6" height="43.6" rx="10" fill="${edge}"/><rect x="-20.5" y="-20.5" width="41" height="41" rx="8.7" fill="${fill}"/>`;
const whiteTile = tile('#a893e8', 'url(#white)');
const seatTile = ({ name, main, dark }) => tile(mix(main, dark, 0.6), `url(#${name})`);

/** How each kind of square looks: 47 units wide, with the board's edge below. */
const FACES = {
  ring: ({ way, turn }) => whiteTile + group(`rotate(${round(way - turn)})`, chevron('#d6c9fa')),
  gate: (_, colour) => whiteTile + solid(ARROW, colour.main),
  safe: () => tile('#3a3178', 'url(#safe)'),
  start: (_, colour) => {
    const door = `<rect x="-33" y="-12" width="16" height="24" rx="5" fill="${colour.main}"/>`;
    return door + seatTile(colour) + group('translate(-27)rotate(90)scale(.9)', chevron('#fff'));
  },
  home: (_, colour) => seatTile(colour) + chevron('#fff', 0.55),
  arrival: (_, colour, board) => {
    const depth = (innerEdge(board) * 47) / board.pitch, half = (depth - 1.5) * tan(PI / board.seats) - 2;
    const triangle = rounded([[0, 26.5 - depth], [half, 22], [-half, 22]], [3, 7, 7]);
    return `<path d="${triangle}" fill="url(#${colour.name})" stroke="#fff" stroke-width="2.5"/><path d="${colour.sign}" transform="scale(1.2)" fill="#fff" opacity=".6"/>`;
  },
};

function house(board, seat, { name, main, light, dark, sign }) {
  const yard = (grow, colour) =>
    `<polygon points="${board.yard.around}" fill="${colour}" stroke="${colour}" stroke-width="${board.hollow + 2 * (board.yard.margin + grow)}" stroke-linejoin="round"/>`;
  return group(`rotate(${houseTurn(board, seat)})`, `
    <pattern id="${name}-signs" width="38" height="38" patternUnits="userSpaceOnUse" patternTransform="translate(0 ${board.house})rotate(${-houseTurn(board, 0)})">
      <path d="${sign}" transform="translate(9.5 9.5)scale(.55)" fill="#fff"/><path d="${sign}" transform="translate(28.5 28.5)scale(.55)" fill="#fff"/>
    </pattern>
    <path d="${wedge(board, 1.7, 14)}" fill="${mix(main, dark, 0.6)}"/>
    <path d="${wedge(board, 3.5, 13)}" fill="url(#${name}-house)"/>
    <path d="${wedge(board, 3.5, 13)}" fill="url(#${name}-signs)" opacity=".17"/>
    <path d="${wedge(board, 6, 11)}" fill="none" stroke="#fff" stroke-width="2.5" opacity=".45"/>
    ${group(`translate(0 ${board.house})`, yard(7, mix(main, dark, 0.5)) + yard(4, mix('#ffffff', light, 0.45)) + yard(0, '#fff'))}`);
}

/** The board before it is turned. Hollows and stars lie on it as pictures of their own and stay upright. */
export function boardPicture(board) {
  const all = squares(board), starts = all.filter(({ kind }) => kind === 'start');
  const middle = `translate(${board.off.x} ${-board.off.y})`, scale = `scale(${round(board.pitch / 47)})`;
  const faces = all.map((square) => {
    const { x, y } = drawnAt(board, square);
    return group(`translate(${round(x)} ${round(-y)})rotate(${square.turn})${scale}`, FACES[square.kind](square, COLOURS[square.colour], board));
  });
  return svg(board.size, [
    glow('white', '#ffffff', '#ece4ff', 0.4), glow('safe', '#7a70c4', '#4d4394'), glow('gold', '#ffe98a', '#ffb300'),
    ...COLOURS.slice(0, board.seats).map(({ name, main, light }) => glow(name, mix(main, light, 0.55), main) + glow(`${name}-house`, mix(main, light, 0.4), main, 0.3)),
    group(middle, `<path d="${outline(board, board.rim, board.bulge)}" fill="#fff"/><path d="${outline(board, -1.7)}" fill="#c3b3f4"/>`),
    group(middle, starts.map(({ seat, colour }) => house(board, seat, COLOURS[colour])).join('')),
    ...faces,
    group(middle + scale, '<circle r="14.5" fill="#fff"/><circle r="11.5" fill="#f08a00"/><circle r="10" fill="url(#gold)"/>'),
  ].join('\n'));
}

/** The board's thickness and shadow. It lies under the board, on the ring's centre, and never turns. */
export function basePicture(board) {
  const layer = (down, colour, more = '') => `<path d="${outline(board, board.rim, board.bulge)}" transform="translate(0 ${down})" fill="${colour}"${more}/>`;
  const shadow = layer(22, '#1a0f4d', ' opacity=".5" filter="url(#soft)"');
  return svg(board.size + 120, `<filter id="soft"><feGaussianBlur stdDeviation="12"/></filter>${shadow}${layer(11, '#8a72da')}${layer(5, '#b8a5f2')}`);
}

/** One hollow of a house, for a token to stand in. */
export function groovePicture({ main, light, dark, sign }) {
  return svg(60, `
    <linearGradient id="bowl" x2="0" y2="1"><stop stop-color="${mix(main, dark, 0.25)}"/><stop offset="1" stop-color="${mix(main, light, 0.55)}"/></linearGradient>
    <circle r="29" fill="#fff"/><circle r="26.5" fill="${mix(main, dark, 0.5)}"/><circle r="26.5" cy="1.5" fill="url(#bowl)"/>
    <path d="${sign}" transform="scale(1.25)" fill="#fff" opacity=".85"/>`);
}

/** The star of a seat's start square; without a colour, the star of the other safe squares. */
export function starPicture({ dark } = { dark: '#1f1850' }) {
  return svg(40, `<g opacity=".55">${group('translate(0 1.8)scale(1.25)', solid(STAR, dark))}</g>${group('scale(1.25)', solid(STAR, '#fff'))}`);
}
