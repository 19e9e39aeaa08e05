// Packs pictures into one image, and writes next to it where each of them lies.
import { writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs'; // its main file is not a module
import sharp from 'sharp';
import { render, WEBP } from './render.mjs';

const LARGEST = 2048; // pixels: the side that every phone can hold as one texture
const PADDING = 8;
const BLEED = 4; // each frame's edge is drawn on by so much: a small screen reads several pixels at once, and would show the neighbours

/**
 * Writes `path`.webp and `path`.json from { name: picture }. Frames are [x, y, width, height] in pixels of the image,
 * slices are nine-slice borders [left, top, right, bottom] in design units.
 */
export async function writeSheet(path, { scale, quality = WEBP.quality, pictures }) {
  const frames = await Promise.all(Object.entries(pictures).map(async ([name, picture]) => {
    const { data, info } = await (await render(picture, scale)).raw().toBuffer({ resolveWithObject: true });
    return { name, data, info, width: info.width, height: info.height };
  }));
  const { width, height, rects } = pack(frames, path);

  const layers = await Promise.all(rects.map(async ({ x, y, data, info }) => ({
    input: await sharp(data, { raw: info }).extend({ top: BLEED, bottom: BLEED, left: BLEED, right: BLEED, extendWith: 'copy' }).png().toBuffer(),
    left: x - BLEED,
    top: y - BLEED,
  })));
  const sheet = sharp({ create: { width, height, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } });
  await sheet.composite(layers).webp({ ...WEBP, quality }).toFile(`${path}.webp`);

  const places = Object.fromEntries(rects.map(({ name, x, y, width: w, height: h }) => [name, [x, y, w, h]]));
  const list = (entries) => `{\n${entries.map(([name, value]) => `${JSON.stringify(name)}:${JSON.stringify(value)}`).join(',\n')}\n}`;
  const slices = Object.entries(pictures).flatMap(([name, { slice }]) => (slice ? [[name, slice]] : []));
  const frameList = Object.keys(pictures).map((name) => [name, places[name]]);
  const head = JSON.stringify({ image: `${basename(path)}.webp`, scale, size: [width, height] }).slice(0, -1);
  writeFileSync(`${path}.json`, `${head},"frames":${list(frameList)}${slices.length ? `,"slices":${list(slices)}` : ''}}\n`);
}

/** Tries several widths and keeps the sheet with the fewest pixels. */
function pack(frames, path) {
  let best;
  for (let width = 256; width <= LARGEST; width += 128) {
    const packer = new MaxRectsPacker(width, LARGEST, PADDING, { smart: true, pot: false, square: false, allowRotation: false, border: BLEED });
    packer.addArray(frames.map((frame) => ({ ...frame })));
    const [sheet, another] = packer.bins;
    const fits = !another && sheet.rects.length === frames.length && !sheet.rects.some((rect) => rect.oversized);
    if (fits && (!best || sheet.width * sheet.height < best.width * best.height)) best = sheet;
  }
  if (!best) throw new Error(`${path}: the pictures do not fit into ${LARGEST} x ${LARGEST} pixels; use a lower scale or two atlases`);
  return best;
}
