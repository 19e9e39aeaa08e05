import {
  ExtensionType,
  extensions,
  type GLTextureUploader,
  glUploadImageResource,
  ImageSource,
  TextureSource,
  type WebGLRenderer,
} from 'pixi.js';
import { type Brush, easel, paintOn, paintPicture } from './easel';

/** A picture of so many pixels, `scale` of them to the unit, and what paints it. */
export interface Painting {
  width: number;
  height: number;
  scale: number;
  paint(brush: Brush): void;
}

/** A picture that is painted whenever the graphics card wants it: nobody else keeps its pixels. */
class PaintedSource extends TextureSource<Painting> {
  override autoGarbageCollect = true;
  override uploadMethodId = 'painted';
}

const uploader: GLTextureUploader = {
  id: 'painted',
  upload(source, ...target) {
    const { width, height, paint } = source.resource as Painting;
    const picture = paintOn(easel as OffscreenCanvas, width, height, paint);
    glUploadImageResource.upload(Object.create(source, { resource: { value: picture } }), ...target);
  },
};
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: uploader.id, ref: uploader });

/** Paints a picture: right for the graphics card, where one draws and the browser has an easel. */
export function paintedSource(painting: Painting, card: WebGLRenderer | null): TextureSource {
  const { width, height, scale, paint } = painting;
  if (!card || !easel)
    return new ImageSource({ resource: paintPicture(width, height, paint), resolution: scale });
  const source = new PaintedSource({ resource: painting, resolution: scale });
  card.texture.initSource(source);
  return source;
}
