import { assign } from '@/base/assign';
import { isSecretName, maskSecrets } from '@/records/secrets';
import { platform, type TimerId } from '../platform';
import { settings } from '../settings';
import { QvMath } from '../util/QvMath';
import { describeStack, locate, printErrorOfAddress, withoutQuery } from './stacks';

/** One error as the report service takes it; members of any other name go along. */
export interface ErrorRecord {
  msg?: string;
  /** The address of the script or resource. */
  target?: string;
  rowNum?: number;
  colNum?: number;
  /** 4 error, 2 info, 1 debug. */
  level?: number;
  [member: string]: unknown;
}

type IgnoreRule = RegExp | ((record: ErrorRecord, text: string) => boolean);

export interface GrelmOptions {
  /** The project's id at the report service; without one errors wait. */
  id: number;
  /** The player's id, asked once by `init`; `uin` where nothing gives one. */
  getuin?: () => number | undefined;
  uin: number;
  /** The report service, if not the one of the settings. */
  url?: string;
  /** Records within `delay` ms share one request. */
  combo: boolean;
  delay: number;
  /** Goes along with every record that has none of its own. */
  ext?: unknown;
  level: number;
  ignore: IgnoreRule[];
  /** Share of the records that are kept. */
  random: number;
  /** Share of the `report` calls that send. */
  submitRate: number;
  /** How many times one message is sent in a run. */
  repeat: number;
  /** Stands before every caught error. */
  msgprefix?: string | (() => string);
  /** Gets the argument of a share of the `report` calls, at most one in `uploadMinInterval` ms. */
  doUpload?: (error: unknown) => void;
  uploadRate: number;
  uploadMinInterval: number;
  /** Sends a request in place of the reporter itself. */
  submit?: (url: string) => void;
  /** Told of every caught error. */
  onScriptError?: (text: string) => void;
  /** Told of every record that is sent. */
  onReport?: (id: number, record: ErrorRecord) => void;
}

const longestMessage = 512;

/** Collects script errors and reports them to the maker. Errors before `init` wait for it. */
export class GRELM_REPORT {
  private readonly options: GrelmOptions = {
    id: 0,
    uin: 0,
    combo: true,
    delay: 1000,
    level: 4,
    ignore: [],
    random: 1,
    submitRate: 1,
    repeat: 5,
    uploadRate: 0.01,
    uploadMinInterval: 100,
  };
  /** The beginning of every request; empty until `init`. */
  private prefix = '';
  private queue: ErrorRecord[] = [];
  /** How often each message came. */
  private readonly counts = new Map<string, number>();
  /** Records that wait for their common request. */
  private combined: string[] = [];
  private timer: TimerId | undefined;
  private lastUpload = 0;
  /** The page's error handler from before `install`; it hears of every error too. */
  __onerror__: typeof globalThis.onerror = null;

  /** Listens for the script errors of the page. */
  install(): void {
    printErrorOfAddress();
    platform.miniGame?.onError(({ message, stack }) => {
      this.catchError(`mina error, message: ${message}\nstack: ${stack}`, { msg: `${message}\n@ ${stack}` });
    });
    if (!platform.isPage()) return;
    this.__onerror__ = globalThis.onerror;
    globalThis.onerror = (message, url = '', line = 0, column = 0, error) => {
      const place = `url: ${withoutQuery(url)}\nlineno: ${line}\nclono: ${column}`;
      this.catchError(`web error, message: ${message}\n${place}\nErrorObject: ${jsonOf(error)}`, {
        msg: error?.stack ? describeStack(error) : textOf(message),
        target: withoutQuery(url),
        rowNum: line,
        colNum: column,
      });
      return this.__onerror__?.call(globalThis as unknown as Window, message, url, line, column, error);
    };
  }

  /** Starts the reports, once the project's id is known. */
  init(options: Partial<GrelmOptions>): this {
    assign(this.options, options);
    const { id, url, getuin, uin } = this.options;
    if (id) this.prefix = `${url || settings.scriptErrorUrl}?id=${id}&uin=${getuin?.() || uin}&`;
    this.process();
    return this;
  }

