// Small words for drawing: every picture is SVG text, one unit to the unit of the design.

export const join = (list, draw) => list.map(draw).join('');
export const upTo = (n) => [...Array(n).keys()];

let paints = 0;
/** Makes one picture. `pen` defines paints; a stop is a colour or [colour, opacity, place]. */
export function picture(w, h, make) {
  const defs = [];
  const define = (kind, attributes, list) => {
    const id = `paint${paints++}`;
    const stops = join(list, (stop, i) => {
      const [colour, opacity = 1, place = i / (list.length - 1)] = [stop].flat();
      return `<stop offset="${place}" stop-color="${colour}" stop-opacity="${opacity}"/>`;
    });
    defs.push(`<${kind}Gradient id="${id}" ${attributes}>${stops}</${kind}Gradient>`);
    return `url(#${id})`;
  };
  const pen = {
    down: (...stops) => define('linear', 'x2="0" y2="1"', stops), // over the height of the shape
    from: (y0, y1, ...stops) => define('linear', `gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="${y0}" y2="${y1}"`, stops),
    glow: (x, y, r, ...stops) => define('radial', `gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${r}"`, stops),
  };
  const body = make(pen);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${w} ${h}"><defs>${defs.join('')}</defs>${body}</svg>`;
}

export const box = (x, y, w, h, r, fill, opacity = 1) => `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" opacity="${opacity}"/>`;
export const disc = (x, y, r, fill, opacity = 1) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" opacity="${opacity}"/>`;
export const hoop = (x, y, r, colour, width, opacity = 1) => `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${colour}" stroke-width="${width}" opacity="${opacity}"/>`;
export const shape = (d, fill, opacity = 1) => `<path d="${d}" fill="${fill}" opacity="${opacity}"/>`;
export const line = (d, colour, width, opacity = 1) => `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}"/>`;
/** A shape made thicker by a line of its own colour, which also rounds its corners. */
export const thick = (d, fill, width) => `<path d="${d}" fill="${fill}" stroke="${fill}" stroke-width="${width}" stroke-linejoin="round"/>`;
export const put = (x, y, body, more = '') => `<g transform="translate(${x} ${y}) ${more}">${body}</g>`;
