import { platform } from '../platform';
import { QvIntervalTask } from '../util/QvTimer';
import type { QvLogFileStore } from './QvLogFileStore';
import { QvLogger } from './QvLogger';
import { LOG_TASK_TYPE, type QvLogTaskQueue } from './QvLogTaskQueue';

/** Characters in the memory buffer that force a write. */
const fullBuffer = 204800;
/** Ms between two writes. */
const backupInterval = 20000;

/** Moves the loggers' memory buffer to the log files, in batches. */
export class LogCacheService {
  private readonly timer = new QvIntervalTask('LogCacheService', backupInterval, () => this.flushNow());

  constructor(
    private readonly store: QvLogFileStore,
    private readonly queue: QvLogTaskQueue,
  ) {}

  startService(): void {
    this.timer.resume();
  }

  stopService(): void {
    this.timer.stop();
  }

  /** Writes the buffer when it is full, or when its lines belong to another hour. */
  flushIfNeeded(): void {
    const isFull = QvLogger.memoryBuff.length >= fullBuffer;
    if (isFull || hourOf(platform.now()) !== hourOf(QvLogger.memoryLogStartDate)) this.flushNow();
  }

  /** Writes the buffer, unless the service rests. */
  flushNow(): void {
    const { memoryBuff: text, memoryLogStartDate: start } = QvLogger;
    if (text === '' || !this.timer.isTaskRunning()) return;
    QvLogger.memoryBuff = '';
    this.queue.addTask(LOG_TASK_TYPE.WRITE_LOG, () => this.store.appendLog(start, text));
  }
}

function hourOf(time: number): number {
  return new Date(time).getHours();
}
