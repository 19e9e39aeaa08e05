import { attempt } from '@/base/attempt';
import type { QvStruct } from '@/records';
import type { Done } from '../core/operations';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';

/** A request whose frame has left. */
export interface PendingRequest {
  msgid: number;
  reqMsg: QvStruct;
  /** When the frame left, in ms. */
  reqtime: number;
  /** How long it waits for its reply, in ms. */
  timeout: number;
  done: Done;
}

/** Requests that wait for their replies. Each leaves the table before it is answered, so none is answered twice. */
export class PendingRequests<Request extends PendingRequest> {
  private readonly requests = new Map<number, Request>();

  get size(): number {
    return this.requests.size;
  }

  get(key: number): Request | undefined {
    return this.requests.get(key);
  }

  /** Takes the place of an earlier request with this key, which stays unanswered. */
  add(key: number, request: Request): void {
    this.requests.set(key, request);
  }

  take(key: number): Request | undefined {
    const request = this.requests.get(key);
    this.requests.delete(key);
    return request;
  }

  /** Forgets all, unanswered. */
  clear(): void {
    this.requests.clear();
  }

  failAll(result: number): void {
    if (this.requests.size === 0) return;
    mirvo.logger.info(`answer ${this.requests.size} pending requests with ${result}`);
    const requests = [...this.requests.values()];
    this.requests.clear();
    for (const request of requests) attempt(() => request.done(result));
  }

  /** Takes a request whose time is over: the one with the lowest key. */
  takeLate(): Request | undefined {
    const now = platform.now();
    let lowest: number | undefined;
    for (const [key, { reqtime, timeout }] of this.requests) {
      if (now - reqtime >= timeout && (lowest === undefined || key < lowest)) lowest = key;
    }
    return lowest === undefined ? undefined : this.take(lowest);
  }
}
