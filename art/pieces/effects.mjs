// Small pictures that clips move about: lights, stars, dust, confetti. White ones are tinted by the game.
import { COLOURS, INK, mix, SEAT_COLOURS } from '../look/colours.mjs';
import { box, disc, hoop, join, line, picture, put, shape, thick, upTo } from '../look/svg.mjs';

const WHITE = '#ffffff';
const soft = (id, radius) => `<filter id="${id}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${radius}"/></filter>`;

/** A star or a burst with `rays` points between two radii. */
function spikes(rays, outer, inner, turn = 0) {
  const points = upTo(2 * rays).map((i) => {
    const angle = turn + (i * Math.PI) / rays, r = i % 2 ? inner : outer;
    return `${(r * Math.sin(angle)).toFixed(1)} ${(-r * Math.cos(angle)).toFixed(1)}`;
  });
  return `M${points.join('L')}z`;
}
const twinkle = (r) => `M0-${r}Q${r * 0.1}-${r * 0.1} ${r} 0Q${r * 0.1} ${r * 0.1} 0 ${r}Q-${r * 0.1} ${r * 0.1}-${r} 0Q-${r * 0.1}-${r * 0.1} 0-${r}z`;

/** A ring that runs outwards, for a landing or an arrival. */
const ring = () => picture(128, 128, () => soft('soft', 2) + `<g filter="url(#soft)">${hoop(64, 64, 54, WHITE, 9, 0.55)}</g>${hoop(64, 64, 54, WHITE, 4)}`);

/** The short flash at the moment of a hit. */
const flash = () => picture(128, 128, (pen) => disc(64, 64, 60, pen.glow(64, 64, 60, [WHITE, 0.95], [WHITE, 0.5, 0.3], [WHITE, 0])) + put(64, 64, shape(twinkle(62), WHITE)) + put(64, 64, shape(twinkle(42), WHITE, 0.9), 'rotate(45)'));

/** The jagged cloud behind a captured token. */
const burst = () => picture(128, 128, () => put(64, 64, thick(spikes(11, 54, 37), COLOURS.red[3], 10) + thick(spikes(11, 54, 37), COLOURS.orange[1], 3) + thick(spikes(11, 42, 29, 0.1), COLOURS.yellow[1], 3) + thick(spikes(11, 26, 18, 0.2), '#fff7cf', 3)));

const star = () => picture(48, 48, (pen) => {
  const [light, main, dark, deep] = COLOURS.yellow, d = spikes(5, 15.5, 7.6);
  return put(24, 25.5, thick(d, deep, 11) + put(0, 0.6, thick(d, dark, 6)) + put(0, -0.8, thick(d, pen.down(mix(light, WHITE, 0.3), main), 5)));
});
const sparkle = () => picture(32, 32, () => put(16, 16, shape(twinkle(16), WHITE)));
/** What a running token leaves behind. */
const trail = () => picture(40, 40, (pen) => disc(20, 20, 20, pen.glow(20, 20, 20, [WHITE, 0.6], [WHITE, 0.18, 0.55], [WHITE, 0])) + put(20, 20, thick(spikes(5, 10, 5), WHITE, 3)));

/** Dust under a token that lands. */
const dust = () => picture(72, 48, (pen) => {
  const puff = pen.down('#ffffff', '#d9ccff');
  return disc(18, 31, 13, puff, 0.9) + disc(54, 31, 13, puff, 0.9) + disc(36, 24, 19, puff, 0.95) + disc(36, 36, 12, puff);
});

/** Light that rises from a square. */
const beam = () => picture(96, 192, (pen) => soft('soft', 4)
  + `<g filter="url(#soft)">${shape('M26 184L10 8H86L70 184z', pen.from(8, 184, [WHITE, 0], [WHITE, 0.35, 0.6], [WHITE, 0.85]))}</g>`
  + `<ellipse cx="48" cy="180" rx="32" ry="9" fill="${WHITE}" opacity=".8"/>`);

