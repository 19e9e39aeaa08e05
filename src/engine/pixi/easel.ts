export type Brush = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;

/**
 * One canvas for all painting in Chromium, where to make one takes several times as long as to paint a text on it.
 * Other browsers are quicker with a canvas for each picture, and WebKit would make the soft edges of one that comes
 * from here hard on the graphics card.
 */
export const easel = /Chrome\//.test(navigator.userAgent) ? new OffscreenCanvas(1, 1) : null;

/** Makes a canvas as large as a picture of so many pixels, and paints that. */
export function paintOn<Canvas extends OffscreenCanvas | HTMLCanvasElement>(
  canvas: Canvas,
  width: number,
  height: number,
  paint: (brush: Brush) => void,
): Canvas {
  canvas.width = width;
  canvas.height = height;
  // Kept out of the graphics card, which would have to be waited for at every picture.
  paint(canvas.getContext('2d', { willReadFrequently: true }) as Brush);
  return canvas;
}

/** Paints a picture of so many pixels, to be kept. */
export function paintPicture(
  width: number,
  height: number,
  paint: (brush: Brush) => void,
): ImageBitmap | HTMLCanvasElement {
  if (easel) return paintOn(easel, width, height, paint).transferToImageBitmap();
  return paintOn(document.createElement('canvas'), width, height, paint);
}
