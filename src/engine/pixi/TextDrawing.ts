import { Sprite as PixiSprite, Texture } from 'pixi.js';
import type { Label } from '../Label';
import type { TextLayout } from '../text/layout';
import type { Drawing } from './Drawing';
import type { Mirrors } from './NodeMirror';
import { paintedSource } from './paintedSource';
import { paintText } from './paintText';

/** Shows a text. It is painted only when the text itself or the size of the pixels has changed. */
export class TextDrawing implements Drawing {
  private readonly picture = new PixiSprite({ texture: Texture.EMPTY, roundPixels: true });
  private painted: TextLayout | null = null;
  private paintedScale = 0;
  private margin = 0;

  constructor(
    private readonly label: Label,
    private readonly mirrors: Mirrors,
  ) {}

  /** An empty text has no part in the picture: beside another one the card would go on with the texture that it had. */
  get objects(): PixiSprite[] {
    return this.picture.texture === Texture.EMPTY ? [] : [this.picture];
  }

  update(): void {
    const { label, picture } = this;
    const { layout } = label;
    const scale = this.mirrors.pixels;
    if (layout !== this.painted || scale !== this.paintedScale) {
      this.painted = layout;
      this.paintedScale = scale;
      this.paint(scale);
    }
    const { width, height, anchorX, anchorY } = label.node;
    const left = (width - label.textWidth) * label.alignPart - width * anchorX;
    const top = (height - label.textHeight) / 2 - height * (1 - anchorY);
    picture.position.set(left - this.margin, top - this.margin);
  }

  private paint(pixels: number): void {
    this.release();
    if (this.label.waiting || this.label.textWidth === 0) return;
    const text = paintText(this.label, pixels);
    this.margin = text.margin;
    this.picture.texture = new Texture({ source: paintedSource(text, this.mirrors.card) });
  }

  private release(): void {
    const { texture } = this.picture;
    if (texture === Texture.EMPTY) return;
    this.picture.texture = Texture.EMPTY;
    const { resource } = texture.source;
    texture.destroy(true);
    // Its memory need not wait for the browser to clean up.
    if (resource instanceof ImageBitmap) resource.close();
    else if (resource instanceof HTMLCanvasElement) resource.width = 0;
  }

  destroy(): void {
    this.release();
    this.picture.destroy();
  }
}
