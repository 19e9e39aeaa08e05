import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import type { QvFileSystem } from '../storage/QvFileSystem';
import { QvFormatDate } from '../util/dates';
import { QvLogger } from './QvLogger';

const hour = 3600000;
/** Age in ms at which a log file is deleted. */
const expiry = 7 * 24 * hour;
/** Share of the capacity that is left after trimming. */
const keptShare = 0.5;

/** The log files, one or more for each hour. Their names sort by time: "2024-03-15-09_1710493503.log". */
export class QvLogFileStore {
  /** Characters in all log files. */
  totalSize = 0;
  /** "_" and the second in which the run named its first log file, or went on in a new one. */
  private timeStamp = '';
  private readonly logFilesDir: string;
  private readonly logTmpDir: string;

  constructor(private readonly fileSystem: QvFileSystem) {
    this.logFilesDir = `${fileSystem.getWritablePath()}/MIRVOLogFiles`;
    this.logTmpDir = `${fileSystem.getWritablePath()}/MIRVOLogTmp`;
  }

  /** Makes the directories and deletes upload packages that an earlier run left. */
  async init(): Promise<void> {
    for (const directory of [this.logFilesDir, this.logTmpDir]) {
      await this.fileSystem.access(directory).catch(() => {
        QvLogger.localLog(`Create log dir: ${directory}`);
        return this.fileSystem.mkdir(directory);
      });
    }
    for (const name of await this.fileSystem.readdir(this.logTmpDir)) {
      await this.removePackage(`${this.logTmpDir}/${name}`);
    }
  }

  /** The file for lines written at this time, in ms since 1970. */
  makeLogFileName(time: number): string {
    this.timeStamp ||= `_${Math.round(platform.now() / 1000)}`;
    return `${QvFormatDate(new Date(time), 'yyyy-MM-dd-hh')}${this.timeStamp}.log`;
  }

  /** The local hour that a log file is named after, in ms since 1970. */
  parseFileNameDate(name: string): number {
    const [year = Number.NaN, month = 1, day, hours] = name
      .slice(0, '2024-03-15-09'.length)
      .split('-')
      .map(Number);
    return new Date(year, month - 1, day, hours).getTime();
  }

  /** Adds lines, the first of which was written at `time`, and keeps all files within the capacity. */
  async appendLog(time: number, text: string): Promise<void> {
    const path = this.getLogFilePath(this.makeLogFileName(time));
    try {
      this.timeStamp = await this.fileSystem.appendLogFile(path, text);
    } catch (error) {
      mirvo.logger.warn('Write path[%s] err. ret[%d], msg[%s].', path, -1, error);
      return;
    }
    this.totalSize += text.length;
    if (this.totalSize >= this.fileSystem.logCapacity) await this.trimLogs();
  }

  async refreshTotalSize(): Promise<void> {
    this.totalSize = await this.fileSystem.statSize(this.logFilesDir, true);
    QvLogger.localLog(`Current log size:${this.totalSize}.`);
  }

  async clearOldLogs(): Promise<void> {
    for (const name of await this.listLogFiles()) {
      if (platform.now() - this.parseFileNameDate(name) <= expiry) continue;
      await this.cutLog(name, Number.POSITIVE_INFINITY);
      QvLogger.localLog(`Current log size:${this.totalSize}.`);
    }
  }

  /** The log files' text from the hour of `start` on, at most its last `maxSize` characters. */
  async collectRecentLog(start: number, maxSize: number): Promise<string> {
    const firstHour = new Date(start).setMinutes(0, 0, 0);
    let text = '';
    for (const name of (await this.listLogFiles()).reverse()) {
      if (text.length >= maxSize || this.parseFileNameDate(name) < firstHour) break;
      mirvo.logger.debug('Get recent log %s, %d.', name, start);
      text = (await this.fileSystem.readFileAsync(this.getLogFilePath(name)).catch(() => '')) + text;
    }
    return text.slice(-maxSize);
  }

  /** Writes an upload package and gives its path. */
  async packageLog(text: string): Promise<string> {
    const path = `${this.logTmpDir}/brimo_log_${platform.now()}.zip`;
    await this.fileSystem.writeFileAsync(path, text);
    return path;
  }

  async removePackage(path: string): Promise<void> {
    const noteFault = (error: unknown) => QvLogger.localLog(`unlink ${path} err: ${error}`);
    await this.fileSystem.unlink(path).catch(noteFault);
  }

  /** Removes the oldest text. */
  private async trimLogs(): Promise<void> {
    const target = this.fileSystem.logCapacity * keptShare;
    for (const name of await this.listLogFiles()) {
      if (this.totalSize <= target) return;
      await this.cutLog(name, this.totalSize - target);
    }
  }

  /** Takes so many characters from the beginning of a log file, or deletes it when it holds no more. */
  private async cutLog(name: string, amount: number): Promise<void> {
    const path = this.getLogFilePath(name);
    try {
      const text = await this.fileSystem.readFileAsync(path);
      if (text.length > amount) await this.fileSystem.writeFileAsync(path, text.slice(amount));
      else await this.fileSystem.unlink(path);
      this.totalSize -= Math.min(amount, text.length);
    } catch (error) {
      QvLogger.localLog(`cut log file ${name} err: ${error}`);
    }
  }

  private async listLogFiles(): Promise<string[]> {
    return (await this.fileSystem.readdir(this.logFilesDir)).sort();
  }

  private getLogFilePath(name: string): string {
    return `${this.logFilesDir}/${name}`;
  }
}
