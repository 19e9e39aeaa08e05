export type Brush = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

/** One canvas for all painting: to make a canvas takes several times as long as to paint a text on it. */
const easel = 'OffscreenCanvas' in globalThis ? new OffscreenCanvas(1, 1) : null;

/** Paints a picture of so many pixels. */
export function paintPicture(
  width: number,
  height: number,
  paint: (brush: Brush) => void,
): ImageBitmap | HTMLCanvasElement {
  const canvas = easel ?? document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  paint(canvas.getContext('2d') as Brush);
  return canvas instanceof HTMLCanvasElement ? canvas : canvas.transferToImageBitmap();
}
