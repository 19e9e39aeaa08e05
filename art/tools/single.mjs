// Writes one picture as a file of its own.
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { render, WEBP } from './render.mjs';

/**
 * Two pixels to the unit are told in the file's name, as in "img_avatar_guest@2x.webp". "img_avatar_guest@1x.webp" is
 * the same picture for screens that show no more than one; a picture that the page itself shows is `alone`.
 */
export async function writeSingle(path, { scale = 1, alone = false, quality = WEBP.quality, ...picture }) {
  mkdirSync(dirname(path), { recursive: true });
  const write = async (pixels, name, quality) => (await render(picture, pixels)).webp({ ...WEBP, quality }).toFile(`${path}${name}.webp`);
  await write(scale, scale === 1 ? '' : `@${scale}x`, quality);
  if (scale !== 1 && !alone) await write(1, '@1x', quality + 10); // faults are not made smaller there
}
