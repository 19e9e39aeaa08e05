import 'pixi.js/unsafe-eval'; // the page's content policy forbids code made from text
import {
  Container,
  extensions,
  GraphicsContextSystem,
  GraphicsPipe,
  Rectangle,
  type Renderer,
  StencilMask,
  TexturePool,
  Ticker,
  WebGLRenderer,
} from 'pixi.js';
import { attempt, reportError } from '@/base/attempt';
import { clock } from '@/base/clock';
import { environment } from '../environment';
import type { GameNode } from '../GameNode';
import type { Picture } from '../pictures';
import { screen } from '../screen';
import { type Mirrors, NodeMirror } from './NodeMirror';
import { dropPhotos, sourceOf } from './textures';

extensions.add(GraphicsPipe, GraphicsContextSystem, StencilMask);

/**
 * Ms of a frame after which what is new has to wait for the next one: a slow phone needs several frames for a window, and
 * meanwhile all else goes on. Some time it has in every frame, whatever else that has to do.
 */
const FRAME = 40;
const FOR_NEW = 10;
/** One in which the game has needed more ms than this leaves all that is new to the next one. */
const LONG_FRAME = 60;
/** The same for what nobody sees yet, or any more. */
const FOR_UNSEEN = 4;
/** Shown where nothing is drawn. */
const GROUND = 0x5a33d6;
/** Pixels to a unit beyond which nobody sees a difference. */
const MOST_PIXELS = 2;
const JPEG_QUALITY = 0.9;
/** Milliseconds after which the graphics card forgets what is no longer seen, such as the lobby during a match. */
const KEPT_UNSEEN = 5 * 60_000;
/** The same for photos, and for the pictures that windows leave behind when they have faded. */
const KEPT_SHORTLY = 4000;

/** Draws a node and all below it into the page, and only when something has changed. */
export class PageRenderer {
  private readonly stage = new Container();
  /** Turns units of the design into page pixels. */
  private readonly design = new Container();
  private readonly mirrors: Mirrors;
  private readonly mirror: NodeMirror;
  private stale = true;
  /** Some of what is new had to wait for this frame, and goes on in it, however long it is. */
  private hasWaited = false;
  /** The page's own screen lies over the game: nobody sees it before all is there. */
  isCovered = true;

  private constructor(
    private readonly renderer: Renderer,
    root: GameNode,
  ) {
    const card = 'gl' in renderer ? renderer : null;
    this.mirrors = { changed: [], leaving: new Map(), unseen: [], over: [], pixels: 1, card };
    this.fit();
    this.mirror = new NodeMirror(root, this.mirrors);
    this.design.addChild(this.mirror.container);
    this.stage.addChild(this.design);
    setInterval(() => this.tidy(), KEPT_SHORTLY);
    // A phone may take the graphics memory from a page in the background.
    this.canvas.addEventListener('webglcontextrestored', () => {
      this.renderer.resetState(); // or the library believes that some pictures are still there
      this.stale = true;
    });
  }

  /** Takes WebGL, or the plain canvas where there is none or `plain` asks for it. */
  static async create(root: GameNode, plain: boolean): Promise<PageRenderer> {
    // The library's own frames would run even when nothing moves; they are driven by `render`.
    Ticker.system.autoStart = false;
    Ticker.system.stop();
    return new PageRenderer((await startWebGL(plain)) ?? (await startCanvas()), root);
  }

  get canvas(): HTMLCanvasElement {
    return this.renderer.canvas as HTMLCanvasElement;
  }

  /**
   * Takes a picture over to the graphics card, which holds up a slow phone for some frames: better now than when a
   * window opens.
   */
  prepare(picture: Picture): void {
    if (!picture.image) return;
    this.renderer.texture.initSource(sourceOf(picture));
    if ('gl' in this.renderer) this.renderer.gl.flush(); // else the card would begin with the next frame
  }

  /** Whether a node is in the picture. */
  shows(node: GameNode): boolean {
    return (node.view as NodeMirror | null)?.isThere === true;
  }

  /** Takes over the window's size. */
  resize(): void {
    const { pixels } = this.mirrors;
    this.fit();
    if (pixels !== this.mirrors.pixels) this.mirror.sharpen();
  }

  private fit(): void {
    const { top, left } = environment.edges;
    const { scale } = screen;
    const resolution = Math.min(window.devicePixelRatio, Math.max(1, MOST_PIXELS / scale));
    const origin = screen.toPage({ x: 0, y: 0 });
    const { width, height } = canvasSize();
    this.renderer.resize(width, height, resolution);
    this.canvas.style.inset = `${-top}px auto auto ${-left}px`;
    this.design.scale.set(scale);
    this.design.position.set(left + origin.x, top + origin.y);
    this.mirrors.pixels = scale * resolution;
    this.stale = true;
  }

