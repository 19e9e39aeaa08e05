import { imageSize } from 'image-size';
import { clock } from '@/base/clock';

/** Bytes of the longest picture that is taken from another site, and points of the largest. Each point takes four bytes. */
const MOST_BYTES = 2_000_000;
const MOST_POINTS = 2048 * 2048;
const PATIENCE = 30_000; // ms

type Fetch = typeof fetch;

/** One for each list of hosts. */
const waysTo = new Map<string, Promise<Fetch>>();

/**
 * A way to reach these hosts, with all that belong to them, and no other: also when one of them leads on to another site,
 * which would learn who looks. Only the policy of a window can forbid that, so it goes through an empty one of its own.
 */
function wayTo(hosts: readonly string[]): Promise<Fetch> {
  const sources = hosts.flatMap((host) => [`https://${host}`, `https://*.${host}`]).join(' ');
  const known = waysTo.get(sources);
  if (known) return known;
  const way = new Promise<Fetch>((done) => {
    const frame = document.createElement('iframe');
    frame.hidden = true;
    frame.srcdoc = `<meta http-equiv="Content-Security-Policy" content="connect-src ${sources}">`;
    frame.onload = () => done((...asked) => (frame.contentWindow as typeof window).fetch(...asked));
    document.body.append(frame);
  });
  waysTo.set(sources, way);
  return way;
}

/**
 * Fetches a picture from a site that may send anything: it can be endless, or a few bytes that would fill the memory
 * when they are decoded. Other sites get no cookies with the request. With a list of hosts it comes from these or not at all.
 */
export async function fetchRemotePicture(url: string, hosts?: readonly string[]): Promise<Blob> {
  const ask = hosts ? await wayTo(hosts) : fetch;
  const request = new AbortController();
  const patience = clock.setTimeout(() => request.abort(new Error('it takes too long')), PATIENCE);
  try {
    const answer = await ask(url, { credentials: 'same-origin', signal: request.signal });
    if (!answer.ok || !answer.body) throw new Error(`the server answers ${answer.status}`);
    const picture = await readAll(answer.body.getReader());
    const { width, height } = imageSize(picture);
    if (width * height > MOST_POINTS) throw new Error(`it has ${width} x ${height} points`);
    return new Blob([picture]);
  } finally {
    clock.clearTimeout(patience);
    request.abort();
  }
}

async function readAll(reader: ReadableStreamDefaultReader<Uint8Array>): Promise<Uint8Array<ArrayBuffer>> {
  const bytes = new Uint8Array(MOST_BYTES);
  let length = 0;
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    if (length + part.value.length > MOST_BYTES) throw new Error('it is too long');
    bytes.set(part.value, length);
    length += part.value.length;
  }
  return bytes.subarray(0, length);
}
