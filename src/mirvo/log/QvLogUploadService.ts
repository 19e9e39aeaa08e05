/*
 * Puts log text into a temporary package, sends it with the player's identity and deletes the
 * package again. Both kinds of upload run as tasks of the shared queue, so neither overlaps a
 * write to the log files. An error ends only its own task: the queue logs it and goes on.
 */
import { platform } from '../platform';
import { settings } from '../settings';
import type { LogCacheService } from './LogCacheService';
import type { QvLogFileStore } from './QvLogFileStore';
import { QvLogger } from './QvLogger';
import { LOG_TASK_TYPE, type QvLogTaskQueue } from './QvLogTaskQueue';
import { uploadFile } from './uploadFile';

const packageName = 'mirvo_log.zip';

/** Sends the player's log to the log-collection service. A failed upload is lost. */
export class QvLogUploadService {
  constructor(
    private readonly store: QvLogFileStore,
    private readonly queue: QvLogTaskQueue,
    private readonly cache: LogCacheService,
  ) {}

  /** Uploads the log files of the last hours, at most so many characters. */
  uploadRecentLog(hours: number, maxSize: number): void {
    // Queues the buffer's write ahead of the upload, so the files hold those lines when they are
    // read. While the cache's timer is stopped, nothing is flushed.
    this.cache.flushNow();
    // Fixed at the call, however long the queue takes: 1 hour asked for at 09:30 gives 08:30, and
    // the store starts with the 08 files.
    const start = platform.now() - hours * 3600000;
    this.queue.addTask(LOG_TASK_TYPE.UPLOAD_RECENT_LOG, async () => {
      await this.packageAndUpload(await this.store.collectRecentLog(start, maxSize));
    });
  }

  uploadLogContent(text: string): void {
    this.queue.addTask(LOG_TASK_TYPE.UPLOAD_LOG_CONTENT, () => this.packageAndUpload(text));
  }

  private async packageAndUpload(text: string): Promise<void> {
    const path = await this.store.packageLog(text);
    try {
      QvLogger.localLog(`upload file: ${path}`);
      QvLogger.localLog(`upload len: ${text.length}`);
      QvLogger.localLog(`cgi upload ret ${await this.send(path, text)} unlink: ${path}`);
    } finally {
      await this.store.removePackage(path);
    }
  }

  private async send(path: string, text: string): Promise<string> {
    const { openid, uin, appid, gameid, accounttype, clienttype } = QvLogger;
    const numbers = Object.entries({ uin, appid, gameid, accounttype, clienttype });
    const identity = new URLSearchParams([
      ['openid', openid],
      ...numbers.map(([name, id]) => [name, `${id}`]),
    ]);
    const url = settings.logUploadUrl;
    if (platform.miniGame) {
      // Values are percent-encoded, so each "&" here separates two pairs.
      const cookie = `${identity}`.replaceAll('&', ';');
      return platform.miniGame.uploadFile({ url, filePath: path, name: packageName, cookie });
    }
    const reply = await uploadFile(`${url}?${identity}`, text, packageName);
    return `${reply.failure ?? reply.status} obj ${reply.text}`;
  }
}