/** The shield around a token: a soap bubble, drawn over the token. */
const shield = () => picture(104, 104, (pen) => disc(52, 52, 50, pen.glow(52, 52, 50, ['#7fd4ff', 0.08, 0.5], ['#8fdcff', 0.4, 0.85], ['#d9f3ff', 0.85])) + hoop(52, 52, 49, WHITE, 3)
  + line('M20 40A35 35 0 0 1 40 19', WHITE, 7, 0.95) + disc(50, 15.5, 3.5, WHITE) + line('M84 66A35 35 0 0 1 68 83', WHITE, 4, 0.6));

/** A light around the foot of a token that can be moved. */
export const tokenLight = (colour) => picture(96, 96, (pen) => {
  const [light, main] = SEAT_COLOURS[colour];
  return disc(48, 48, 48, pen.glow(48, 48, 48, [light, 0.1, 0.4], [mix(light, WHITE, 0.3), 0.95, 0.66], [main, 0.5, 0.78], [main, 0])) + hoop(48, 48, 31, main, 9) + hoop(48, 48, 31, mix(light, WHITE, 0.6), 3.5);
});

// Paper that falls after a win
const PAPERS = ['red', 'yellow', 'green', 'blue', 'purple', 'orange'];
const PAPER_SHAPES = [
  ([light, main]) => box(4, 2, 12, 16, 0, main) + shape('M4 10L16 4V2H4z', light),
  ([light, main]) => disc(10, 10, 7.5, main) + disc(8, 8, 3, light),
  ([light, main]) => shape('M2 7Q6-1 10 7T18 7V13Q14 21 10 13T2 13z', main) + shape('M2 7Q6-1 10 7V13Q6 5 2 13z', light),
];
const confetti = Object.fromEntries(PAPERS.map((colour, i) => [`confetti_${i + 1}`, { w: 20, h: 20, draw: () => picture(20, 20, () => PAPER_SHAPES[i % 3](COLOURS[colour])) }]));

/** A curl of paper ribbon, 36 x 96; its back is darker than its front. */
const streamer = ([light, main, dark]) => picture(36, 96, () => {
  const piece = (y, fill, flip) => put(18, y, shape('M-14-13C-4-9 8-9 14-2V12C8 5-4 5-14 1z', fill), flip ? 'scale(-1 1)' : '');
  return join(upTo(4), (i) => piece(17 + i * 21, i % 2 ? dark : mix(main, light, 0.35), i % 2 === 1));
});
const streamers = Object.fromEntries(['red', 'yellow', 'blue', 'green'].map((colour, i) => [`streamer_${i + 1}`, { w: 36, h: 96, draw: () => streamer(COLOURS[colour]) }]));

const heart = () => picture(32, 32, () => put(16, 17, thick('M0 9C-5 5-9.5 1.5-9.5-3A5 5 0 0 1 0-5.2 5 5 0 0 1 9.5-3C9.5 1.5 5 5 0 9z', INK.white, 5) + shape('M0 9C-5 5-9.5 1.5-9.5-3A5 5 0 0 1 0-5.2 5 5 0 0 1 9.5-3C9.5 1.5 5 5 0 9z', COLOURS.red[1])));

export const EFFECTS = {
  fx_ring: { w: 128, h: 128, draw: ring },
  fx_flash: { w: 128, h: 128, draw: flash },
  fx_burst: { w: 128, h: 128, draw: burst },
  fx_star: { w: 48, h: 48, draw: star },
  fx_sparkle: { w: 32, h: 32, draw: sparkle },
  fx_heart: { w: 32, h: 32, draw: heart },
  fx_dust: { w: 72, h: 48, draw: dust },
  fx_beam: { w: 96, h: 192, draw: beam },
  fx_shield: { w: 104, h: 104, draw: shield },
  img_star_start_00000: { w: 40, h: 40, draw: trail },
  ...confetti,
  ...streamers,
};