  /** Adds an error, a text or a record. */
  push(error: unknown): this {
    if (!isDrawn(this.options.random)) return this;
    const record = recordOf(error);
    const message = String(record.msg);
    const count = (this.counts.get(message) ?? 0) + 1;
    this.counts.set(message, count);
    if (count > this.options.repeat) return this;

    const location = platform.location();
    record.ext ??= this.options.ext;
    record.from ??= location && encodeURIComponent(location.origin + location.pathname);
    record.level ??= this.options.level;
    this.queue.push(record);
    this.process();
    return this;
  }

  /** Sends everything that waits, and the given error with it, at once. */
  report(error?: unknown): this {
    const { doUpload, uploadRate, uploadMinInterval } = this.options;
    if (doUpload && platform.now() - this.lastUpload >= uploadMinInterval && isDrawn(uploadRate)) {
      this.lastUpload = platform.now();
      doUpload(error);
    }
    if (!isDrawn(this.options.submitRate)) return this;
    if (error !== undefined) this.push(error);
    this.flush();
    return this;
  }

  info(error: string | ErrorRecord): this {
    return error ? this.push({ ...recordOf(error), level: 2 }) : this;
  }

  debug(error: string | ErrorRecord): this {
    return error ? this.push({ ...recordOf(error), level: 1 }) : this;
  }

  private catchError(description: string, record: ErrorRecord): void {
    this.options.onScriptError?.(maskSecrets(description));
    const { msgprefix = '' } = this.options;
    const prefix = typeof msgprefix === 'function' ? msgprefix() : msgprefix;
    const msg = (prefix + record.msg).slice(0, longestMessage);
    this.push({ ...record, msg });
  }

  private process(): void {
    if (!this.prefix) return;
    const { id, combo, delay, ignore, onReport } = this.options;
    for (const record of this.queue.splice(0)) {
      const members = membersOf(record);
      const text = members.map(([name, value]) => `${name}:${value}`).join(',');
      if (ignore.some((rule) => (rule instanceof RegExp ? rule.test(text) : rule(record, text)))) continue;
      if (combo) this.combined.push(queryOf(members, `[${this.combined.length}]`));
      else this.send(queryOf(members));
      onReport?.(id, record);
    }
    if (this.combined.length > 0) this.timer ??= platform.setTimeout(() => this.flush(), delay);
  }

  private flush(): void {
    platform.clearTimeout(this.timer);
    this.timer = undefined;
    if (this.combined.length === 0) return;
    this.send(`${this.combined.join('&')}&count=${this.combined.length}`);
    this.combined = [];
  }

  private send(query: string): void {
    const url = `${this.prefix}${query}&_t=${platform.now()}`;
    if (this.options.submit) this.options.submit(url);
    else platform.ping(url);
  }
}

/** The reporter of the whole client. */
export const grelm = new GRELM_REPORT();

/** Whether chance, with this share of hits, says yes. */
function isDrawn(share: number): boolean {
  return share >= 1 || QvMath.getRandom() < share;
}

function recordOf(error: unknown): ErrorRecord {
  if (error instanceof Error) return { msg: describeStack(error), ...locate(error) };
  if (typeof error !== 'object' || error === null) return { msg: String(error) };
  const isForeignError = 'name' in error && 'message' in error && 'description' in error;
  return isForeignError ? { msg: jsonOf(error) } : { ...error };
}

/** The message of an error event; one of a resource that did not load names the element. */
function textOf(message: string | Event): string {
  if (typeof message === 'string') return message;
  const element = message.target as Partial<HTMLImageElement> | null;
  return `${message}--${message.type}--${element?.tagName ? `${element.tagName}::${element.src}` : ''}`;
}

/** The members that say something, without tokens. */
function membersOf(record: ErrorRecord): [name: string, text: string][] {
  return Object.entries(record)
    .filter(([, value]) => value || value === 0)
    .map(([name, value]) => {
      const text = typeof value === 'object' ? jsonOf(value) : String(value);
      return [name, isSecretName(name) ? '***' : maskSecrets(text)];
    });
}

function queryOf(members: [name: string, text: string][], index = ''): string {
  return members.map(([name, text]) => `${name}${index}=${encodeURIComponent(text)}`).join('&');
}

function jsonOf(value: unknown): string {
  try {
    return JSON.stringify(value) ?? '';
  } catch (error) {
    return `[GRELM_REPORT detect value stringify error] ${error}`;
  }
}
