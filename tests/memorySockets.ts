import { clock } from '@/base/clock';
import { WS_READY_STATE } from '@/mirvo/const';
import type { Socket } from '@/mirvo/platform';

type Bytes = Uint8Array<ArrayBuffer>;

/** A server's way back to its client. */
export interface ServerLink {
  send(bytes: Bytes): void;
  close(code?: number): void;
}

/** Takes a link to a path, and what the client sends on it; refuses when it gives nothing. */
export type Accept = (
  path: string,
  link: ServerLink,
) => { receive(bytes: Bytes): void; closed(): void } | undefined;

/** A WebSocket without a network. Everything takes `delay()` ms of the clock in force, and arrives in its order. */
export class MemorySocket implements Socket {
  binaryType = 'blob';
  readyState: number = WS_READY_STATE.CONNECTING;
  bufferedAmount = 0;
  onopen: Socket['onopen'] = null;
  onmessage: Socket['onmessage'] = null;
  onclose: Socket['onclose'] = null;
  onerror: Socket['onerror'] = null;
  private server: ReturnType<Accept>;
  /** Both sides believe in the link, and nothing arrives any more. */
  isCut = false;
  /** The client is still heard, and hears nothing more. */
  isDeaf = false;
  /** The client hears, and is not heard any more. */
  isMute = false;
  /** When what was sent last arrives: a line that gets faster still delivers in order. */
  private due = 0;

  constructor(
    readonly address: string,
    accept: Accept,
    readonly delay = () => 10,
    openDelay = delay(),
  ) {
    this.later(() => {
      if (this.readyState !== WS_READY_STATE.CONNECTING) return;
      this.server = accept(address.replace(/^wss?:\/\/[^/]*/, ''), {
        send: (bytes) => {
          const block = bytes.slice().buffer; // the sender may write on in its own
          this.later(() => this.isOpen() && !this.isDeaf && this.onmessage?.({ data: block }));
        },
        close: (code) => this.later(() => this.lose(code)),
      });
      if (!this.server) {
        this.onerror?.();
        this.lose(1006);
        return;
      }
      this.readyState = WS_READY_STATE.OPEN;
      this.onopen?.();
    }, openDelay);
  }

  isOpen(): boolean {
    return this.readyState === WS_READY_STATE.OPEN;
  }

  send(bytes: Bytes): void {
    if (this.readyState === WS_READY_STATE.CONNECTING) throw new Error('the socket is not open yet');
    if (!this.isOpen()) return;
    const copy = bytes.slice();
    this.later(() => this.isMute || this.server?.receive(copy));
  }

  close(): void {
    if (this.readyState >= WS_READY_STATE.CLOSING) return;
    this.readyState = WS_READY_STATE.CLOSING;
    this.later(() => this.lose(1000));
  }

  /** The link breaks; the client hears of it, as a browser tells. */
  lose(code = 1006): void {
    if (this.readyState === WS_READY_STATE.CLOSED) return;
    this.readyState = WS_READY_STATE.CLOSED;
    this.server?.closed();
    this.onclose?.({ code });
  }

  /** The server gives the link up; the client hears of it when its own clock goes on. */
  forsake(): void {
    if (!this.isOpen()) return;
    this.server?.closed();
    this.server = undefined;
    this.later(() => this.lose());
  }

  private later(work: () => void, delay = this.delay()): void {
    const now = clock.elapsed();
    this.due = Math.max(this.due, now + delay);
    clock.setTimeout(() => this.isCut || work(), this.due - now);
  }
}
