import { Graphics, NineSliceSprite, Sprite as PixiSprite, type Texture } from 'pixi.js';
import type { SpriteFrame } from '../pictures';
import type { Sprite } from '../Sprite';
import type { Drawing } from './Drawing';
import { greyTextureOf, textureOf } from './textures';

/**
 * The second border of a stretched picture. In a box that is smaller than the picture it begins right behind the first
 * one, and part of the middle is left out: squeezed, that would come as a blurred line.
 */
function farBorder(border: number, first: number, box: number, picture: number): number {
  return box < picture ? Math.max(border, box - first) : border;
}

/** Shows a picture in its node's box: stretched as a whole or between its borders, and whole or in part. */
export class SpriteDrawing implements Drawing {
  objects: (PixiSprite | NineSliceSprite | Graphics)[] = [];
  private picture: PixiSprite | NineSliceSprite | null = null;
  private part: Graphics | null = null;

  constructor(private readonly sprite: Sprite) {}

  update(): void {
    const { spriteFrame: frame, tint, grey, fill, fillRange } = this.sprite;
    if (!frame || (fill && fillRange <= 0)) {
      this.objects = [];
      return;
    }
    const picture = this.show(frame, grey ? greyTextureOf(frame) : textureOf(frame));
    picture.tint = tint;
    this.objects = [picture];
    if (fill && fillRange < 1) {
      this.part ??= new Graphics();
      this.cutOut(this.part, fill, fillRange);
      this.objects.push(this.part);
    }
    const mask = this.objects[1] ?? null;
    if ((picture.mask ?? null) !== mask) picture.mask = mask;
  }

  private show(frame: SpriteFrame, texture: Texture): PixiSprite | NineSliceSprite {
    const { width, height, anchorX, anchorY } = this.sprite.node;
    const [left, top, right, bottom] = frame.slice ?? [0, 0, 0, 0];
    // A picture that stretches in one direction only is scaled in the other, so that its ends keep their form.
    const scaleX = left + right > 0 ? 1 : width / frame.width;
    const scaleY = top + bottom > 0 ? 1 : height / frame.height;
    const scale = left + right > 0 ? scaleY : scaleX;
    const isStretched =
      frame.slice &&
      (Math.abs(width - frame.width * scale) > 0.5 || Math.abs(height - frame.height * scale) > 0.5);
    const x = -width * anchorX;
    const y = -height * (1 - anchorY);
    if (isStretched) {
      const picture = this.use(NineSliceSprite, texture);
      picture.width = width / scale;
      picture.height = height / scale;
      picture.leftWidth = left;
      picture.topHeight = top;
      picture.rightWidth = farBorder(right, left, picture.width, frame.width);
      picture.bottomHeight = farBorder(bottom, top, picture.height, frame.height);
      picture.scale.set(scale);
      picture.position.set(x, y);
      return picture;
    }
    const picture = this.use(PixiSprite, texture);
    picture.scale.set(width / frame.width, height / frame.height);
    picture.position.set(x, y);
    return picture;
  }

  /** Keeps the object of the last time when it is of the right kind. */
  private use<T extends PixiSprite | NineSliceSprite>(
    kind: new (texture: Texture) => T,
    texture: Texture,
  ): T {
    let picture = this.picture;
    if (!(picture instanceof kind)) {
      picture?.destroy();
      picture = new kind(texture);
      this.picture = picture;
    }
    if (picture.texture !== texture) picture.texture = texture;
    return picture as T;
  }

  private cutOut(shape: Graphics, fill: 'ring' | 'bar', part: number): void {
    const { width, height, anchorX, anchorY } = this.sprite.node;
    const left = -width * anchorX;
    const top = -height * (1 - anchorY);
    shape.clear();
    if (fill === 'bar') shape.rect(left, top, width * part, height);
    else {
      const x = left + width / 2;
      const y = top + height / 2;
      const start = -Math.PI / 2;
      shape.moveTo(x, y).arc(x, y, Math.hypot(width, height) / 2, start, start + 2 * Math.PI * part);
      shape.closePath();
    }
    shape.fill(0xffffff);
  }

  destroy(): void {
    this.picture?.destroy();
    this.part?.destroy();
  }
}
