// The animals of the fish game. Their outlines differ as much as their colours, so that a line of them is seen at once.
import { mix } from '../look/colours.mjs';
import { box, disc, join, line, picture, put, shape, upTo } from '../look/svg.mjs';

/**
 * Draws five animals, each by a function without arguments that composes SVG text on a canvas of
 * 96 by 96 units. An animal is a chain of strings joined with +, and SVG paints them in that
 * order, so what comes later covers what came before. Tails, limbs and spikes therefore go into a
 * first call of body, the trunk or ball hides their inner ends, and the face is laid on top. Many
 * paired parts are computed from the middle line at x = 48 with a side of -1 or 1.
 */
export const SIZE = 96;
const WHITE = '#ffffff', NIGHT = '#1d0d52';

/** Each as [light, main, dark, outline]. */
const SKIN = {
  green: ['#c8ff7a', '#3fca3a', '#15902c', '#06451c'],
  brown: ['#ffc48a', '#d9722b', '#96400f', '#4a1c06'],
  yellow: ['#fff6a0', '#ffc916', '#e08a00', '#6b3c00'],
  pink: ['#ffb3dc', '#f6459b', '#b81568', '#560633'],
  blue: ['#b8ecff', '#3ba4f6', '#1668c4', '#0a2f6e'],
};

/** One body from several shapes: a common outline, a common light from above. */
function body(pen, [light, main, dark, deep], ...shapes) {
  const fill = pen.from(10, 88, mix(light, main, 0.25), [main, 1, 0.45], dark);
  // All edges come before all fills. A stroke of 8 lies half inside its path, so the fills hide
  // that half and 4 units stay visible outside. Drawn shape by shape, the edge of a later one
  // would cut across the fill of an earlier one.
  const edge = join(shapes, (d) => `<path d="${d}" fill="${deep}" stroke="${deep}" stroke-width="8" stroke-linejoin="round"/>`);
  return edge + join(shapes, (d) => shape(d, fill));
}
const gloss = (d, opacity = 0.65) => line(d, WHITE, 5, opacity);
/** A large eye that looks at the player. */
const eye = (x, y, r = 8.5) => disc(x, y, r + 1.2, NIGHT, 0.55) + disc(x, y, r, WHITE) + disc(x + 0.6, y + 1, r * 0.66, NIGHT) + disc(x - r * 0.2, y - r * 0.28, r * 0.28, WHITE) + disc(x + r * 0.34, y + r * 0.42, r * 0.13, WHITE);
/**
 * `apart` is the distance from the middle to one eye, not between the two: 15 puts them at x = 33
 * and 63. Without r, eye falls back to its own 8.5.
 */
const eyes = (y, apart, r) => eye(48 - apart, y, r) + eye(48 + apart, y, r);
const cheeks = (y, apart, colour = '#ff5f7e') => join([-1, 1], (side) => `<ellipse cx="${48 + side * apart}" cy="${y}" rx="5" ry="3.2" fill="${colour}" opacity=".55"/>`);
/**
 * `wide` is half the width and also sets the depth: the curve sinks half as far as its control
 * point, so a wide of 5 dips 2.5 units below y.
 */
const smile = (x, y, wide, deep) => line(`M${x - wide} ${y}Q${x} ${y + wide} ${x + wide} ${y}`, deep, 3);

/** Swims to the left, with a large tail. */
const greenFish = () => picture(SIZE, SIZE, (pen) => {
  const [light, main, , deep] = SKIN.green;
  const round = 'M8 51C10 31 26 21 43 21C58 21 68 34 74 49C68 66 58 78 42 78C25 78 10 69 8 51z';
  // Tail and both fins share this first call, so their edges merge. The round trunk must follow in
  // a call of its own, for its edge has to run over their roots.
  return body(pen, SKIN.green, 'M66 49C74 36 82 27 90 26C92 26 92 28 91 31C88 40 88 58 91 68C92 71 91 73 89 73C81 71 73 62 66 49z', 'M30 25C34 12 50 8 60 14C62 16 60 20 57 30z', 'M34 74C38 85 48 88 55 85L52 72z')
    + body(pen, SKIN.green, round)
    + shape('M12 58C24 66 46 66 62 62C56 72 50 75 42 75C27 75 16 69 12 58z', '#fffbd0', 0.85)
    + line('M60 36Q66 49 60 62', deep, 3.5, 0.35) + line('M51 31Q58 49 51 68', deep, 3.5, 0.35)
    + shape('M44 50C52 46 58 50 58 55C56 62 48 62 42 58z', pen.from(46, 62, light, main)) + line('M44 50C52 46 58 50 58 55C56 62 48 62 42 58', deep, 2.5, 0.6)
    + gloss('M24 33Q32 26 42 26') + eye(27, 45, 10) + smile(17, 58, 5, deep) + disc(36, 60, 4, '#ff7d5c', 0.5);
});

