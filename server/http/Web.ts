import { promisedWithin } from '@/base/within';
import { HomeAllowances } from '../gateway/HomeAllowances';
import type { Origin } from '../gateway/origin';
import { type Answer, withAnswer } from '../hosts/Host';
import type { Servers } from '../Servers';

/** A request without its body. */
export interface WebHead extends Origin {
  method: string;
  /** Path and query. */
  url: string;
  headers: Readonly<Record<string, string | string[] | undefined>>;
}

export interface WebRequest extends WebHead {
  body: Uint8Array;
}

export interface WebAnswer {
  status: number;
  type: string;
  body: string;
}

/** What a service sees of a request. */
export class Visit {
  readonly path: string;
  readonly query: URLSearchParams;
  body: Uint8Array = new Uint8Array();

  constructor(readonly request: WebHead) {
    const { pathname, searchParams } = new URL(request.url, 'http://host');
    this.path = pathname;
    this.query = searchParams;
  }

  /** The host that the client calls these servers by. */
  get host(): string {
    const { host } = this.request.headers;
    return typeof host === 'string' && /^[\w.:[\]-]+$/.test(host) ? host : 'localhost';
  }

  /** The site on it: players behind TLS are led to no other. */
  get site(): string {
    return `${this.request.isEncrypted ? 'https' : 'http'}://${this.host}`;
  }

  get text(): string {
    return new TextDecoder().decode(this.body);
  }

  /** The body as an object; empty when it is none. */
  get object(): Record<string, unknown> {
    try {
      const value: unknown = JSON.parse(this.text);
      return value !== null && typeof value === 'object' ? (value as Record<string, unknown>) : {};
    } catch {
      return {};
    }
  }
}

/** Gives what goes out as JSON. `known` is the answer of who was asked before. */
type Service<Known> = (visit: Visit, known: Known) => unknown;

interface Conditions {
  /** How much work it is, where a small file is 1. */
  cost: number;
  /** How many bytes may follow on a request. */
  longestBody: number;
  /** Whether somebody may send them; asked before they come. */
  admits: (visit: Visit) => boolean;
}

interface Asking<Known> extends Partial<Conditions> {
  /** Asks others, who may take some time, for what the service has to know. */
  asks?: (visit: Visit) => Answer<Known>;
}

interface Served extends Conditions {
  /** Gives the service's work as soon as that can be done. */
  prepare: (visit: Visit) => Answer<() => unknown>;
}

/** A request that may send its body. */
export interface Admitted {
  longestBody: number;
  answer(body: Uint8Array): Answer<WebAnswer>;
}

const plain = (status: number, body: string): WebAnswer => ({ status, type: 'text/plain', body });
const json = (value: unknown): WebAnswer => ({
  status: 200,
  type: 'application/json',
  body: JSON.stringify(value),
});

export const tooLong = plain(413, 'too long');
const unreadable = plain(400, 'This address cannot be read.');

/** Of an ordinary service, and of each record that one writes. */
const COST = 5;
const RECORD = 20;

/** The services that answer HTTP requests, by path. */
export class Web {
  private readonly services = new Map<string, Served>();
  private readonly allowances: HomeAllowances;

  constructor(private readonly servers: Servers) {
    this.allowances = new HomeAllowances(servers.clock, servers.settings.http);
  }

  serve<Known = undefined>(
    method: 'GET' | 'POST',
    path: string,
    service: Service<Known>,
    { asks, ...conditions }: Asking<Known> = {},
  ): void {
    const { longestBody, patience } = this.servers.settings.http;
    const ask = (visit: Visit) => {
      const answer = asks?.(visit) as Answer<Known>;
      return answer instanceof Promise ? promisedWithin(patience, answer) : answer;
    };
    this.services.set(`${method} ${path}`, {
      longestBody,
      cost: COST,
      admits: () => true,
      ...conditions,
      prepare: (visit) => withAnswer(ask(visit), (known) => () => service(visit, known)),
    });
  }

  /**
   * Answers a request at once, so that its service may ask nobody who takes his time. Nothing when no service has this
   * path: then it may be a file of the game.
   */
  request({ body, ...head }: WebRequest): WebAnswer | undefined {
    const begun = this.begin(head);
    if (!begun || 'status' in begun) return begun;
    const answer = body.length > begun.longestBody ? tooLong : begun.answer(body);
    if (answer instanceof Promise) throw new Error(`${head.url} takes its time`);
    return answer;
  }

  /** The same before the body has come, which may be long, or never end: it is taken only from who may send it. */
  begin(head: WebHead): Admitted | WebAnswer | undefined {
    const visit = isReadable(head.url) ? new Visit(head) : undefined;
    const found = this.services.get(`${head.method} ${visit?.path}`);
    if (!this.allowances.take(head.address, found?.cost)) return plain(429, 'too many requests');
    if (!visit) return unreadable;
    if (!found) return undefined;
    const { prepare, longestBody, admits } = found;
    if (Number(head.headers['content-length']) > longestBody) return tooLong;
    if (!admits(visit)) return json({ result: -1 });
    return {
      longestBody,
      answer: (body) => {
        visit.body = body;
        const serve = (work: () => unknown) =>
          this.servers.visits.of(head.address, () => this.answer(visit, work));
        const fail = (error: unknown) =>
          serve(() => {
            throw error;
          });
        try {
          const answer = withAnswer(prepare(visit), serve);
          return answer instanceof Promise ? answer.catch(fail) : answer;
        } catch (error) {
          return fail(error);
        }
      },
    };
  }

  private answer(visit: Visit, service: () => unknown): WebAnswer {
    const { store, log } = this.servers;
    const { method, address } = visit.request;
    const before = store.writes;
    try {
      // The disk takes as long for many changes as for one.
      return json(store.transaction(() => this.servers.during(visit.path, service)));
    } catch (error) {
      log('error', `${method} ${visit.path}: ${(error as Error).stack}`);
      return plain(500, 'this did not work');
    } finally {
      this.allowances.charge(address, (store.writes - before) * RECORD);
    }
  }
}

function isReadable(url: string): boolean {
  try {
    decodeURIComponent(new URL(url, 'http://host').pathname);
    return true;
  } catch {
    return false;
  }
}
