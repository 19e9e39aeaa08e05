// A cube seen from any side. Seen from far away, each of its faces is its flat picture, only pulled askew.
import { mix } from '../look/colours.mjs';

const { sin, cos, PI } = Math;
/** Each face by its points: its middle, and where its picture's right and lower edge lie. Opposite faces add up to seven. */
const FACES = {
  1: [[0, 0, 1], [1, 0, 0], [0, 1, 0]],
  6: [[0, 0, -1], [-1, 0, 0], [0, 1, 0]],
  2: [[1, 0, 0], [0, 0, -1], [0, 1, 0]],
  5: [[-1, 0, 0], [0, 0, 1], [0, 1, 0]],
  3: [[0, -1, 0], [1, 0, 0], [0, 0, 1]],
  4: [[0, 1, 0], [1, 0, 0], [0, 0, -1]],
};
const LIGHT = [-0.35, -0.8, 0.5]; // where the light comes from: above, a little from the left
const CORNER = 0.3; // radius of the edges, for a cube of side 2

/** Turns a point around the upright axis, then the one across, then the one towards the viewer; in degrees. */
function turned([x, y, z], [upright, across, towards]) {
  const around = (a, b, angle) => [a * cos(angle) - b * sin(angle), a * sin(angle) + b * cos(angle)];
  [z, x] = around(z, x, (upright * PI) / 180);
  [y, z] = around(y, z, (across * PI) / 180);
  [x, y] = around(x, y, (towards * PI) / 180);
  return [x, y, z];
}

/** The outermost of the points, in order around them. */
function hull(points) {
  const sorted = [...points].sort((a, b) => a[0] - b[0] || a[1] - b[1]);
  const half = (list) => {
    const kept = [];
    for (const p of list) {
      const rightTurn = () => {
        const [a, b] = kept.slice(-2);
        return (b[0] - a[0]) * (p[1] - a[1]) - (b[1] - a[1]) * (p[0] - a[0]) <= 0;
      };
      while (kept.length > 1 && rightTurn()) kept.pop();
      kept.push(p);
    }
    return kept.slice(0, -1);
  };
  return [...half(sorted), ...half(sorted.reverse())];
}

/**
 * A cube of the given side around (0, 0). `face(points)` draws a face 2 units wide around (0, 0);
 * `body` is the colour of its edges, `shade` that of its dark sides.
 */
export function cube(side, angles, { body, shade, face }) {
  const inner = 1 - CORNER, ends = [-inner, inner];
  const corners = ends.flatMap((x) => ends.flatMap((y) => ends.map((z) => turned([x, y, z], angles))));
  const silhouette = hull(corners).map(([x, y]) => `${x.toFixed(3)},${y.toFixed(3)}`).join(' ');
  const faces = Object.entries(FACES).map(([points, axes]) => {
    const [middle, right, down] = axes.map((axis) => turned(axis, angles));
    if (middle[2] < 0.02) return '';
    const lit = LIGHT.reduce((sum, part, i) => sum + part * middle[i], 0);
    const dark = Math.min(0.5, Math.max(0, 0.5 - lit * 0.65));
    const veil = `<rect x="-.94" y="-.94" width="1.88" height="1.88" rx=".36" fill="${shade}" opacity="${dark.toFixed(2)}"/>`;
    const matrix = [right[0], right[1], down[0], down[1], middle[0], middle[1]].map((v) => v.toFixed(3));
    return `<g transform="matrix(${matrix})">${face(points)}${veil}</g>`;
  });
  return `<g transform="scale(${side / 2})"><polygon points="${silhouette}" fill="${mix(body, shade, 0.3)}" stroke="${mix(body, shade, 0.3)}" stroke-width="${2 * CORNER}" stroke-linejoin="round"/>${faces.join('')}</g>`;
}
