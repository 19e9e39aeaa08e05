import type { IncomingMessage, RequestListener, ServerResponse } from 'node:http';
import type { Socket } from 'node:net';
import { ownerOfRequest } from '../gateway/Crowds';
import { homeOf, type Origin, originOf } from '../gateway/origin';
import type { Places } from '../gateway/Places';
import type { Rounds } from '../gateway/Rounds';
import type { Servers } from '../Servers';
import type { StaticFiles } from '../StaticFiles';
import { tooLong, type WebAnswer } from './Web';

/** A link with thousands of requests takes as much work as so many others. */
const GREED = 20;
/** Bytes of texts that still come, for which memory has room; beyond that only short ones are taken. */
const MOST_COMING = 100_000_000;
/** Ms that a game waits until its log has gone: meanwhile its line may rest, or be slower than others. */
const PATIENCE_WITH_LOGS = 60_000;

/** What Node.js reads the requests of a link with. */
type ParsedSocket = Socket & { parser?: { onIncoming: () => number } };

/** Ms in which so many bytes come also over a slow line. */
export const timeFor = (bytes: number, { patience, slowestLine }: Servers['settings']['http']): number =>
  patience + (bytes / slowestLine) * 1000;

/** Answers what is asked over the web, by services or with files of the game. */
export function requestListener(
  servers: Servers,
  files: Pick<StaticFiles, 'answer'>,
  places: Places,
  rounds: Rounds,
): RequestListener {
  const { settings } = servers;
  const { http } = settings;

  /** The setting of which the operator has been told that it lacks a proxy. */
  let doubted: readonly string[] | undefined;

  /** Whose proxy is not named is led to addresses without TLS, which no browser opens, and counts as one with all others. */
  function lookForProxy({ headers }: IncomingMessage, { address, isEncrypted }: Origin): void {
    const { proxies } = settings;
    // Only of who comes by a named proxy is it known whether he came through TLS.
    const isNamed = isEncrypted !== undefined;
    if (headers['x-forwarded-for'] === undefined || isNamed || proxies === doubted) return;
    doubted = proxies;
    servers.log('warn', `players come through ${address}, which "proxies" in settings.json does not name`);
  }

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url = '/', headers } = request;
    const origin = originOf(request, settings.proxies);
    lookForProxy(request, origin);
    const begun = servers.web.begin({ method, url, headers, ...origin });
    let served: WebAnswer | undefined;
    if (begun && 'status' in begun) served = begun;
    else {
      const body = begun && (await bodyOf(request, begun.longestBody));
      // Files take turns with all else, too.
      const owner = ownerOfRequest(origin.address, request.socket);
      served = await rounds.ask(owner, () => (body ? begun.answer(body) : begun && tooLong));
    }
    // What is not wanted is not waited for either.
    if (!request.complete) response.setHeader('connection', 'close');
    if (served) {
      response.writeHead(served.status, { 'content-type': served.type, 'cache-control': 'no-store' });
      response.end(served.body);
    } else if (method === 'GET' || method === 'HEAD') await files.answer(request, response);
    else response.writeHead(405).end();
  }

  let coming = 0;

  /** Nothing when it is too long. Who sends more slowly than any line does is not waited for. */
  async function bodyOf(request: IncomingMessage, longest: number): Promise<Uint8Array | undefined> {
    const parts: Buffer[] = [];
    let length = 0;
    const pace = longest > http.longestBody ? { ...http, patience: PATIENCE_WITH_LOGS } : http;
    request.setTimeout(pace.patience);
    const begun = performance.now();
    const looking = setInterval(() => {
      if (performance.now() - begun > timeFor(length, pace)) request.destroy();
    }, http.patience / 5);
    try {
      for await (const part of request) {
        length += part.length;
        coming += part.length;
        if (length > longest || (length > http.longestBody && coming > MOST_COMING)) return undefined;
        parts.push(part);
      }
    } finally {
      clearInterval(looking);
      coming -= length;
    }
    return Buffer.concat(parts);
  }

  /** Ends a link. Node.js still reads all that has come on it, and would make a request of each line. */
  function cutOff(socket: ParsedSocket): void {
    places.charge(homeOf(socket.remoteAddress ?? ''), GREED);
    if (socket.parser) socket.parser.onIncoming = () => 0;
    socket.destroy();
  }

  return (request, response) => {
    // No browser asks anew on a link before it has its answer: who does wants to be all that is served.
    const { socket } = request;
    if (!response.socket) {
      if (!socket.destroyed) cutOff(socket);
      return;
    }
    answer(request, response).catch((error) => {
      // Who has broken off is no news. What follows on the path may hold the keys of a player.
      const [path] = request.url?.split('?') ?? [];
      const note = () => servers.log('warn', `${request.method} ${path}: ${error}`);
      if (!socket.destroyed) servers.visits.of(originOf(request, settings.proxies).address, note);
      response.destroy();
    });
  };
}
