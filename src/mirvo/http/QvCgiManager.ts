import { attempt } from '@/base/attempt';
import { QvRetException } from '../const/result';
import { QvCheckURLIsSameOrigin, QvGetURLOrigin } from '../core/QvContext';
import type { QvPlayer } from '../core/QvPlayer';
import { bootArgs } from '../head/bootArgs';
import { QvCurrentContextIsWeb } from '../head/environment';
import { mirvo } from '../head/mirvo';
import { formOf } from '../log/uploadFile';
import { https } from '../net/QvHttpsMap';
import { type HttpReply, type HttpRequest, platform } from '../platform';
import { type QvSpeedReport, spc } from '../report/QvSpeedReport';
import { settings } from '../settings';
import { AppendURLParam } from '../util/urls';
import { type CgiObject, encodeQueryValues, jsonOfReply, withoutQuery } from './cgiReply';
import { type CgiHall, isRelayed, relay } from './relay';

/** Gets 0 and the service's object (or its text or bytes, as asked), or the reason why there is none. */
// biome-ignore lint/suspicious/noExplicitAny: each service has an answer of its own, which its caller knows
export type CgiDone = (result: number, value?: any) => void;

export interface QvCgiOption {
  /** The service's number. Those of the relay's range go over the hall link. */
  CgiID?: number;
  /** Any service with a number goes over the hall link. */
  forceOverHall?: boolean;
  /** The answer is wanted as bytes. */
  isRawRsp?: boolean;
  /** The answer is wanted as it is. */
  keepRawText?: boolean;
  timeoutMs?: number;
  /** Measures the request under this id. */
  speedId?: number;
  report?: QvSpeedReport;
  /** The body is a file of that name. */
  fileBody?: boolean;
  fileName?: string;
  /** The values in the address are encoded already. */
  isEncoded?: boolean;
  /** Whether cookies go along to another origin; when absent, they do. */
  isWithCredentials?: boolean;
}

interface Message {
  method: 'GET' | 'POST';
  url: string;
  body?: string;
  referer?: string;
  cookie?: string;
}

/** Asks the maker's web services. Each request is answered once; nothing is asked again. */
export class QvCgiManager {
  /** Runs before every request over HTTP. */
  static beforeSendHook: (() => void) | undefined;

  /** How long a request waits for its answer, in ms, unless it says otherwise. */
  defaultTimeout = 3000;
  private hall: CgiHall | undefined;

  toString(): string {
    return 'cgiManager';
  }

  /** From now on requests carry the player's cookies and may go over the hall link. */
  setHallManager(hall: CgiHall): void {
    this.hall = hall;
  }

  sendCgiGet(
    url: string,
    done?: CgiDone,
    referer?: string,
    cookie?: string,
    option: QvCgiOption | false = {},
  ): number {
    const given = option || {};
    const address = given.isEncoded ? url : encodeQueryValues(url);
    return this.send({ method: 'GET', url: address, referer, cookie }, given, done);
  }

  sendCgiPost(
    url: string,
    body: unknown,
    done?: CgiDone,
    referer?: string,
    cookie?: string,
    option: QvCgiOption | false = {},
  ): number {
    return this.send({ method: 'POST', url, body: String(body), referer, cookie }, option || {}, done);
  }

  /** Posts a text as a file. */
  uploadFile(url: string, content: string, name: string, cookie = '', done?: CgiDone): number {
    const { context } = mirvo;
    // The service reads the player from the query where the host keeps cookies back.
    const isInQuery = context?.isUseFacebookSDK() || context?.isLoginByOvra();
    const address = isInQuery ? `${url}?${cookie.replaceAll(';', '&')}` : url;
    const { headers, body } = formOf(name, content);
    this.request({ method: 'POST', url: address, body, cookie }, { isWithCredentials: true }, done, headers);
    return 0;
  }

  /** Tells a service something; nobody waits for an answer. */
  report(url: string, option: QvCgiOption = {}): void {
    this.hall?.playerInfo.promiseCookieVaild();
    if (url === '') return;
    if (isRelayed({ CgiID: option.CgiID })) {
      this.sendCgiOverHall(...splitQuery(url), '', option.CgiID, 1);
      return;
    }
    if (platform.miniGame) this.askMiniGameHost('GET', url, '');
    else platform.ping(secured(url));
  }

  /** Has the relay behind the hall link ask a service. */
  sendCgiOverHall(path: string, query: string, body: string, id = 0, noReply = 0, done?: CgiDone): void {
    relay(this.hall, { path, query, body, id, noReply }, done);
  }

  /** As `sendCgiGet`, with the player also in the query. */
  sendPlayerCgiGet(
    player: QvPlayer,
    url: string,
    done?: CgiDone,
    referer = settings.referers.application,
  ): void {
    const address = AppendURLParam(url, player.getCgiCommonParamString());
    this.sendCgiGet(address, done, referer, player.getCgiCommonCookiArray().join('; '));
  }

  sendPlayerCgiPost(
    player: QvPlayer,
    url: string,
    body = '',
    done?: CgiDone,
    referer = settings.referers.application,
  ): void {
    const address = AppendURLParam(url, player.getCgiCommonParamString());
    this.sendCgiPost(address, body, done, referer, player.getCgiCommonCookiArray().join('; '));
  }