/** Sits up, with a cream muzzle and whiskers. */
const seaLion = () => picture(SIZE, SIZE, (pen) => {
  const [, , , deep] = SKIN.brown;
  // Side 1 starts at x = 70 and reaches out to 90, side -1 mirrors that to 26 and 6. The edge adds
  // 4 units, which still fits into the canvas.
  const flipper = (side) => `M${48 + side * 22} 60C${48 + side * 34} 58 ${48 + side * 44} 66 ${48 + side * 42} 78C${48 + side * 34} 84 ${48 + side * 24} 82 ${48 + side * 16} 78z`;
  const ear = (side) => `M${48 + side * 26} 30C${48 + side * 36} 26 ${48 + side * 40} 34 ${48 + side * 34} 40L${48 + side * 26} 40z`;
  // Three on each side, which spread as they go out: dy of -4, 1 and 6 starts them at y = 56, 58.5
  // and 61 and ends them at 50.4, 57.4 and 64.4.
  const whiskers = join([-1, 1], (side) => join([-4, 1, 6], (dy) => line(`M${48 + side * 15} ${58 + dy * 0.5}L${48 + side * 29} ${56 + dy * 1.4}`, deep, 2, 0.75)));
  return body(pen, SKIN.brown, flipper(-1), flipper(1), ear(-1), ear(1))
    + body(pen, SKIN.brown, 'M48 9C68 9 78 24 78 42C78 52 76 60 76 68C76 82 64 88 48 88C32 88 20 82 20 68C20 60 18 52 18 42C18 24 28 9 48 9z')
    + `<ellipse cx="48" cy="80" rx="17" ry="7" fill="#ffe7c4" opacity=".6"/>`
    + disc(39.5, 57, 11.5, '#fff0d6') + disc(56.5, 57, 11.5, '#fff0d6') + `<ellipse cx="48" cy="66" rx="8" ry="6" fill="#fff0d6"/>`
    + whiskers + shape('M40 47C44 44.5 52 44.5 56 47C56 52 51 55 48 55C45 55 40 52 40 47z', deep) + `<ellipse cx="46" cy="48" rx="3" ry="1.3" fill="#fff" opacity=".7"/>`
    + line('M48 55V60M42 62Q45 65 48 60Q51 65 54 62', deep, 2.5) + gloss('M28 27Q35 16 47 15') + eyes(37, 15, 7.5);
});

/** A ball full of spikes. */
const puffer = () => picture(SIZE, SIZE, (pen) => {
  const [, , , deep] = SKIN.yellow;
  const spikes = 14;
  // A turn of 0 points straight up and grows clockwise, since the cosine is subtracted from y. So
  // at(0, 43) gives "48.0 6.0".
  const at = (turn, r) => `${(48 + r * Math.sin(turn)).toFixed(1)} ${(49 - r * Math.cos(turn)).toFixed(1)}`;
  // Two corners for each spike: even ones are tips at 43, odd ones hollows at 33. The ball's
  // radius of 34 covers the hollows, and the tips stand out by 9.
  const star = `M${upTo(2 * spikes).map((i) => at((i * Math.PI) / spikes, i % 2 ? 33 : 43)).join('L')}z`;
  // The arc ends 0.01 beside its start on purpose: SVG leaves out an arc whose two ends coincide,
  // and the ball would vanish.
  const round = 'M48 15A34 34 0 1 1 47.99 15z';
  const dots = join([[30, 27], [48, 22], [66, 27]], ([x, y]) => disc(x, y, 3, '#e08a00', 0.7));
  return body(pen, SKIN.yellow, star) + shape(round, pen.from(12, 86, '#fff2a0', ['#ffcb1f', 1, 0.5], '#f29a00'))
    + shape('M17 57C28 52 68 52 79 57C76 73 64 83 48 83C32 83 20 73 17 57z', '#fffbe8')
    + dots + gloss('M24 37Q28 27 37 23') + eyes(44, 17, 10) + cheeks(59, 27)
    + `<ellipse cx="48" cy="61" rx="7" ry="5.5" fill="${deep}"/><ellipse cx="48" cy="63" rx="4" ry="2.5" fill="#ff7d7d"/>`;
});

