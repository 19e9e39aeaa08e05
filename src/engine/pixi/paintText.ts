import type { Label } from '../Label';
import { fontOf } from '../text/fonts';
import { PICTURE_HEIGHT, type Piece } from '../text/layout';
import type { Brush } from './easel';
import type { Painting } from './paintedSource';

/** How far the letters' foot lies below the middle of their line, in sizes; Arabic letters reach deeper. */
const BASELINE = 0.28;
const ARABIC_BASELINE = 0.22;
/** Room for what hangs over a letter's own width, in sizes. */
const OVERHANG = 0.2;

/** Every device can hold a picture with sides of so many pixels. */
const LARGEST = 4096;

/** How a text is painted, its pixels to the unit, and how far it reaches beyond the text on every side, in units. */
export interface PaintedText extends Painting {
  margin: number;
}

/** Plans the picture of a text in `pixels` to the unit, or fewer when it is very long. */
export function paintText(label: Label, pixels: number): PaintedText {
  const { style, layout, textWidth, textHeight } = label;
  const { lines, size, lineHeight, rightToLeft } = layout;
  const shrunk = size / style.size;
  const pieces = lines.flatMap((line, index) => {
    const left = (textWidth - line.width * size) * label.alignPart;
    const middle = (index + 0.5) * lineHeight * size;
    return line.pieces.map((piece) => ({ piece, x: left + piece.x * size, middle }));
  });
  const outlineOf = ({ run }: Piece) => (run.outlineWidth ?? style.outlineWidth) * shrunk;
  const widest = Math.max(0, ...pieces.map(({ piece }) => outlineOf(piece)));
  const shadow = style.shadow * shrunk;
  const margin = widest / 2 + shadow + OVERHANG * size;

  const width = textWidth + 2 * margin;
  const height = textHeight + 2 * margin;
  const scale = Math.min(pixels, LARGEST / Math.max(width, height));
  const paint = (brush: Brush) => {
    brush.scale(scale, scale);
    brush.translate(margin, margin);
    brush.lineJoin = 'round';
    brush.direction = rightToLeft ? 'rtl' : 'ltr'; // puts signs such as "!" on the right side
    brush.textAlign = 'left';

    const baseline = (rightToLeft ? ARABIC_BASELINE : BASELINE) * size;
    const font = ({ run }: Piece) => fontOf(run.weight, run.italic === true, size);
    // All outlines lie below all letters.
    for (const { piece, x, middle } of pieces) {
      const width = outlineOf(piece);
      if (width === 0 || piece.run.picture) continue;
      const { text } = piece;
      brush.font = font(piece);
      brush.lineWidth = width;
      brush.strokeStyle = cssColor(piece.run.outlineColor ?? style.outlineColor);
      if (shadow > 0) brush.strokeText(text, x, middle + baseline + shadow);
      brush.strokeText(text, x, middle + baseline);
    }
    for (const { piece, x, middle } of pieces) {
      const { run, text, width } = piece;
      if (run.picture) {
        const { picture, rect } = run.picture;
        if (picture.isComing) continue;
        const height = PICTURE_HEIGHT * size;
        brush.drawImage(picture.image as ImageBitmap, ...rect, x, middle - height / 2, width * size, height);
        continue;
      }
      brush.font = font(piece);
      brush.fillStyle = cssColor(run.color ?? style.color);
      brush.fillText(text, x, middle + baseline);
      if (run.underline) brush.fillRect(x, middle + baseline + 0.1 * size, width * size, 0.07 * size);
    }
  };
  return { width: Math.ceil(width * scale), height: Math.ceil(height * scale), scale, margin, paint };
}

function cssColor(color: number): string {
  return `#${color.toString(16).padStart(6, '0')}`;
}
