import { environment } from './environment';
import type { Point } from './Placed';

/** The design: everything is laid out for a window of this size, in units. */
export const DESIGN_WIDTH = 720;
export const DESIGN_HEIGHT = 1280;

/** How the design lies in the window: in its middle, as large as its height allows, or its width in a tall window. */
export const screen = {
  /** Height by width above which a window counts as tall. After a change emit the application's 'resize'. */
  tallRatio: 1.7,

  /** Page pixels to a unit. */
  get scale(): number {
    const { windowWidth, windowHeight } = environment;
    const tall = windowHeight / windowWidth > screen.tallRatio;
    return tall ? windowWidth / DESIGN_WIDTH : windowHeight / DESIGN_HEIGHT;
  },

  /** What of the world is to be seen, in units. */
  get width(): number {
    return environment.windowWidth / screen.scale;
  },
  get height(): number {
    return environment.windowHeight / screen.scale;
  },

  /** What a ground has to cover from the window's middle, so that it also lies behind a phone's notch and home bar. */
  get wholeWidth(): number {
    const { left, right } = environment.edges;
    return screen.width + (2 * Math.max(left, right)) / screen.scale;
  },
  get wholeHeight(): number {
    const { top, bottom } = environment.edges;
    return screen.height + (2 * Math.max(top, bottom)) / screen.scale;
  },

  /** Turns a point of the running scene's root into page pixels, counted from the window's top left. */
  toPage({ x, y }: Point): Point {
    const { windowWidth, windowHeight } = environment;
    return {
      x: windowWidth / 2 + (x - DESIGN_WIDTH / 2) * screen.scale,
      y: windowHeight / 2 - (y - DESIGN_HEIGHT / 2) * screen.scale,
    };
  },

  /** The reverse of `toPage`. */
  toWorld({ x, y }: Point): Point {
    const { windowWidth, windowHeight } = environment;
    return {
      x: DESIGN_WIDTH / 2 + (x - windowWidth / 2) / screen.scale,
      y: DESIGN_HEIGHT / 2 - (y - windowHeight / 2) / screen.scale,
    };
  },
};
