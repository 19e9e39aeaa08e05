// Writes one picture as a file of its own.
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { render, WEBP } from './render.mjs';

/** Two pixels to the unit are told in the file's name, as in "img_avatar_guest@2x.webp". */
export async function writeSingle(path, { scale = 1, quality = WEBP.quality, ...picture }) {
  mkdirSync(dirname(path), { recursive: true });
  await (await render(picture, scale)).webp({ ...WEBP, quality }).toFile(`${path}${scale === 1 ? '' : `@${scale}x`}.webp`);
}
