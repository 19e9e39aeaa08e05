import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import { homeOf, originOf } from './gateway/origin';
import { Places } from './gateway/Places';
import { type Admitted, tooLong, type WebAnswer } from './http/Web';
import type { Servers } from './Servers';
import { StaticFiles } from './StaticFiles';

/** Bytes of the longest frame, whose length has 16 bits. */
const LONGEST_FRAME = 65_535;
const WAIT_FOR_REQUEST = 10_000;
/** So many may knock at once: when it is full, others have to try again after seconds. */
const BACKLOG = 4096;
/** Ms between two looks whose time is over, also if he sends a byte now and then. */
const LOOK_FOR_REQUESTS = 2000;
/** Ms between two looks whether a client is still there, and bytes that may wait for one. */
const LOOK = 30_000;
const MOST_WAITING = 1_000_000;

export interface Site {
  /** Of the built game. */
  folder?: string;
  /** Who answers for its files, where they are not just those of a folder. */
  files?: Pick<StaticFiles, 'answer'>;
  /** Texts that are served in place of files, by path: "/index.html". */
  texts?: Readonly<Record<string, string>>;
  /** 0 for any that is free. */
  port: number;
  /** The addresses it listens on: this machine's own unless told. */
  host?: string;
}

export interface Listening {
  port: number;
  close(): Promise<void>;
}

/** Gives the servers a port: the game's files, its services and its links are all there. */
export async function listen(servers: Servers, site: Site): Promise<Listening> {
  const { folder = 'dist', texts, port, host = '127.0.0.1' } = site;
  // Who finds the port open finds the files, too.
  const files = site.files ?? (await StaticFiles.open(folder, texts));

  const http = createServer({ connectionsCheckingInterval: LOOK_FOR_REQUESTS }, (request, response) => {
    answer(request, response).catch((error) => {
      // What follows on the path may hold the keys of a player.
      servers.log('warn', `${request.method} ${request.url?.split('?')[0]}: ${error}`);
      response.destroy();
    });
  });
  // Who opens a connection and says nothing is not waited for.
  http.timeout = WAIT_FOR_REQUEST;
  http.headersTimeout = WAIT_FOR_REQUEST;
  http.requestTimeout = WAIT_FOR_REQUEST;
  const proxies = servers.settings.proxies.map(homeOf);
  const places = new Places(servers.clock, servers.settings.links);
  http.on('connection', (socket) => {
    const address = homeOf(socket.remoteAddress ?? '');
    // A proxy has many players; each is counted when he is known.
    const giveBack = proxies.includes(address) ? () => {} : places.take(address);
    if (giveBack) socket.once('close', giveBack);
    else socket.destroy();
  });

  /** However many ask at once, links are served between any two of them. */
  let turns: Promise<unknown> = Promise.resolve();

  async function answerTo(request: IncomingMessage, { longestBody, answer }: Admitted): Promise<WebAnswer> {
    const body = await bodyOf(request, longestBody);
    turns = turns.then(() => new Promise(setImmediate));
    await turns;
    return body ? answer(body) : tooLong;
  }

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url = '/', headers } = request;
    const begun = servers.web.begin({ method, url, headers, ...originOf(request, servers.settings.proxies) });
    const isForFile = !begun && (method === 'GET' || method === 'HEAD');
    if (isForFile) {
      await files.answer(request, response);
      return;
    }
    const served = !begun || 'status' in begun ? begun : await answerTo(request, begun);
    // What is not wanted is not waited for either.
    if (!request.complete) response.setHeader('connection', 'close');
    if (!served) response.writeHead(405).end();
    else {
      response.writeHead(served.status, { 'content-type': served.type, 'cache-control': 'no-store' });
      response.end(served.body);
    }
  }

  const sockets = new WebSocketServer({
    server: http,
    maxPayload: LONGEST_FRAME,
    perMessageDeflate: false,
    // Links take turns: whoever has sent a hundred messages at once has nobody wait for more than one of them.
    allowSynchronousEvents: false,
  });
  // It repeats the errors of the port, such as that somebody else has it; those are told below.
  sockets.on('error', () => {});
  sockets.on('connection', (socket, request) => {
    watch(socket);
    socket.binaryType = 'nodebuffer';
    const events = servers.connect(
      request.url ?? '/',
      {
        send: (bytes) => {
          // What a player is sent at once leaves at once, too: that is most of the work.
          request.socket.cork();
          socket.send(bytes);
          process.nextTick(() => request.socket.uncork());
        },
        close: (code) => socket.close(code),
      },
      originOf(request, servers.settings.proxies),
    );
    socket.on('message', (data: Buffer) => {
      try {
        events.receive(Uint8Array.from(data));
      } catch (error) {
        // Whatever one client brings about, the others play on.
        servers.log('error', `a link is ended: ${(error as Error).stack}`);
        socket.terminate();
      }
    });
    socket.on('close', () => events.closed());
    socket.on('error', (error) => servers.log('warn', `a link broke: ${error.message}`));
  });

  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen({ port, host, backlog: BACKLOG }, resolve);
  });
  return {
    port: (http.address() as AddressInfo).port,
    close: async () => {
      for (const socket of sockets.clients) socket.terminate();
      http.closeAllConnections();
      await new Promise((resolve) => http.close(resolve));
    },
  };
}

/** Ends a link whose client is not there any more: a phone that lost its network never says goodbye. */
function watch(socket: WebSocket): void {
  let isPresent = true;
  const looking = setInterval(() => {
    if (!isPresent || socket.bufferedAmount > MOST_WAITING) socket.terminate();
    else socket.ping();
    isPresent = false;
  }, LOOK);
  socket.on('pong', () => {
    isPresent = true;
  });
  socket.on('close', () => clearInterval(looking));
}

/** Nothing when it is too long. */
async function bodyOf(request: IncomingMessage, longest: number): Promise<Uint8Array | undefined> {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of request) {
    length += part.length;
    if (length > longest) return undefined;
    parts.push(part);
  }
  return Buffer.concat(parts);
}
