import { clock } from '@/base/clock';
import { type HttpReply, type HttpRequest, platform } from '@/mirvo/platform';
import { settings } from '@/mirvo/settings';
import type { Servers } from '../server/Servers';
import type { defaultSettings } from '../server/settings';
import { memoryStore } from '../server/store/memoryStore';
import { MemorySocket } from './memorySockets';
import { RestingClock } from './RestingClock';
import { Desk, serversOf } from './server/TestPlayer';
import { time } from './time';

const HOST = 'localhost:8080';
const DELAY = 10;

/** The game's servers at the other end of all its links and requests, on the game's own clock. */
export class GameServers {
  /** Whether the device has a network. */
  isOnline = true;
  /** Whether links to a path get through while there is a network. */
  isReachable = (_path: string) => true;
  /**
   * Answers in place of the servers, where it gives something; "never" leaves a request without answer. `ask` has the
   * servers do what was asked for.
   */
  intercept: (path: string, ask: () => unknown) => Partial<HttpReply> | 'never' | undefined = () => undefined;
  /** How long a message on a link takes, in ms. */
  lineDelay = DELAY;
  /** How long a request takes, in ms. */
  delayOf: (path: string) => number = () => DELAY;
  /** The paths of all requests, oldest first. */
  readonly requests: string[] = [];
  readonly sockets: MemorySocket[] = [];
  private readonly desk = new Desk();
  readonly errors = this.desk.errors;
  /** What the operator can read, and what players have sent him. */
  readonly lines = this.desk.lines;
  readonly kept = this.desk.kept;
  servers: Servers;
  readonly store = memoryStore();
  private serversClock = new RestingClock(time);

  constructor(given?: Partial<typeof defaultSettings>) {
    this.servers = this.begin(given);
    const { servers } = this;
    Object.assign(settings, {
      jsonConfigUrl: `http://${HOST}/unity/cgi/TarvoUrlCfg.json`,
      supportUrl: `http://${HOST}/cgi-bin/CommonMobileCGI/Tarvo_Support_Interface`,
      logUploadUrl: `http://${HOST}/varnok/cgi-bin/Varnok/Varnok_TransFile`,
      logLinkUrl: `ws://${HOST}/NewVarnokFerrin:443`,
      scriptErrorUrl: `http://${HOST}/grelm/grelm`,
      loginPublicKey: servers.loginKey.publicKey,
      forceHttps: false,
      gatewayHost: HOST,
      loginHost: HOST,
    });
    platform.isOnline = () => this.isOnline;
    platform.ping = (url) => void this.ask({ url });
    platform.request = (request, done) => this.request(request, done);
    platform.openSocket = (address) => {
      const accept = (path: string, link: Parameters<typeof servers.connect>[1]) =>
        this.isOnline && this.isReachable(path) ? this.servers.connect(path, link) : undefined;
      const socket = new MemorySocket(address, accept, () => this.lineDelay);
      this.sockets.push(socket);
      return socket;
    };
  }

  private begin(given: Partial<typeof defaultSettings> = {}, seed?: number): Servers {
    return serversOf(this.desk, given, this.store, this.serversClock, seed);
  }

  /** The servers are killed. */
  end(): void {
    for (const socket of this.sockets) socket.lose();
    this.serversClock.rest();
  }

  /** The servers are killed, and others begin with the same players; with the same seed they draw the same numbers. */
  restart(given?: Partial<typeof defaultSettings>, seed?: number): void {
    this.end();
    this.serversClock = new RestingClock(time);
    this.servers = this.begin(given, seed);
  }

  /** The network goes away, and with it all links. */
  disconnect(): void {
    this.isOnline = false;
    for (const socket of this.sockets) socket.lose();
  }

  /** Asks a service at once, as the hosts do. */
  ask({ url, method = 'GET', body = '' }: HttpRequest): Partial<HttpReply> {
    const path = url.replace(/^https?:\/\/[^/]*/, '');
    const answer = this.servers.request({
      method,
      url: path,
      headers: { host: HOST },
      body: typeof body === 'string' ? new TextEncoder().encode(body) : body,
      address: '127.0.0.1',
    });
    return answer ? { status: answer.status, text: answer.body } : { status: 404 };
  }

  private request(request: HttpRequest, done: (reply: HttpReply) => void): () => void {
    const path = request.url.replace(/^https?:\/\/[^/]*|\?.*/g, '');
    this.requests.push(path);
    let isOver = false;
    const end = (reply: Partial<HttpReply>) => {
      if (!isOver) done({ status: 0, text: '', ...reply });
      isOver = true;
    };
    clock.setTimeout(() => {
      if (!this.isOnline) {
        end({ failure: 'network' });
        return;
      }
      const ask = () => this.ask(request);
      const answer = this.intercept(path, ask) ?? ask();
      if (answer !== 'never') end(answer);
    }, this.delayOf(path));
    if (request.timeout) clock.setTimeout(() => end({ failure: 'timeout' }), request.timeout);
    return () => {
      isOver = true;
    };
  }
}
