import { Graphics } from 'pixi.js';
import type { Mask } from '../Mask';
import type { Drawing } from './Drawing';

/** Cuts everything of its node off at the edges of the box. */
export class MaskDrawing implements Drawing {
  private readonly shape = new Graphics();
  readonly objects = [this.shape];

  constructor(private readonly mask: Mask) {}

  update(): void {
    const { width, height, anchorX, anchorY } = this.mask.node;
    this.shape
      .clear()
      .rect(-width * anchorX, -height * (1 - anchorY), width, height)
      .fill(0xffffff);
  }

  destroy(): void {
    this.shape.destroy();
  }
}
