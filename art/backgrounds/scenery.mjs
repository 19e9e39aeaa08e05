// Things that several backgrounds show.
import { disc, join, put, shape, upTo } from '../look/svg.mjs';

/** Draws n things from left to right, otherwise by chance (the same at every call); each gets three numbers between 0 and 1. */
export const many = (n, draw) => join(upTo(Math.round(n)), (i) => {
  const [a, b, c] = [1, 2, 3].map((k) => Math.abs(Math.sin(i * 78.233 + k * 37.719) * 43758.5453) % 1);
  return draw((i + a) / n, b, c);
});
export const twinkle = (x, y, r, fill, opacity) => shape(`M${x} ${y - r}Q${x} ${y} ${x + r} ${y}Q${x} ${y} ${x} ${y + r}Q${x} ${y} ${x - r} ${y}Q${x} ${y} ${x} ${y - r}z`, fill, opacity);
export const stars = (w, h, colour = '#fff') => many(w * h / 9000, (a, b, c) => (c > 0.75 ? twinkle(a * w, b * h, 4 + c * 8, colour, 0.75) : disc(a * w, b * h, 1.2 + c * 2.6, colour, 0.3 + c * 0.5)));
export const cloud = (x, y, size, fill, opacity) => put(x, y, shape('M-110 30A34 34 0 0 1-92-34A48 48 0 0 1-6-62A58 58 0 0 1 84-26A30 30 0 0 1 104 30z', fill, opacity), `scale(${size})`);
export const hill = (w, h, y, rise, at, fill) => shape(`M0 ${h}V${y}C${w * at * 0.5} ${y - rise} ${w * at} ${y - rise} ${w * (at + 0.15)} ${y - rise * 0.55}S${w * 0.85} ${y - rise * 0.9} ${w} ${y - rise * 0.4}V${h}z`, fill);
