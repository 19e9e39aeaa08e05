// Pictures out of packages: 3D emoji, one-colour icons, flags.
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import sharp from 'sharp';

const packageFile = (path) => fileURLToPath(new URL(`../node_modules/${path}`, import.meta.url));
const icons = JSON.parse(readFileSync(packageFile('@iconify-json/ph/icons.json'), 'utf8')).icons;

function emojiFile(code) {
  const file = [code, `${code}-fe0f`].map((name) => packageFile(`@lobehub/fluent-emoji-3d/assets/${name}.webp`)).find(existsSync);
  if (!file) throw new Error(`no emoji ${code}`);
  return file;
}

/** A 3D emoji by its code point, such as "1f3b2". */
export const emoji = (code, size) => ({ w: size, h: size, draw: () => readFileSync(emojiFile(code)) });

/** Several, from their code points by name. */
export const emojiSet = (codes, size, pictureName = (name) => name) =>
  Object.fromEntries(Object.entries(codes).map(([name, code]) => [pictureName(name), emoji(code, size)]));

/** A 3D emoji as an address to be set into a drawing, `pixels` wide. Drawings take no WebP. */
export const emojiData = async (code, pixels) => address(sharp(emojiFile(code)).resize(Math.round(pixels)));

/** A drawing as an address to be set into another one, which keeps their paints apart; `pixels` wide. */
export const drawingData = async (svg, pixels) => {
  const { width } = await sharp(Buffer.from(svg)).metadata();
  return address(sharp(Buffer.from(svg), { density: (72 * pixels) / width }));
};

const address = async (image) => `data:image/png;base64,${(await image.png().toBuffer()).toString('base64')}`;

/** The drawing of a one-colour icon, 256 units wide; it takes the colour of the group around it. */
export function iconBody(name) {
  if (!icons[name]) throw new Error(`no icon ${name}`);
  return icons[name].body;
}

/**
 * A white sign for any candy button; `bolder` thickens its lines, in 256ths of its size.
 * The outline lets the colour below shine through, which makes it that colour's own deep tone.
 */
export function sign(icon, size, bolder = 0) {
  const body = iconBody(icon), edge = 20, side = 256 + 2 * edge;
  const layer = (colour, width, more = '') => `<g color="${colour}" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round"${more}>${body}</g>`;
  return { w: size, h: size, draw: () => `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="${-edge} ${-edge} ${side} ${side}">${layer('#14052b', 34 + bolder, ' opacity=".68"')}${layer('#fff', bolder)}</svg>` };
}

/** A round country flag by its two-letter code. */
export const flag = (country, size) => ({ w: size, h: size, draw: () => readFileSync(packageFile(`circle-flags/flags/${country}.svg`)) });
