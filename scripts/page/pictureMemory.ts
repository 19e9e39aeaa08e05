import type { Page } from 'playwright-core';

/** Bytes that pictures take in a page at the moment. */
interface PictureMemory {
  /** On the graphics card. */
  card: number;
  /** Decoded, for the card to take over. */
  decoded: number;
}

declare global {
  interface Window {
    pictureMemory?: PictureMemory;
  }
}

/** Has a page count its pictures; to be called before it is opened. */
export async function countPictures(page: Page): Promise<void> {
  await page.addInitScript({ content: 'globalThis.__name = (it) => it' }); // which the compiler puts around functions
  await page.addInitScript(count);
}

/** MB of pictures, once those that nobody holds have been cleaned away. */
export async function pictureMemory(page: Page): Promise<PictureMemory> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  await session.detach();
  await page.waitForTimeout(100); // only then is the page told of them
  const { card, decoded } = (await page.evaluate(() => window.pictureMemory)) ?? { card: 0, decoded: 0 };
  return { card: card / 2 ** 20, decoded: decoded / 2 ** 20 };
}

/** Runs in the page. */
function count(): void {
  const BYTES = 4; // of a point
  const memory = { card: 0, decoded: 0 };
  window.pictureMemory = memory;

  const { prototype: card } = WebGL2RenderingContext;
  const { texImage2D, generateMipmap, deleteTexture } = card;
  const textures = new Map<WebGLTexture, number>();
  const note = (texture: WebGLTexture | null, bytes: number) => {
    if (!texture) return;
    memory.card += bytes - (textures.get(texture) ?? 0);
    textures.set(texture, bytes);
  };
  const bound = (gl: WebGL2RenderingContext): WebGLTexture | null => gl.getParameter(gl.TEXTURE_BINDING_2D);
  const withCopies = new WeakSet<WebGLTexture>();
  Object.assign(card, {
    texImage2D(this: WebGL2RenderingContext, ...all: Parameters<typeof texImage2D>) {
      const [, level, , width, height] = all;
      const texture = bound(this);
      if (level === 0) note(texture, width * height * BYTES);
      if (texture) withCopies.delete(texture);
      texImage2D.apply(this, all);
    },
    generateMipmap(this: WebGL2RenderingContext, target: number) {
      const texture = bound(this);
      if (texture && !withCopies.has(texture)) {
        note(texture, ((textures.get(texture) ?? 0) * 4) / 3); // each copy has a quarter of the one before
        withCopies.add(texture);
      }
      generateMipmap.call(this, target);
    },
    deleteTexture(this: WebGL2RenderingContext, texture: WebGLTexture | null) {
      note(texture, 0);
      if (texture) textures.delete(texture);
      deleteTexture.call(this, texture);
    },
  });

  const cleaned = new FinalizationRegistry<number>((bytes) => {
    memory.decoded -= bytes;
  });
  const hold = (picture: ImageBitmap) => {
    const bytes = picture.width * picture.height * BYTES;
    memory.decoded += bytes;
    cleaned.register(picture, bytes, picture);
    return picture;
  };
  const { createImageBitmap } = window;
  window.createImageBitmap = async (...all: unknown[]) =>
    hold(await createImageBitmap(...(all as [ImageBitmapSource])));
  const { transferToImageBitmap } = OffscreenCanvas.prototype;
  OffscreenCanvas.prototype.transferToImageBitmap = function () {
    return hold(transferToImageBitmap.call(this));
  };
  const { close } = ImageBitmap.prototype;
  ImageBitmap.prototype.close = function () {
    if (cleaned.unregister(this)) memory.decoded -= this.width * this.height * BYTES;
    close.call(this);
  };
}
