import { publishedFlags } from '@/base/flags';
import { versionToInt } from '@/base/versions';
import * as QvConst from './const';
import { QvResult } from './const/result';
import * as QvEvent from './event';
import * as head from './head';
import { QvLogger } from './log/QvLogger';
import { startLocalLog } from './log/startLocalLog';
import { grelm } from './report/GRELM_REPORT';
import { ATTR_ID } from './report/QvPlatAPI';
import { SPEED_ID } from './report/QvSpeedReport';
import { settings } from './settings';
import { getFileSystem } from './storage/fileSystem';
import { CONFIG_PARSE_TYPE } from './storage/QvParser';
import { clone } from './util/clone';
import * as inspect from './util/inspect';
import { sf } from './util/sf';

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
  // The page that holds the game may bring settings of its own.
  Object.assign(settings, Reflect.get(globalThis, 'mirvo-boot-settings'));
  head.startEnvironment();
  head.readStartUpParams();
  for (const flag of publishedFlags) publish(flag, { get: () => flags[flag] });
  Object.assign(mirvo, head, inspect, { clone, sf, versionToInt });
  Object.assign(mirvo, {
    QvConst: { ...QvConst, ATTR_ID, SPEED_ID, CONFIG_PARSE_TYPE },
    QvEvent,
    QvResult,
    fireEvent: QvEvent.fireEvent,
    onEvent: QvEvent.onEvent,
    offEvent: QvEvent.offEvent,
  });
  publish('mirvo', { value: mirvo });
  // Definitions of records that come from elsewhere expect these two without the namespace.
  publish('inherits', { value: head.inherits });
  publish('tss', { value: head.tss });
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
