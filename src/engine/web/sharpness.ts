/** Units of the design from side to side, with room for a browser that rounds. */
const MOST_PIXELS = 720 * 1.01;

/** Whether this screen shows more than one pixel to a unit, however the phone is held. */
export function isSharpScreen(): boolean {
  const { width, height } = window.screen;
  return Math.min(width, height) * window.devicePixelRatio > MOST_PIXELS;
}
