import { assign } from '@/base/assign';
import { flags } from '@/base/flags';
import { maskSecrets } from '@/records/secrets';
import { platform } from '../platform';
import { sf } from '../util/sf';
import { LogBuffer } from './LogBuffer';
import type { LogCacheService } from './LogCacheService';
import { logText } from './logText';
import type { QvLogUploadService } from './QvLogUploadService';

export const LOGGING_LEVEL = { debug: 0, info: 1, warn: 2, error: 3, off: 4 } as const;
export type LoggingLevel = (typeof LOGGING_LEVEL)[keyof typeof LOGGING_LEVEL];

const levelNames = ['DEBUG', 'INFO', 'WARN', 'ERROR'] as const;
const consoleOutputs = ['debug', 'info', 'warn', 'error'] as const;
type LineLevel = 0 | 1 | 2 | 3;

/** Writes levelled lines, `domain|date|time|LEVEL|message`, to the memory buffer and the log files. */
export class QvLogger {
  /** Forced output: every line passes the level test. */
  static bForceOutputLog = false;
  /** When not `off`, it replaces the level of every logger. */
  static svrLogLevel: LoggingLevel = LOGGING_LEVEL.off;
  /** Lines are also shown on the console; runs without a page stay quiet. */
  static enableConsole = platform.isPage();
  /** Lines go to the log files. */
  static enableLog2Local = false;
  /** Light mode: lines gather in the buffer, no file is touched. */
  static bInLightMode = false;

  /** The lines of all loggers that are not in a file yet. */
  static readonly memoryBuff = new LogBuffer();
  /** Characters that the buffer keeps while log files are off, before it is cut to half. */
  static memoryBuffMaxSizeForMem = 512000;
  /** Characters of an upload, and of the buffer while no file takes its lines. */
  static uploadMaxSize = 3145728;

  static openid = '';
  static uin = 10000;
  static appid = 398;
  static gameid = 398;
  static accounttype = 4;
  static clienttype = 32;

  static localLogTag = 'MIRVOLOG|';

  /** Whether the host wants none of the optional lines (`optionDebug`, `optionInfo`). */
  static isOptionalOutputOff: () => boolean = () => false;

  // Both log themselves: they are connected when the framework boots.
  static #files: LogCacheService | undefined;
  static #uploads: QvLogUploadService | undefined;

  logLevel: LoggingLevel = LOGGING_LEVEL.debug;
  domain = 'MIRVO';
  enableFormatString = false;
  /** On a page, each level goes to the console's output of that level. */
  enableDiffConsole = true;

  constructor(level: LoggingLevel = LOGGING_LEVEL.debug) {
    this.logLevel = level;
  }