/** A tall head on curled arms. */
const octopus = () => picture(SIZE, SIZE, (pen) => {
  const [, , , deep] = SKIN.pink;
  const arm = (x, wide, side) => `M${x - wide} 56C${x - wide} 70 ${x - wide + side * 3} 78 ${x + side * 9} 78C${x + side * 12} 84 ${x + side * 6} 89 ${x - 1} 88C${x - 10} 87 ${x + wide} 70 ${x + wide} 56z`;
  const arms = [[19, 8, -1], [37, 8, -1], [59, 8, 1], [77, 8, 1]].map(([x, wide, side]) => arm(x, wide, side));
  // The outer pair of arms comes first and the inner pair second, all in one body. The head
  // follows and covers the upper ends, which reach up to y = 52 and 58.
  return body(pen, SKIN.pink, 'M22 52C12 56 4 62 8 72C11 78 19 76 17 69C24 70 32 62 32 54z', 'M74 52C84 56 92 62 88 72C85 78 77 76 79 69C72 70 64 62 64 54z', 'M30 58C24 70 22 82 30 87C37 90 42 84 37 79C42 74 44 66 44 58z', 'M66 58C72 70 74 82 66 87C59 90 54 84 59 79C54 74 52 66 52 58z')
    + body(pen, SKIN.pink, 'M48 8C69 8 79 23 77 40C76 49 73 53 72 59C70 68 26 68 24 59C23 53 20 49 19 40C17 23 27 8 48 8z')
    + join([[38, 19, 3.5], [49, 15, 2.5], [62, 22, 4]], ([x, y, r]) => disc(x, y, r, '#b81568', 0.45)) + gloss('M27 31Q30 20 39 15')
    + eyes(43, 13, 10) + cheeks(56, 21, '#a3004f') + smile(48, 55, 5.5, deep);
});

/** A pointed head with a fin on top, and many teeth. */
const shark = () => picture(SIZE, SIZE, (pen) => {
  const [, , , deep] = SKIN.blue;
  const fin = (side) => `M${48 + side * 24} 56C${48 + side * 38} 58 ${48 + side * 44} 68 ${48 + side * 43} 80C${48 + side * 34} 78 ${48 + side * 26} 76 ${48 + side * 18} 72z`;
  // The lower row is shifted by 3, half a tooth, so its tips stand between those of the upper row.
  // Upper tips end at y = 66 and lower ones at 68, which leaves a gap of 2. Both rows need the
  // dark mouth painted before them.
  const teeth = join(upTo(6), (i) => shape(`M${30.5 + i * 6} 60l3 6l3-6z`, WHITE)) + join(upTo(5), (i) => shape(`M${33.5 + i * 6} 73l3-5l3 5z`, WHITE));
  return body(pen, SKIN.blue, fin(-1), fin(1), 'M38 28C40 18 46 10 57 7C59 7 60 9 59 11C57 16 59 22 62 30z')
    + body(pen, SKIN.blue, 'M48 18C66 18 77 32 78 50C79 70 68 88 48 88C28 88 17 70 18 50C19 32 30 18 48 18z')
    + shape('M48 50C62 50 72 54 75 58C74 74 64 85 48 85C32 85 22 74 21 58C24 54 34 50 48 50z', '#f4fbff')
    + `<path d="M28 60C36 57 60 57 68 60C68 70 60 76 48 76C36 76 28 70 28 60z" fill="#8c1030" stroke="${deep}" stroke-width="3" stroke-linejoin="round"/>` + teeth
    + gloss('M27 40Q31 28 42 24') + eyes(42, 15, 8.5) + line('M25 31L38 35M71 31L58 35', deep, 4) + box(44, 51.5, 2.5, 2.5, 1.2, deep, 0.5) + box(50, 51.5, 2.5, 2.5, 1.2, deep, 0.5);
});

/**
 * The values are functions, so nothing is drawn until one is called.
 */
export const FISH = { green: greenFish, sealion: seaLion, puffer, octopus, shark };
