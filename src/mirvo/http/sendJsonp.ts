import { QvRetException } from '../const/result';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { loadJSFile } from '../util/page';
import { withoutQuery } from './cgiReply';
import type { CgiDone } from './QvCgiManager';

const timeout = 3000;
/** The name under which the services' scripts hand their answer over. */
const handOver = 'callback';

/**
 * Runs a service's script, which calls a global function with the answer. One at a time: a second takes the name over.
 * Nothing uses it: the page's policy runs no foreign scripts, and services answer `platform.request`.
 */
export function sendJsonp(url: string, done: CgiDone): void {
  let ended = false;
  const end = (result: number, data?: object) => {
    if (ended) return;
    ended = true;
    platform.clearTimeout(timer);
    if (result !== 0) mirvo.logger.error(`script request ${withoutQuery(url)} failed: ${result}`);
    done(result, data);
  };
  const timer = platform.setTimeout(() => end(QvRetException.JsonpTimeout), timeout);
  Reflect.set(globalThis, handOver, (data: object) => end(0, data));
  loadJSFile(url, (result) => {
    if (result !== 0) end(QvRetException.JsonpError);
  });
}
