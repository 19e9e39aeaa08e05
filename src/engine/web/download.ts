/** Bytes of the game's files whose length is known: asked for so far, and arrived. */
export const download = { asked: 0, arrived: 0 };

/** Answers of a server that has a file no longer: a newer release has taken the place of this one. */
const GONE = [404, 410];

let tellGone = () => {};

/** Calls back when files of this release are gone. */
export function whenGone(tell: () => void): void {
  tellGone = tell;
}

/** Answers to what was asked for before the game's own script could run, by address. */
const early = new Map<string, Promise<Response>>();

/** Asks for a file of so many bytes that the game will need. */
export function fetchEarly(address: string, bytes: number): void {
  const answer = fetchFile(address, bytes);
  answer.catch(() => {}); // whoever takes it hears of it
  early.set(address, answer);
}

/** Loads a file of the game, whose length may be known. */
export function fetchFile(address: string, bytes = 0): Promise<Response> {
  const answer = early.get(address) ?? request(address, bytes);
  early.delete(address);
  return answer;
}

async function request(address: string, bytes: number): Promise<Response> {
  download.asked += bytes;
  let left = bytes;
  // Where only a few requests can run at once, those of a login come first.
  const { ok, status, body } = await fetch(address, { priority: 'low' });
  if (GONE.includes(status)) tellGone();
  if (!ok || !body) throw new Error(`${address}: the server answers ${status}`);
  const counter = new TransformStream<Uint8Array, Uint8Array>({
    transform(part, out) {
      const counted = Math.min(left, part.length);
      left -= counted;
      download.arrived += counted;
      out.enqueue(part);
    },
  });
  return new Response(body.pipeThrough(counter));
}
