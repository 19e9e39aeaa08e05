/** Ms after which a request that brings nothing is given up, and the file asked for anew; each time twice as many. */
const PATIENCE = 5000;
const LONGEST_PATIENCE = 60_000;
/** Ms until a lost file is asked for again; each time twice as many. */
const PAUSE = 500;
const LONGEST_PAUSE = 10_000;
/** Answers of a server that has a file no longer: a newer release has taken the place of this one. */
const GONE = [404, 410];
/** Only the game's own page holds this. Some servers send that for every file that they don't have. */
const OWN_PAGE = 'type="game"';

/** How the files of the game come. The page's first script begins, and hands this on to the game. */
export interface Downloads {
  /** Bytes of the files whose length is known: asked for so far, and arrived. */
  asked: number;
  arrived: number;
  /** Pieces of any file that have come: as long as their number grows, the line is alive. */
  pieces: number;
  /** What was asked for before anybody could take it, by address. */
  early: Map<string, Promise<ArrayBuffer>>;
  /** Told when a file of this release is gone. */
  tellGone(): void;
}

export let downloads: Downloads = { asked: 0, arrived: 0, pieces: 0, early: new Map(), tellGone() {} };

/** Goes on with what another script of the page has begun. */
export function goOnWith(begun: Downloads): void {
  downloads = begun;
}

/** Asks for a file of so many bytes that the game will need. */
export function downloadEarly(address: string, bytes: number): void {
  const file = download(address, bytes);
  file.catch(() => {}); // whoever takes it hears of it
  downloads.early.set(address, file);
}

/**
 * The one way to a file of the game. What is lost, stays silent or can't be right is asked for again until it has come;
 * who cannot wait so long goes on without it, and finds it at hand later. Only what the server has no longer is an error.
 */
export async function download(address: string, bytes = 0): Promise<ArrayBuffer> {
  const early = downloads.early.get(address);
  if (early) {
    downloads.early.delete(address);
    return early;
  }
  downloads.asked += bytes;
  let most = 0;
  /** Counts each byte once, however often the file begins anew. */
  const count = (come: number) => {
    downloads.pieces++;
    const known = Math.min(come, bytes);
    downloads.arrived += Math.max(0, known - most);
    most = Math.max(most, known);
  };
  for (let attempt = 0; ; attempt++) {
    const grown = 2 ** attempt;
    const patience = Math.min(grown * PATIENCE, LONGEST_PATIENCE);
    const file = await request(address, bytes, attempt > 0, patience, count);
    if (file) return file;
    await pause(Math.min(grown * PAUSE, LONGEST_PAUSE));
  }
}

/** One request for a file; without an answer it is lost. */
async function request(
  address: string,
  bytes: number,
  isAnew: boolean,
  patience: number,
  count: (come: number) => void,
): Promise<ArrayBuffer | null> {
  const silence = new AbortController();
  const listen = () => setTimeout(() => silence.abort(new Error(`silent for ${patience} ms`)), patience);
  let listening = listen();
  let come = 0;
  let pieces = 0;
  try {
    const { ok, status, headers, body } = await fetch(address, {
      // Where only a few requests can run at once, those of a login come first.
      priority: 'low',
      // The browser would wait for its former request, which may still be silent, or keep what can't be right.
      cache: isAnew ? 'reload' : 'default',
      signal: silence.signal,
    });
    if (GONE.includes(status)) throw new Gone(address);
    if (!ok || !body) throw new Error(`the server answers ${status}`);
    const counter = new TransformStream<Uint8Array, Uint8Array>({
      transform(piece, out) {
        clearTimeout(listening);
        listening = listen();
        come += piece.length;
        pieces++;
        count(come);
        out.enqueue(piece);
      },
    });
    const file = await new Response(body.pipeThrough(counter)).arrayBuffer();
    const fault = faultOf(file, bytes, headers.get('content-type'));
    if (!fault) return file;
    if (isAnew && new TextDecoder().decode(file).includes(OWN_PAGE)) throw new Gone(address);
    downloads.pieces -= pieces; // a line that brings nothing else is not worth waiting for
    throw new Error(fault);
  } catch (error) {
    if (error instanceof Gone) {
      downloads.tellGone();
      throw error;
    }
    console.warn(`${address} is lost, and asked for again: ${error}`);
    return null;
  } finally {
    clearTimeout(listening);
  }
}

/** Why this can't be the file, if it can't: networks that keep players out answer with a page of their own, or nothing. */
function faultOf(file: ArrayBuffer, bytes: number, type: string | null): string | undefined {
  const begin = new TextDecoder().decode(file.slice(0, 100)).trimStart();
  if (!begin || begin.startsWith('<')) return 'a page came in its place';
  // Pictures may be made smaller, on their way to a phone or by who serves them; not every server knows their type.
  const isPicture = type?.startsWith('image/') || begin.startsWith('RIFF');
  if (bytes && file.byteLength !== bytes && !isPicture) return 'it has another length';
  return undefined;
}

class Gone extends Error {
  constructor(address: string) {
    super(`${address}: the server has it no longer`);
  }
}

/** Waits so many ms, or until the device has a network again. */
function pause(ms: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      removeEventListener('online', end);
      resolve();
    };
    const timer = setTimeout(end, ms);
    addEventListener('online', end);
  });
}
