import { clock, type TimerId } from '@/base/clock';
import { randomBytes } from '@/base/random';
import { storage, type TextStore } from '@/base/storage';
import type { MiniGameHost, NativeFiles } from './storage/hosts';

export type { TimerId };

export interface HttpRequest {
  url: string;
  /** GET when absent. */
  method?: 'GET' | 'POST';
  headers?: Record<string, string>;
  body?: string | Uint8Array<ArrayBuffer>;
  /** How long to wait for the whole answer, in ms; for ever when absent. */
  timeout?: number;
  /** Cookies go along also to another origin. */
  credentials?: boolean;
  /** The answer is wanted as bytes. */
  binary?: boolean;
}

export interface HttpReply {
  /** 0 when no answer came. */
  status: number;
  /** Empty when bytes were wanted. */
  text: string;
  bytes?: Uint8Array;
  /** Why no answer came. */
  failure?: 'network' | 'timeout';
}

/** A link that carries one message at a time, both ways: a browser's WebSocket, or one that acts like it. */
export interface Socket {
  /** Messages arrive as blocks of bytes when it is "arraybuffer". */
  binaryType: string;
  /** A value of `WS_READY_STATE`. */
  readonly readyState: number;
  /** Bytes that were sent but have not left. */
  readonly bufferedAmount: number;
  onopen: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  onclose: ((event: { code?: number }) => void) | null;
  onerror: (() => void) | null;
  send(bytes: Uint8Array<ArrayBuffer>): void;
  close(): void;
}

/** What the Instant Games host says of its player. */
export interface InstantPlayer {
  getID(): string | null;
  getSignedPlayerInfoAsync(payload: string): Promise<{ getPlayerID(): string; getSignature(): string }>;
}

/**
 * Everything the framework asks of the host it runs in. It is looked up at each call, so a test
 * may replace any member.
 */
export const platform = {
  /** Ms since 1970. */
  now: (): number => clock.now(),

  setTimeout: clock.setTimeout,
  clearTimeout: clock.clearTimeout,
  setInterval: clock.setInterval,
  clearInterval: clock.clearInterval,

  randomBytes,

  /** Where log lines are shown. */
  console: globalThis.console as Pick<Console, 'log' | 'debug' | 'info' | 'warn' | 'error' | 'assert'>,

  /** The page's address; absent outside a page. */
  location: (): Location | undefined => globalThis.location,

  /** The Android application that holds the page puts its bridge into this global. */
  hasNativeBridge: (): boolean => 'mirvo-boot-nativeBridge' in globalThis,
  isPage: (): boolean => typeof window === 'object' && typeof document === 'object',
  isScriptServer: (): boolean => typeof process === 'object' && process.env?.NODE_PATH !== undefined,

  /** Texts that outlive the run. */
  storage: storage as TextStore,
  /** The files of the Android application, when it offers them. */
  nativeFiles: undefined as NativeFiles | undefined,
  /** The messenger's mini-game host, when the game runs inside it. */
  miniGame: undefined as MiniGameHost | undefined,

  /** The player of the Instant Games host, inside it. */
  instantPlayer: (): InstantPlayer | undefined =>
    (globalThis as { FBInstant?: { player: InstantPlayer } }).FBInstant?.player,

  /** Calls back once, unless the returned function cancelled the request before. */
  request: (request: HttpRequest, done: (reply: HttpReply) => void): (() => void) => {
    const controller = new AbortController();
    let timer: TimerId | undefined;
    let ended = false;
    const end = (reply?: HttpReply) => {
      if (ended) return;
      ended = true;
      platform.clearTimeout(timer);
      if (reply) done(reply);
      else controller.abort();
    };
    if (request.timeout !== undefined) {
      timer = platform.setTimeout(() => {
        controller.abort();
        end({ status: 0, text: '', failure: 'timeout' });
      }, request.timeout);
    }
    const { url, method = 'GET', headers, body, credentials, binary } = request;
    const cookies = credentials ? 'include' : 'same-origin';
    fetch(url, { method, headers, body, credentials: cookies, signal: controller.signal })
      .then(async (answer): Promise<HttpReply> => {
        const { status } = answer;
        if (!binary) return { status, text: await answer.text() };
        return { status, text: '', bytes: new Uint8Array(await answer.arrayBuffer()) };
      })
      .catch((): HttpReply => ({ status: 0, text: '', failure: 'network' }))
      .then(end);
    return () => end();
  },

  /**
   * Opens a link; nothing where the host has none. `caFile` names the certificates to trust, on hosts that do
   * not know them by themselves.
   */
  openSocket: (address: string, _caFile?: string): Socket | undefined =>
    typeof WebSocket === 'function' ? (new WebSocket(address) as unknown as Socket) : undefined,

  /** Whether the device has a network; absent where the host cannot tell. */
  isOnline: (): boolean | undefined => globalThis.navigator?.onLine,
  /** The Android application's answer to the same question: a value of `NET_TYPE`. */
  getAPNType: undefined as (() => number) | undefined,

  /** A GET whose answer nobody reads. */
  ping: (url: string): void => {
    if (typeof Image === 'function') new Image().src = url;
    else fetch(url, { mode: 'no-cors' }).catch(() => {});
  },
};
