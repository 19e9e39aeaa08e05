// Dice in every skin: a face from the front, the waiting die that shows three sides, and the blurred die in the air.
import { mix } from '../look/colours.mjs';
import { box, disc, join, picture, put, upTo } from '../look/svg.mjs';
import { emojiData } from '../tools/sources.mjs';
import { cube } from './cube.mjs';
import { SKINS } from './skins.mjs';

const EMBLEMS = Object.fromEntries(await Promise.all(Object.values(SKINS).filter(({ emblem }) => emblem).map(async ({ emblem }) => [emblem, await emojiData(emblem, 128)])));

/** Places of the points on a grid of three by three. */
const PIPS = { 1: [4], 2: [2, 6], 3: [2, 4, 6], 4: [0, 2, 6, 8], 5: [0, 2, 4, 6, 8], 6: [0, 2, 3, 5, 6, 8] };

/** The points of a face around (0, 0), `gap` apart; `glow` is the light on their lower edge. */
function pips(points, { pip, one, emblem, mark, face }, gap) {
  if (points === 1 && emblem) {
    const size = gap * 2.75;
    return `<image href="${EMBLEMS[emblem]}" x="${-size / 2}" y="${-size / 2}" width="${size}" height="${size}"/>`;
  }
  const [dark, light] = points === 1 && one ? one : pip, r = points === 1 ? gap * 0.5 : gap * 0.34;
  const dot = (fill) => (mark ? `<path d="${mark}" transform="scale(${(r / 8.6).toFixed(4)})" fill="${fill}"/>` : disc(0, 0, r, fill));
  return join(PIPS[points], (at) => put(((at % 3) - 1) * gap, (Math.floor(at / 3) - 1) * gap, put(0, gap * 0.07, dot(mix(face[1], '#ffffff', 0.5))) + dot(dark) + put(0, gap * 0.05, dot(light), 'scale(.86)')));
}

/** A face from the front, 128 units wide. */
export const dieFace = (skin, points) => picture(128, 128, (pen) => {
  const { face, edge } = SKINS[skin];
  return box(8, 12, 112, 110, 28, pen.down(...edge)) + box(8, 6, 112, 108, 28, pen.down(...face))
    + `<rect x="12.5" y="10" width="103" height="98" rx="24.5" fill="none" stroke="${mix(face[0], '#ffffff', 0.7)}" stroke-width="4" opacity=".9"/>`
    + put(64, 60, pips(points, SKINS[skin], 31));
});

const sides = (skin) => {
  const look = SKINS[skin], [light, dark] = look.face;
  const face = (points) => `<rect x="-.94" y="-.94" width="1.88" height="1.88" rx=".36" fill="${mix(light, dark, 0.25)}"/>${pips(Number(points), look, 0.52)}`;
  return { body: mix(light, '#ffffff', 0.3), shade: look.edge[1], face };
};

/** A die that stands on its edge and waits to be thrown. `lean` is 1 or -1: to which side it leans. */
export const dieWaiting = (skin, lean) => picture(128, 128, () => put(64, 63, cube(74, [lean * 40, -33, lean * 5], sides(skin))));

const POSES = [[35, -30, 20], [130, -38, 75], [220, -25, 140], [305, -40, 200], [50, -28, 255], [145, -35, 320]]; // a fifth of a turn apart
const SWEEP = [0, 4, 8, 12]; // degrees that the die turns while the picture is taken

/** The die in the air: a picture with a long exposure. */
export const dieRolling = (skin, pose) => picture(128, 128, () => {
  const blurred = join(SWEEP, (turn) => {
    const [upright, across, towards] = POSES[pose - 1], opacity = 1 / (SWEEP.indexOf(turn) + 1);
    return `<g opacity="${opacity.toFixed(2)}">${cube(74, [upright + turn * 0.5, across, towards + turn], sides(skin))}</g>`;
  });
  return `<filter id="soft"><feGaussianBlur stdDeviation="1.1"/></filter><g transform="translate(64 64)" filter="url(#soft)">${blurred}</g>`;
});

export const ROLL_POSES = upTo(POSES.length).map((i) => i + 1);
