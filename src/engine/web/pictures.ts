import { paintPicture } from '../pixi/easel';
import { download } from './download';

/** Loads a picture of the game and decodes it beside the game's own work. `bytes` is its length, where it is known. */
export async function decodePicture(url: string, bytes?: number) {
  return decoded(new Blob([await download(url, bytes)]));
}

/** Loads a picture from another site, and decodes it only when it is none that would fill the memory. */
export async function decodeRemotePicture(url: string, hosts?: readonly string[]) {
  const { fetchRemotePicture } = await import('./remotePicture');
  return decoded(await fetchRemotePicture(url, hosts));
}

async function decoded(picture: Blob) {
  const image = await createImageBitmap(picture);
  return { image, width: image.width, height: image.height };
}

/** Pixels across the largest portrait. */
const PORTRAIT = 256;

/** Loads a photo from one of these hosts as a portrait, round as those of the game. */
export async function decodePortrait(url: string, hosts: readonly string[]) {
  const { image, width, height } = await decodeRemotePicture(url, hosts);
  const side = Math.min(width, height);
  const size = Math.min(side, PORTRAIT);
  const portrait = paintPicture(size, size, (brush) => {
    brush.beginPath();
    brush.arc(size / 2, size / 2, size / 2, 0, 2 * Math.PI);
    brush.clip();
    brush.drawImage(image, (width - side) / 2, (height - side) / 2, side, side, 0, 0, size, size);
  });
  image.close();
  return { image: portrait, width: size, height: size };
}
