import { ImageSource, Rectangle, Texture, type TextureSource } from 'pixi.js';
import type { Picture, SpriteFrame } from '../pictures';
import { paintPicture } from './easel';
import './sharpCopies';

const sources = new WeakMap<Picture, TextureSource>();
/** All photos that somebody still holds. */
const photos = new Set<WeakRef<TextureSource>>();
const greys = new WeakMap<SpriteFrame, Texture>();

/** What shows a frame; made once for each. Nothing is seen of a picture that has still to come. */
export function textureOf(frame: SpriteFrame): Texture {
  if (!frame.picture.image) return Texture.EMPTY;
  frame.texture ??= makeTexture(frame);
  return frame.texture as Texture;
}

/** The whole picture as the renderer takes it over; made once for each. */
export function sourceOf(picture: Picture): TextureSource {
  let source = sources.get(picture);
  if (!source) {
    source = new ImageSource({
      resource: picture.image as ImageBitmap,
      resolution: picture.scale,
      autoGenerateMipmaps: true,
      mipmapFilter: 'nearest',
    });
    sources.set(picture, source);
    if (picture.isPhoto) photos.add(new WeakRef(source));
  }
  return source;
}

/**
 * Takes photos off the graphics card that were not in the last frame, which was drawn at that time, nor for so many ms.
 * One that is drawn again goes there anew.
 */
export function dropPhotos(lastFrame: number, unseen: number): void {
  const time = Math.min(lastFrame, performance.now() - unseen);
  for (const photo of photos) {
    const source = photo.deref();
    if (!source) photos.delete(photo);
    else if (source._gcLastUsed < time) source.unload();
  }
}

function makeTexture({ picture, rect }: SpriteFrame): Texture {
  const [left, top, width, height] = rect.map((pixels) => pixels / picture.scale) as [
    number,
    number,
    number,
    number,
  ];
  return new Texture({ source: sourceOf(picture), frame: new Rectangle(left, top, width, height) });
}

/** The same frame without its colours. */
export function greyTextureOf(frame: SpriteFrame): Texture {
  if (!frame.picture.image) return Texture.EMPTY;
  let texture = greys.get(frame);
  if (!texture) {
    texture = makeGrey(frame);
    greys.set(frame, texture);
  }
  return texture;
}

function makeGrey({ picture, rect }: SpriteFrame): Texture {
  const [left, top, width, height] = rect;
  const resource = paintPicture(width, height, (brush) => {
    const draw = () =>
      brush.drawImage(picture.image as ImageBitmap, left, top, width, height, 0, 0, width, height);
    draw();
    // Any grey takes the colours away; it also fills what was transparent, which the picture cuts out again.
    brush.globalCompositeOperation = 'saturation';
    brush.fillStyle = 'grey';
    brush.fillRect(0, 0, width, height);
    brush.globalCompositeOperation = 'destination-in';
    draw();
  });
  return new Texture({ source: new ImageSource({ resource, resolution: picture.scale }) });
}