  debug(...values: unknown[]): void {
    if (this.#passes(LOGGING_LEVEL.debug)) this.#write(LOGGING_LEVEL.debug, values);
  }

  info(...values: unknown[]): void {
    if (this.#passes(LOGGING_LEVEL.info)) this.#write(LOGGING_LEVEL.info, values);
  }

  warn(...values: unknown[]): void {
    if (this.#passes(LOGGING_LEVEL.warn)) this.#write(LOGGING_LEVEL.warn, values);
  }

  error(...values: unknown[]): void {
    if (this.#passes(LOGGING_LEVEL.error)) this.#write(LOGGING_LEVEL.error, values);
  }

  /** `debug`, except on hosts that want no optional lines. */
  optionDebug(...values: unknown[]): void {
    if (!QvLogger.isOptionalOutputOff()) this.debug(...values);
  }

  /** `info`, except on hosts that want no optional lines. */
  optionInfo(...values: unknown[]): void {
    if (!QvLogger.isOptionalOutputOff()) this.info(...values);
  }

  /** Writes all values in one debug line, unformatted. */
  print(...values: unknown[]): void {
    if (!flags._QV_DEBUG_ || !this.#passes(LOGGING_LEVEL.debug)) return;
    this.#write(LOGGING_LEVEL.debug, [values.map((value) => `${logText(value)} `).join('')]);
  }

  /** Takes `debug` to `error`; a logger cannot be silenced. */
  setLogLevel(level: LoggingLevel): void {
    if (level in levelNames) this.logLevel = level;
  }

  setLogDomain(domain: string): void {
    this.domain = domain;
  }

  setEnableFormatString(on: boolean): void {
    this.enableFormatString = on;
  }

  setEnableDiffConsole(on: boolean): void {
    this.enableDiffConsole = on;
  }

  /** Lets every line of every logger through. */
  setEnableForceOutput(on: boolean): void {
    QvLogger.localLog(`set force output: ${on}`);
    QvLogger.bForceOutputLog = on;
  }

  /** Switches the log files of all loggers on or off. */
  setLocalLogSwitch(on: boolean): void {
    QvLogger.localLog(`setLocalLogSwitch: ${on}`);
    QvLogger.enableLog2Local = on;
    if (on) QvLogger.#files?.startService();
    else QvLogger.#files?.stopService();
  }

  /** Holds file writing back, as during a match. */
  setLightMode(on: boolean): void {
    if (on === QvLogger.bInLightMode || !QvLogger.enableLog2Local) return;
    QvLogger.localLog(`setLightMode: ${on}`);
    QvLogger.bInLightMode = on;
    if (!on) QvLogger.#files?.startService();
    QvLogger.#files?.flushNow();
    if (on) QvLogger.#files?.stopService();
  }

  /** Uploads the log of the last hours; without log files, what the memory buffer holds. */
  uploadLocalLog(hours = 1, maxSize = QvLogger.uploadMaxSize): void {
    if (QvLogger.enableLog2Local) QvLogger.#uploads?.uploadRecentLog(hours, maxSize);
    else QvLogger.#uploads?.uploadLogContent(`${QvLogger.memoryBuff}`);
  }

  /** Scripts of the page may ask: the log is sent to support, never handed out. */
  getRecentLog(): string {
    return 'Disable interface.';
  }

  /** Whose log an upload is. */
  setPlayerInfo(
    openid: string,
    uin: number,
    appid: number,
    gameid: number,
    accounttype: number,
    clienttype: number,
  ): void {
    assign(QvLogger, { openid, uin, appid, gameid, accounttype, clienttype });
  }

  static setSvrLogLevel(level: LoggingLevel): void {
    QvLogger.svrLogLevel = level;
  }

  /** Gives all loggers their files, and the way to send them. Lines written before wait in the buffer. */
  static connectFiles(files: LogCacheService, uploads: QvLogUploadService): void {
    QvLogger.#files = files;
    QvLogger.#uploads = uploads;
    if (QvLogger.enableLog2Local && !QvLogger.bInLightMode) files.startService();
  }

  /** A line of the log system itself: no level, no domain. */
  static localLog(text: string): void {
    const line = `${QvLogger.localLogTag}${QvLogger.getNowTime()}|${maskSecrets(text)}`;
    if (QvLogger.enableConsole) platform.console.log(line);
    QvLogger.#keep(line);
  }

  /** Local date and time, as in "2024-03-15|09:05:03:007". */
  static getNowTime(): string {
    const now = new Date(platform.now());
    const date = `${digits(now.getFullYear(), 4)}-${digits(now.getMonth() + 1)}-${digits(now.getDate())}`;
    const time = `${digits(now.getHours())}:${digits(now.getMinutes())}:${digits(now.getSeconds())}`;
    return `${date}|${time}:${digits(now.getMilliseconds(), 3)}`;
  }

  #passes(level: LineLevel): boolean {
    const least = QvLogger.svrLogLevel === LOGGING_LEVEL.off ? this.logLevel : QvLogger.svrLogLevel;
    return level >= least || QvLogger.bForceOutputLog;
  }

  #write(level: LineLevel, values: unknown[]): void {
    const message = maskSecrets(this.#message(values));
    const line = `${this.domain}|${QvLogger.getNowTime()}|${levelNames[level]}|${message}`;
    if (QvLogger.enableConsole) {
      const byLevel = this.enableDiffConsole && platform.isPage() && !platform.hasNativeBridge();
      platform.console[byLevel ? consoleOutputs[level] : 'log'](line);
    }
    QvLogger.#keep(line);
  }

  #message(values: unknown[]): string {
    const [first, ...others] = values;
    if (!this.enableFormatString || others.length === 0) return logText(first);
    const plain = others.map((value) => (typeof value === 'number' ? value : logText(value)));
    return sf(logText(first), ...plain);
  }

  static #keep(line: string): void {
    const { memoryBuff, memoryBuffMaxSizeForMem: mostInMemory, uploadMaxSize } = QvLogger;
    memoryBuff.add(line);
    if (QvLogger.enableLog2Local) {
      QvLogger.#files?.flushIfNeeded();
      // Light mode may last for hours.
      memoryBuff.trim(uploadMaxSize + mostInMemory, uploadMaxSize);
    } else {
      memoryBuff.trim(mostInMemory, mostInMemory / 2);
    }
  }
}

function digits(value: number, count = 2): string {
  return String(value).padStart(count, '0');
}
