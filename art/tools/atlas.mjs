// Packs pictures into one image, and writes next to it where each of them lies.
import { writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs'; // its main file is not a module
import sharp from 'sharp';
import { render, WEBP } from './render.mjs';

const LARGEST = 2048; // pixels: the side that every phone can hold as one texture
const PADDING = 8;
const BLEED = 4; // each frame's edge is drawn on by so much: a small screen reads several pixels at once, and would show the neighbours

/** So many pixels are whole pixels with one to the unit, too. */
const stepOf = (scale) => (Number.isInteger(scale) ? scale : 2 * scale);

/**
 * Writes `path`.webp and `path`.json from { name: picture }. Frames are [x, y, width, height] in pixels of the image,
 * slices are nine-slice borders [left, top, right, bottom] in design units. `path`@1x.webp is the same sheet with one
 * pixel to the unit, for screens that show no more; a sheet that they need as it is stays `alone`.
 */
export async function writeSheet(path, { scale, quality = WEBP.quality, alone = false, pictures }) {
  const frames = Object.entries(pictures).map(([name, { w, h }]) => ({ name, width: w * scale, height: h * scale }));
  const uneven = frames.find(({ width, height }) => width % stepOf(scale) || height % stepOf(scale));
  if (uneven) throw new Error(`${path}: "${uneven.name}" is no whole pixels wide and high in both sizes of the sheet`);
  const { width, height, rects } = pack(frames, stepOf(scale), path);

  /** Draws the sheet as many times smaller. */
  const draw = async (file, smaller) => {
    const bleed = Math.ceil(BLEED / smaller);
    const layers = await Promise.all(rects.map(async ({ name, x, y }) => {
      const { data, info } = await (await render(pictures[name], scale / smaller)).raw().toBuffer({ resolveWithObject: true });
      const input = await sharp(data, { raw: info }).extend({ top: bleed, bottom: bleed, left: bleed, right: bleed, extendWith: 'copy' }).png().toBuffer();
      return { input, left: x / smaller - bleed, top: y / smaller - bleed };
    }));
    const sheet = sharp({ create: { width: width / smaller, height: height / smaller, channels: 4, background: { r: 0, g: 0, b: 0, alpha: 0 } } });
    await sheet.composite(layers).webp({ ...WEBP, quality }).toFile(file);
  };
  await draw(`${path}.webp`, 1);
  if (!alone) await draw(`${path}@1x.webp`, scale);

  const places = Object.fromEntries(rects.map(({ name, x, y, width: w, height: h }) => [name, [x, y, w, h]]));
  const list = (entries) => `{\n${entries.map(([name, value]) => `${JSON.stringify(name)}:${JSON.stringify(value)}`).join(',\n')}\n}`;
  const slices = Object.entries(pictures).flatMap(([name, { slice }]) => (slice ? [[name, slice]] : []));
  const frameList = Object.keys(pictures).map((name) => [name, places[name]]);
  const head = JSON.stringify({ image: `${basename(path)}.webp`, scale, size: [width, height] }).slice(0, -1);
  writeFileSync(`${path}.json`, `${head},"frames":${list(frameList)}${slices.length ? `,"slices":${list(slices)}` : ''}}\n`);
}

/** Tries several widths and keeps the sheet with the fewest pixels. All places are whole steps. */
function pack(frames, step, path) {
  const steps = (pixels) => Math.ceil(pixels / step) * step;
  let best;
  for (let width = 256; width <= LARGEST; width += 128) {
    const packer = new MaxRectsPacker(width, LARGEST, steps(PADDING), { smart: true, pot: false, square: false, allowRotation: false, border: steps(BLEED) });
    packer.addArray(frames.map((frame) => ({ ...frame })));
    const [sheet, another] = packer.bins;
    const fits = !another && sheet.rects.length === frames.length && !sheet.rects.some((rect) => rect.oversized);
    if (fits && (!best || sheet.width * sheet.height < best.width * best.height)) best = sheet;
  }
  if (!best) throw new Error(`${path}: the pictures do not fit into ${LARGEST} x ${LARGEST} pixels; use a lower scale or two atlases`);
  return best;
}
