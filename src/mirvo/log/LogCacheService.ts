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
    const { size, startDate } = QvLogger.memoryBuff;
    if (size >= fullBuffer || hourOf(platform.now()) !== hourOf(startDate)) this.flushNow();
  }

  /** Writes the buffer, unless the service rests. */
  flushNow(): void {
    const { size, startDate } = QvLogger.memoryBuff;
    if (size === 0 || !this.timer.isTaskRunning()) return;
    const text = QvLogger.memoryBuff.take();
    this.queue.addTask(LOG_TASK_TYPE.WRITE_LOG, () => this.store.appendLog(startDate, text));
  }
}

function hourOf(time: number): number {
  return new Date(time).getHours();
}
