import { platform } from '../platform';
import type { QvFileSystem } from '../storage/QvFileSystem';
import { QvLocalStorageFileSystem } from '../storage/QvLocalStorageFileSystem';
import { LogCacheService } from './LogCacheService';
import { QvLogFileStore } from './QvLogFileStore';
import { QvLogger } from './QvLogger';
import { LOG_TASK_TYPE, QvLogTaskQueue } from './QvLogTaskQueue';
import { QvLogUploadService } from './QvLogUploadService';

/** Gives the loggers their files. What they wrote before waits in the memory buffer. */
export async function startLocalLog(fileSystem: QvFileSystem): Promise<void> {
  QvLogger.localLog('mirvo local log system init.');
  // Some private windows have no database for the page, but the local store.
  const store = (await open(fileSystem)) ?? (await open(new QvLocalStorageFileSystem()));
  if (!store) return;
  const queue = new QvLogTaskQueue();
  queue.addTask(LOG_TASK_TYPE.REFRESH_LOG_SIZE, () => store.refreshTotalSize());
  queue.addTask(LOG_TASK_TYPE.CLEAR_OLD_LOG, () => store.clearOldLogs());
  const cache = new LogCacheService(store, queue);
  platform.miniGame?.onHide(() => cache.flushNow());
  QvLogger.connectFiles(cache, new QvLogUploadService(store, queue, cache));
}

async function open(fileSystem: QvFileSystem): Promise<QvLogFileStore | undefined> {
  const store = new QvLogFileStore(fileSystem);
  try {
    await store.init();
    return store;
  } catch (error) {
    QvLogger.localLog(`no log files: ${error}`);
  }
}
