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
