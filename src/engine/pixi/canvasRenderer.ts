// Stands apart so that only those who need the plain canvas load it.
import {
  CanvasGraphicsContextSystem,
  CanvasGraphicsPipe,
  CanvasNineSliceSpritePipe,
  extensions,
  type NineSliceSprite,
  type Renderer,
} from 'pixi.js';

export { CanvasRenderer } from 'pixi.js';

/** Cuts stretched pictures at whole pixels of the screen, for between them the ground would shine through. */
class SharpNineSlicePipe extends CanvasNineSliceSpritePipe {
  constructor(private readonly renderer: Renderer) {
    super(renderer);
  }

  override execute(sprite: NineSliceSprite): void {
    const { a, b, d, tx, ty } = sprite.groupTransform;
    if (b !== 0) {
      super.execute(sprite);
      return;
    }
    const { width, height, leftWidth, rightWidth, topHeight, bottomHeight } = sprite;
    const { resolution } = this.renderer;
    const sharp = (cut: number, scale: number, from: number) =>
      (Math.round((from + cut * scale) * resolution) / resolution - from) / scale;
    const cuts = {
      leftWidth: sharp(leftWidth, a, tx),
      rightWidth: width - sharp(width - rightWidth, a, tx),
      topHeight: sharp(topHeight, d, ty),
      bottomHeight: height - sharp(height - bottomHeight, d, ty),
    };
    super.execute(Object.create(sprite, Object.getOwnPropertyDescriptors(cuts)));
  }
}

extensions.remove(CanvasNineSliceSpritePipe);
extensions.add(SharpNineSlicePipe, CanvasGraphicsPipe, CanvasGraphicsContextSystem);
