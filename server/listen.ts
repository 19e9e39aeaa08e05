import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import { Allowance } from './gateway/Allowance';
import { ownerOfLink } from './gateway/Crowds';
import { homeOf, originOf } from './gateway/origin';
import { Places } from './gateway/Places';
import { Rounds } from './gateway/Rounds';
import { requestListener, timeFor } from './http/requests';
import type { Servers } from './Servers';
import { StaticFiles } from './StaticFiles';

/** Bytes of the longest frame, whose length has 16 bits. */
const LONGEST_FRAME = 65_535;
/** Who is thrown out may say goodbye in this time. */
const WAIT_FOR_GOODBYE = 2000;
/** So many may knock at once: when it is full, others have to try again after seconds. */
const BACKLOG = 4096;
/** Bytes that may wait for a client. */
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

/** Messages of one link that may wait; what else it sends waits on the line. */
const FEW = 10;
/** Browsers send no pings, and a pong for each of ours. Who sends more wants to be work. */
const CONTROL = { perSecond: 1, burst: 20 };

/** What ws reads the messages of a link with. */
type ReadSocket = WebSocket & { _receiver?: object };

/** Gives the servers a port: the game's files, its services and its links are all there. */
export async function listen(servers: Servers, site: Site): Promise<Listening> {
  const { folder = 'dist', texts, port, host = '127.0.0.1' } = site;
  const { links, http: web } = servers.settings;
  /** The operator may change them. */
  const proxies = () => servers.settings.proxies;
  // Who finds the port open finds the files, too.
  const files = site.files ?? (await StaticFiles.open(folder, texts));

  // A player has links to two servers and one for reports; a page that loads has more.
  const places = new Places(servers.clock, {
    ...links,
    most: 3 * links.most,
    mostPerAddress: 2 * links.mostPerAddress,
  });

  const rounds = new Rounds(servers.store, servers.log, servers.gateway.crowds.shareOf);
  // Who sends a byte now and then is not waited for either.
  const http = createServer(
    { connectionsCheckingInterval: web.patience / 5 },
    requestListener(servers, files, places, rounds),
  );
  // Who opens a connection and says nothing is not waited for.
  http.timeout = web.patience;
  http.headersTimeout = web.patience;
  http.requestTimeout = timeFor(web.longestLog, web);
  http.on('connection', (socket) => {
    const address = homeOf(socket.remoteAddress ?? '');
    // A proxy has many players; each is counted when he is known.
    const giveBack = proxies().map(homeOf).includes(address)
      ? () => {}
      : places.take(address, () => socket.destroy());
    if (giveBack) socket.once('close', giveBack);
    else socket.destroy();
  });

  const sockets = new WebSocketServer({
    server: http,
    maxPayload: LONGEST_FRAME,
    perMessageDeflate: false,
  });
  // It repeats the errors of the port, such as that somebody else has it; those are told below.
  sockets.on('error', () => {});
  sockets.on('connection', (socket, request) => {
    watch(socket, links.pingEvery);
    socket.binaryType = 'nodebuffer';
    const origin = originOf(request, proxies());
    /** These servers have ended the link. Who has ended it himself may have said something before. */
    let isOver = false;
    const end = () => {
      isOver = true;
      // One read holds thousands of small messages: nobody looks at the rest, or keeps it.
      Object.assign((socket as ReadSocket)._receiver ?? {}, { _bufferedBytes: 0, _buffers: [] });
      socket.terminate();
    };
    const events = servers.connect(
      request.url ?? '/',
      {
        send: (bytes) =>
          rounds.tell(() => {
            // What a player is sent at once leaves at once, too: that is most of the work.
            request.socket.cork();
            socket.send(bytes);
            process.nextTick(() => request.socket.uncork());
          }),
        close: (code) =>
          rounds.tell(() => {
            isOver = true;
            socket.close(code);
            setTimeout(() => socket.terminate(), WAIT_FOR_GOODBYE).unref();
          }),
      },
      origin,
    );
    const owner = ownerOfLink(origin.address, socket);
    /** Whatever one client brings about, the others play on, and what they do in the same round is kept. */
    const serve = (work: () => void) =>
      rounds.join(owner, () => {
        try {
          work();
        } catch (error) {
          servers.visits.of(origin.address, () =>
            servers.log('error', `a link is ended: ${(error as Error).stack}`),
          );
          end();
        }
      });
    let waiting = 0;
    socket.on('message', (data: Buffer) => {
      // One read brings thousands of small ones, also after a pause or a farewell.
      if (++waiting > links.burst) end();
      if (isOver) return;
      const bytes = Uint8Array.from(data);
      if (waiting === FEW) socket.pause();
      serve(() => {
        if (waiting-- === FEW) socket.resume();
        if (!isOver) events.receive(bytes);
      });
    });
    const control = new Allowance(servers.clock, CONTROL);
    const countControl = () => {
      if (!control.take()) end();
    };
    socket.on('ping', countControl).on('pong', countControl);
    socket.on('close', () => serve(() => events.closed()));
    socket.on('error', ({ message }) =>
      servers.visits.of(origin.address, () => servers.log('warn', `a link broke: ${message}`)),
    );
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
function watch(socket: WebSocket, ms: number): void {
  let isPresent = true;
  const looking = setInterval(() => {
    if (!isPresent || socket.bufferedAmount > MOST_WAITING) socket.terminate();
    else socket.ping();
    isPresent = false;
  }, ms);
  socket.on('pong', () => {
    isPresent = true;
  });
  socket.on('close', () => clearInterval(looking));
}