  /** Draws when something has changed since the last time, and tells whether it had. `since` is when the frame began. */
  render(since = performance.now()): boolean {
    const isSeen = this.update(this.endOfNew(since));
    this.hasWaited = this.mirrors.changed.length > 0;
    if (!isSeen && !this.stale) return false;
    this.stale = false;
    Ticker.system.update();
    this.renderer.render({ container: this.stage });
    return true;
  }

  /** Until when what is new may be made in a frame that began then. */
  private endOfNew(since: number): number {
    if (this.isCovered) return Number.POSITIVE_INFINITY;
    const now = performance.now();
    if (now - since > LONG_FRAME && !this.hasWaited) return now;
    return Math.max(since + FRAME, now + FOR_NEW);
  }

  private tidy(): void {
    TexturePool.clear();
    dropPhotos(this.renderer.gc.now, KEPT_SHORTLY);
  }

  /** Takes over what has changed, and tells whether anything of it is to be seen. */
  private update(end: number): boolean {
    const { leaving } = this.mirrors;
    let isSeen = leaving.size > 0;
    if (this.makeNew(end)) {
      isSeen = this.takeOver() || isSeen;
      this.tendUnseen();
    } else {
      // Until the rest is made nothing comes, goes or looks otherwise: the player sees all of it at once.
      for (const mirror of this.mirrors.changed) isSeen = mirror.move() || isSeen;
    }
    for (const [mirror, since] of leaving) mirror.leave((clock.elapsed() - since) / 1000);
    return isSeen;
  }

  /** Goes on with what is new until then, and tells whether all of it is made, and can be shown in the same frame. */
  private makeNew(end: number): boolean {
    let hasMade = false;
    // What is made here follows in the list.
    for (const mirror of this.mirrors.changed) {
      if (!mirror.hasNew) continue;
      if (performance.now() >= end) return false;
      mirror.makeChildren();
      hasMade = true;
    }
    return !hasMade || performance.now() < end;
  }

  private takeOver(): boolean {
    const { changed } = this.mirrors;
    let isSeen = false;
    // An update may add others.
    for (let i = 0; i < changed.length; i++) {
      const mirror = changed[i] as NodeMirror;
      isSeen ||= !mirror.isHidden;
      // As `attempt` does, without a function for each node of each frame.
      try {
        mirror.update();
      } catch (error) {
        reportError(error);
      }
    }
    changed.length = 0;
    return isSeen;
  }

  /** Makes what is not seen yet, and lets go of what has ended. */
  private tendUnseen(): void {
    const { unseen, over } = this.mirrors;
    const start = performance.now();
    while (performance.now() - start < FOR_UNSEEN) {
      const node = unseen.shift();
      if (!node) {
        const mirror = over.pop();
        if (!mirror) return;
        attempt(() => mirror.destroy());
      } else if (node.isValid && !node.view) {
        (node.parent?.view as NodeMirror | null)?.addUnseen(node);
        this.takeOver();
      }
    }
  }

  /** A picture of a node's box with all that is drawn in it, as a JPEG data address. */
  capture(node: GameNode): string {
    if (this.update(Number.POSITIVE_INFINITY)) this.stale = true;
    const { width, height, anchorX, anchorY } = node;
    const target = (node.view as NodeMirror | null)?.container;
    if (!target) throw new Error(`"${node.name}" is not drawn, so there is no picture of it`);
    const frame = new Rectangle(-width * anchorX, -height * (1 - anchorY), width, height);
    const canvas = this.renderer.extract.canvas({ target, frame, resolution: 1, clearColor: GROUND });
    target.disableRenderGroup(); // which the picture has made of it
    return (canvas as HTMLCanvasElement).toDataURL('image/jpeg', JPEG_QUALITY);
  }
}

/** The canvas reaches beyond the window, to the edges of the phone's screen. */
function canvasSize(): { width: number; height: number } {
  const { windowWidth, windowHeight, edges } = environment;
  return { width: edges.left + windowWidth + edges.right, height: edges.top + windowHeight + edges.bottom };
}

function options() {
  return {
    ...canvasSize(),
    autoDensity: true,
    backgroundColor: GROUND,
    skipExtensionImports: true,
    gcMaxUnusedTime: KEPT_UNSEEN,
  };
}

async function startWebGL(unwanted: boolean): Promise<Renderer | null> {
  if (unwanted) return null;
  try {
    const renderer = new WebGLRenderer();
    await renderer.init(options());
    return renderer;
  } catch (error) {
    console.warn('There is no WebGL, so the plain canvas draws:', error);
    return null;
  }
}

async function startCanvas(): Promise<Renderer> {
  const { CanvasRenderer } = await import('./canvasRenderer');
  const renderer = new CanvasRenderer();
  await renderer.init(options());
  return renderer as unknown as Renderer;
}
