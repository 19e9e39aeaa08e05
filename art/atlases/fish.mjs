// The fish game: its animals, the board they swim on, and what is seen when they go.
import { INK } from '../look/colours.mjs';
import { box, disc, hoop, line, picture } from '../look/svg.mjs';
import { EFFECTS } from '../pieces/effects.mjs';
import { FISH, SIZE } from '../pieces/fish.mjs';

/**
 * The dark edge of the water. The board paints it from 12 down, and the lighter blue starts 3
 * lower and ends at the same 140, so it shows as a thin shade under the frame's upper edge.
 */
const DEEP = '#0b2a70';

const animals = Object.fromEntries(Object.entries(FISH).map(([name, draw]) => [name, { w: SIZE, h: SIZE, draw }]));

/** The frame around the board, with water inside. */
const board = () => picture(160, 160, (pen) => box(0, 6, 160, 154, 40, INK.night, 0.4) + box(0, 0, 160, 154, 40, INK.deep) + box(4, 4, 152, 142, 36, INK.shade)
  + box(4, 4, 152, 100, 36, '#d9c8ff') + box(4, 8, 152, 132, 35, pen.from(8, 140, '#9d74ff', INK.frame)) + box(12, 12, 136, 128, 28, DEEP) + box(12, 15, 136, 125, 26, '#1d58c4'));
/**
 * Both boxes let some light through, so the board's water shimmers in each cell. The lighter one
 * begins 3 lower, which leaves a dark strip at the top, as if the cell were sunk.
 */
const cell = () => picture(70, 70, () => box(0, 0, 70, 70, 16, '#0f3d9c', 0.75) + box(0, 3, 70, 67, 15, '#2a6fe0', 0.8));

/** Behind a fish that is caught. */
const select = () => picture(84, 84, (pen) => box(1, 1, 82, 82, 22, INK.white, 0.4) + box(5, 5, 74, 74, 19, '#ff9d1c') + box(10, 10, 64, 64, 14, pen.down(INK.white, '#fff3b0')));

/** A soap bubble; everything may swim in it. */
const bubble = (size) => () => picture(size, size, (pen) => {
  // Everything in the bubble is a share of its size, so one drawing serves the bubble of 300 and
  // the drop of 40.
  const r = size / 2, at = (part) => (size * part).toFixed(1);
  // Painted from the middle outwards, nearly clear to nearly solid. The rim's width has a fixed
  // 0.8 added so that it does not vanish when small: 300 / 70 + 0.8 is about 5.1, and 40 / 70 +
  // 0.8 still about 1.4.
  return disc(r, r, r - 1, pen.glow(r, r, r - 1, ['#9fe8ff', 0.12, 0.55], ['#8fdcff', 0.4, 0.84], ['#e9fbff', 0.95]))
    + hoop(r, r, r - 2, INK.white, size / 70 + 0.8, 0.9)
    + line(`M${at(0.15)} ${at(0.42)}A${at(0.37)} ${at(0.37)} 0 0 1 ${at(0.4)} ${at(0.14)}`, INK.white, size / 20, 0.9) + disc(size * 0.49, size * 0.115, size / 40, INK.white)
    + line(`M${at(0.85)} ${at(0.62)}A${at(0.37)} ${at(0.37)} 0 0 1 ${at(0.66)} ${at(0.83)}`, INK.white, size / 34, 0.55);
});

/**
 * Picked by name from the effects that the match atlas takes as a whole; a name that is gone there
 * would leave an undefined picture here.
 */
const effects = Object.fromEntries(['fx_ring', 'fx_flash', 'fx_star'].map((name) => [name, EFFECTS[name]]));

export const fish = {
  scale: 2,
  pictures: {
    ...animals,
    board: { w: 160, h: 160, slice: [44, 44, 44, 50], draw: board },
    cell: { w: 70, h: 70, draw: cell },
    select: { w: 84, h: 84, draw: select },
    bubble: { w: 300, h: 300, draw: bubble(300) },
    drop: { w: 40, h: 40, draw: bubble(40) },
    ...effects,
  },
};
