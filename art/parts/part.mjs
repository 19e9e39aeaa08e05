import { picture } from '../look/svg.mjs';

/** All interface parts by name. `slice`: nine-slice borders [left, top, right, bottom]; without it a part is never stretched. */
export const PARTS = {};

/** Adds a part of w x h units; `make` gets the pen of `picture`. */
export const part = (name, w, h, slice, make) => {
  PARTS[name] = { w, h, slice, draw: () => picture(w, h, make) };
};
