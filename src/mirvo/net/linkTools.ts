// For developers who look into a gateway; the game itself uses none of it.

import type { QvStruct, StructClass } from '@/records';
import { WS_READY_STATE } from '../const/links';
import { fuzzyAssignPlayerInfoToQvStruct } from '../core/fuzzyAssign';
import type { Done } from '../core/operations';
import type { QvPlayer } from '../core/QvPlayer';
import type { Logger } from '../head/mirvo';
import { mirvo } from '../head/mirvo';
import { platform, type Socket } from '../platform';
import { createWebSocket } from './createWebSocket';
import { QvFerrinConnection } from './QvFerrinConnection';

const defaultProbeTime = 3000;
const connectTime = 2000;
const replyTime = 10000;
/** A message without a reply counts as received after this time, in ms. */
const sentTime = 100;

/**
 * Whether a gateway can be reached: gives 0 and the open socket, or -1. Without a callback it is only logged.
 * For tools; no part of the game.
 */
export function probeConnect(
  url: string,
  timeout: number,
  callback?: (result: number, socket?: Socket) => void,
): void {
  const socket = createWebSocket(url);
  const end = (result: 0 | -1) => {
    platform.clearTimeout(timer);
    if (socket) socket.onopen = null;
    mirvo.logger.info(`probe ${url}: ${result}`);
    if (socket && (result !== 0 || !callback) && socket.readyState < WS_READY_STATE.CLOSING) socket.close();
    callback?.(result, result === 0 ? socket : undefined);
  };
  const timer = platform.setTimeout(() => end(-1), timeout);
  if (socket) socket.onopen = () => end(0);
}

export function probeConnectAll(urls: readonly string[], timeout = defaultProbeTime): void {
  for (const url of urls) probeConnect(url, timeout);
}

/** One request to try out, and what its reply should be like. */
export interface LinkTestCase {
  msgid: number;
  serverType: number;
  request: StructClass;
  response?: StructClass;
  /** Completes the request. */
  prepare?(request: QvStruct, context: unknown): void;
  checkResponse?(response: QvStruct, context: unknown): void;
  checkError?(result: number, context: unknown): void;
}

/** Opens a link of its own for one request, and closes it. */
export function runConnectionTest(
  url: string,
  options: { 'fuzzy-assign'?: boolean },
  context: unknown,
  logger: Logger,
  testCase: LinkTestCase,
  player: QvPlayer,
  done: Done,
): void {
  const link = new QvFerrinConnection(player);
  link.isDirectSend = true;
  link.connectTimeout = connectTime;
  link.requestTimeoutMs = replyTime;
  const end = (result: number, response?: QvStruct) => {
    logger.info(`test of message ${testCase.msgid} at ${url}: ${result}`);
    if (result !== 0) testCase.checkError?.(result, context);
    else if (response) testCase.checkResponse?.(response, context);
    link.close();
    done(result, response);
  };
  const send = () => {
    const request = new testCase.request();
    if (options['fuzzy-assign']) fuzzyAssignPlayerInfoToQvStruct(request, player);
    testCase.prepare?.(request, context);
    link.sendRequest(testCase.msgid, testCase.serverType, request, testCase.response, end);
    if (!testCase.response) platform.setTimeout(() => end(0), sentTime);
  };
  const mostTries = 1;
  link.connectWithRetry(
    (result) => (result === 0 ? send() : end(result)),
    mostTries,
    () => url,
  );
}
