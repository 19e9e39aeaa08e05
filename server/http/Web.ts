import { Allowances } from '../gateway/Allowance';
import type { Origin } from '../gateway/origin';
import type { Servers } from '../Servers';

export interface WebRequest extends Origin {
  method: string;
  /** Path and query. */
  url: string;
  headers: Readonly<Record<string, string | string[] | undefined>>;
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

  constructor(readonly request: WebRequest) {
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
    return new TextDecoder().decode(this.request.body);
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

/** Gives what goes out as JSON. */
type Service = (visit: Visit) => unknown;

const plain = (status: number, body: string): WebAnswer => ({ status, type: 'text/plain', body });

/** The services that answer HTTP requests, by path. */
export class Web {
  private readonly services = new Map<string, Service>();
  /** Bytes that those services take which take more than the others. */
  private readonly longestBodies = new Map<string, number>();
  private readonly allowances: Allowances<string>;

  constructor(private readonly servers: Servers) {
    const { requestsPerSecond, burst } = servers.settings.http;
    this.allowances = new Allowances(servers.clock, { perSecond: requestsPerSecond, burst });
  }

  serve(method: 'GET' | 'POST', path: string, service: Service, longestBody?: number): void {
    this.services.set(`${method} ${path}`, service);
    if (longestBody !== undefined) this.longestBodies.set(`${method} ${path}`, longestBody);
  }

  /** How many bytes may follow on a request. */
  longestBodyOf(method: string, url: string): number {
    const path = url.split('?')[0];
    return this.longestBodies.get(`${method} ${path}`) ?? this.servers.settings.http.longestBody;
  }

  /** Nothing when no service has this path: then it may be a file of the game. */
  request(request: WebRequest): WebAnswer | undefined {
    const visit = new Visit(request);
    const service = this.services.get(`${request.method} ${visit.path}`);
    if (!service) return undefined;
    if (request.body.length > this.longestBodyOf(request.method, request.url)) return plain(413, 'too long');
    if (!this.allowances.take(request.address)) return plain(429, 'too many requests');
    try {
      return { status: 200, type: 'application/json', body: JSON.stringify(service(visit)) };
    } catch (error) {
      this.servers.log('error', `${request.method} ${visit.path}: ${(error as Error).stack}`);
      return plain(500, 'this did not work');
    }
  }
}
