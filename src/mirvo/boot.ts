import * as QvConst from './const';
import { QvResult } from './const/result';
import * as QvEvent from './event';
import * as head from './head';
import { publishedFlags } from './head/flags';
import { QvLogger } from './log/QvLogger';
import { startLocalLog } from './log/startLocalLog';
import { grelm } from './report/GRELM_REPORT';
import { getFileSystem } from './storage/fileSystem';

const { flags, mirvo } = head;

/** Shows a value to code outside the framework. */
function publish(name: string, description: PropertyDescriptor): void {
  Object.defineProperty(globalThis, name, { configurable: true, enumerable: true, ...description });
}

/**
 * Starts the framework. Its modules do nothing when they load, so that they may refer to each other
 * in any order; what has to run once runs from here, the lowest layer first.
 */
export function bootMirvo(): void {
  head.startEnvironment();
  head.readStartUpParams();
  for (const flag of publishedFlags) publish(flag, { get: () => flags[flag] });
  Object.assign(mirvo, head, { QvConst, QvEvent, QvResult });
  publish('mirvo', { value: mirvo });
  publish('mirvo-bundle', { value: true });
  QvLogger.isOptionalOutputOff = () =>
    !!(mirvo.context?.isUseFacebookSDK() || mirvo.context?.isLoginByOvra());
  void startLocalLog(getFileSystem());
  // The host page may have brought a reporter of its own.
  if (!('grelm' in globalThis)) {
    publish('grelm', { value: grelm });
    grelm.install();
  }
}