  /** An address is the same in all regions. */
  getSameRegionImageURL(url: string): string {
    return url;
  }

  /** Asks a service and waits for what `succeeded` makes of its answer; rejects with the reason why there is none. */
  requestCgiResult<Value>(
    url: string,
    CgiID: number,
    succeeded: (answer: CgiObject, resolve: (value: Value) => void) => void,
    resultKey = 'CgiRet',
  ): Promise<Value> {
    return new Promise((resolve, reject) => {
      const done: CgiDone = (result, answer) => {
        const good = checkCgiResult(result, answer, url, CgiID, reject, resultKey);
        if (good) succeeded(good, resolve);
      };
      this.sendCgiGet(url, done, undefined, undefined, { CgiID });
    });
  }

  private send(message: Message, option: QvCgiOption, done?: CgiDone): number {
    this.hall?.playerInfo.promiseCookieVaild();
    const { url, method, body = '' } = message;
    if (isRelayed(option)) this.sendCgiOverHall(...splitQuery(url), body, option.CgiID, 0, done);
    else if (platform.miniGame) this.askMiniGameHost(method, url, body, done);
    else this.request(message, option, done);
    return 0;
  }

  private askMiniGameHost(method: 'GET' | 'POST', url: string, body: string, done?: CgiDone): void {
    const cookie = mirvo.context?.cookie.getRawCookieString() ?? '';
    platform.miniGame?.request({ method, url: secured(url), body, cookie }).then(
      (data) => done?.(0, data),
      () => done?.(-1),
    );
  }

  private request(message: Message, option: QvCgiOption, done?: CgiDone, headers = headersOf(option)): void {
    const { method, url, body } = message;
    const isElsewhere = !QvCheckURLIsSameOrigin(QvGetURLOrigin(), url);
    const request: HttpRequest = {
      method,
      url: secured(url),
      body,
      headers: { ...headers, ...originHeaders(message) },
      credentials: option.isWithCredentials ?? isElsewhere,
      binary: option.isRawRsp,
      timeout: done && (option.timeoutMs ?? this.defaultTimeout),
    };
    const start = platform.now();
    const { speedId = 0, report = spc } = option;
    if (speedId) report.speedCheckStart(speedId);
    QvCgiManager.beforeSendHook?.();
    const answered = (reply: HttpReply) => {
      if (speedId && !reply.failure) report.speedCheckEnd(speedId);
      mirvo.logger.debug(
        `cgi ${withoutQuery(url)} took ${platform.now() - start} ms, status ${reply.status}`,
      );
      const [result, value] = readReply(reply, option);
      if (result !== 0)
        mirvo.logger.error(`cgi ${withoutQuery(url)} failed: ${result}, status ${reply.status}`);
      // Some answers come before the request has returned: a caller's fault is none of sending.
      attempt(() => done?.(result, value));
    };
    try {
      platform.request(request, answered);
    } catch (error) {
      mirvo.logger.error(`cgi ${withoutQuery(url)} was not sent: ${error}`);
      done?.(QvRetException.ReqCgiXhrError);
    }
  }
}

export const cgiManager = new QvCgiManager();

/** The answer when it is good; else `reject` gets the reason. */
export function checkCgiResult(
  result: number,
  answer: CgiObject | undefined,
  url: string,
  CgiID: number,
  reject: (result: number) => void,
  resultKey = 'CgiRet',
): CgiObject | undefined {
  const keyMissing = 144;
  const reason = result || Number(answer?.[resultKey] ?? keyMissing);
  if (reason === 0) return answer;
  mirvo.logger.error(`cgi ${withoutQuery(url)} ${CgiID} answered ${reason}`);
  reject(reason);
}

function readReply(reply: HttpReply, option: QvCgiOption): [result: number, value?: unknown] {
  const { status, failure, text, bytes } = reply;
  if (failure === 'timeout') return [QvRetException.WaitCgiRspTimeout];
  if (status < 200 || status > 207) return [QvRetException.ReqCgiReturnError, { httpStatus: status }];
  if (option.isRawRsp) return [0, bytes];
  if (option.keepRawText) return [0, text];
  const object = jsonOfReply(text);
  return object ? [0, object] : [QvRetException.RspCgiParseJsonError];
}

function splitQuery(url: string): [path: string, query: string] {
  const [path = '', query = ''] = url.split('?');
  return [path, query];
}

function secured(url: string): string {
  return bootArgs.httpsMode ? https.map.mapURL(url) : url;
}

function headersOf({ fileBody, fileName }: QvCgiOption): Record<string, string> {
  if (!fileBody) return { 'Content-Type': 'text/plain' };
  return {
    'Content-Type': 'application/octet-stream',
    'Content-Disposition': `form-data; name="filename"; filename="${fileName}"`,
  };
}

/** A page leaves these two to its browser. */
function originHeaders({ referer, cookie }: Message): Record<string, string> {
  const { context } = mirvo;
  const isInZuliGame = context?.isInZuliGameHost() ?? false;
  if (QvCurrentContextIsWeb() && !isInZuliGame) return {};
  const named = referer ?? (isInZuliGame ? settings.referers.game : undefined);
  const cookies = cookie ?? context?.cookie.getRawCookieString();
  return { ...(named && { Referer: named }), ...(cookies && { Cookie: cookies }) };
}
