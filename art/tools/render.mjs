// Turns a picture into pixels. A picture is { w, h, draw }: its size in units, and a function that gives SVG text or an image file's bytes.
import sharp from 'sharp';

const CLEAR = { r: 0, g: 0, b: 0, alpha: 0 };
export const WEBP = { quality: 80, alphaQuality: 100, effort: 6 }; // less alpha quality leaves rings in every soft light

/** The picture as a sharp image, `scale` pixels to the unit. */
export async function render({ w, h, draw }, scale) {
  const source = Buffer.from(await draw());
  const density = 72 * scale; // an SVG is drawn at its final size, never enlarged
  return sharp(source, { density }).resize(Math.round(w * scale), Math.round(h * scale), { fit: 'contain', background: CLEAR }).ensureAlpha();
}
