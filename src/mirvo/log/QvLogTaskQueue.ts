import { QvLogger } from './QvLogger';

/** The kinds of work on the log files. */
export const LOG_TASK_TYPE = {
  WRITE_LOG: 0,
  UPLOAD_RECENT_LOG: 1,
  REFRESH_LOG_SIZE: 3,
  CLEAR_OLD_LOG: 4,
  UPLOAD_LOG_CONTENT: 5,
} as const;
export type LogTaskType = (typeof LOG_TASK_TYPE)[keyof typeof LOG_TASK_TYPE];

const workNames: Record<LogTaskType, string> = {
  [LOG_TASK_TYPE.WRITE_LOG]: 'write',
  [LOG_TASK_TYPE.UPLOAD_RECENT_LOG]: 'upload recent log',
  [LOG_TASK_TYPE.REFRESH_LOG_SIZE]: 'refresh',
  [LOG_TASK_TYPE.CLEAR_OLD_LOG]: 'clear old',
  [LOG_TASK_TYPE.UPLOAD_LOG_CONTENT]: 'upload content',
};

/** Carries out one task at a time, in the order in which they were added. */
export class QvLogTaskQueue {
  private readonly tasks: { type: LogTaskType; work: () => Promise<void> }[] = [];
  private busy = false;

  addTask(type: LogTaskType, work: () => Promise<void>): void {
    this.tasks.push({ type, work });
    this.note('add', type);
    if (!this.busy) void this.runTasks();
  }

  private async runTasks(): Promise<void> {
    this.busy = true;
    for (let task = this.tasks.shift(); task; task = this.tasks.shift()) {
      this.note('process', task.type);
      try {
        await task.work();
      } catch (error) {
        QvLogger.localLog(`Process ${workNames[task.type]} task exception. msg: ${error}`);
      }
    }
    this.busy = false;
  }

  private note(step: string, type: LogTaskType): void {
    // A line about each write would itself have to be written, for ever.
    if (type === LOG_TASK_TYPE.WRITE_LOG) return;
    QvLogger.localLog(`${step} task[type: ${type}], cur num:${this.tasks.length}, state:${this.busy}.`);
  }
}
