import { paintPicture } from '../pixi/easel';

/** Bytes of the pictures asked for so far, and how many of them have arrived. */
export const pictureBytes = { asked: 0, arrived: 0 };

/**
 * Loads a picture and decodes it beside the game's own work. Other sites get no cookies with the request.
 * `bytes` is its length, where it is known.
 */
export async function decodePicture(url: string, bytes = 0) {
  pictureBytes.asked += bytes;
  let left = bytes;
  const answer = await fetch(url, { credentials: 'same-origin' });
  if (!answer.ok || !answer.body) throw new Error(`${url}: the server answers ${answer.status}`);
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, out) {
      const counted = Math.min(left, part.length);
      left -= counted;
      pictureBytes.arrived += counted;
      out.enqueue(part);
    },
  });
  const blob = await new Response(answer.body.pipeThrough(counter)).blob();
  const image = await createImageBitmap(blob);
  return { image, width: image.width, height: image.height };
}

/** Pixels across the largest portrait. */
const PORTRAIT = 256;

/** Loads a photo as a portrait, round as those of the game. */
export async function decodePortrait(url: string) {
  const { image, width, height } = await decodePicture(url);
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
