import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { QvIntervalTask } from '../util/QvTimer';

/** Why the framework rests. It goes on when nobody has a reason left; a forgotten reason ends by itself. */
export class PauseReasons {
  /** When each was last given, in ms since 1970. */
  private readonly times = new Map<string, number>();
  private readonly resumeTasks = new Map<string, QvIntervalTask>();
  private autoResumeInterval = 9999999;

  /** `resume` is what a reason does that has been forgotten. */
  constructor(private readonly resume: (reason: string) => void) {}

  add(reason: string): void {
    const task =
      this.resumeTasks.get(reason) ??
      new QvIntervalTask(reason, this.autoResumeInterval, () => {
        mirvo.logger.info(`auto resume for: ${reason}`);
        this.resume(reason);
      });
    task.resume(this.autoResumeInterval);
    this.resumeTasks.set(reason, task);
    this.times.set(reason, platform.now());
  }

  /** Whether that was the last one. */
  remove(reason: string): boolean {
    this.resumeTasks.get(reason)?.stop();
    this.resumeTasks.delete(reason);
    if (!this.times.delete(reason)) {
      mirvo.logger.warn(`not found resume reason ${reason}`);
      return false;
    }
    mirvo.logger.info(`remain pause reason count: ${this.times.size}`);
    return this.times.size === 0;
  }

  clear(): void {
    this.times.clear();
    this.holdTasks();
    this.resumeTasks.clear();
  }

  /** Time in the background doesn't count. */
  holdTasks(): void {
    for (const task of this.resumeTasks.values()) if (task.isTaskRunning()) task.stop();
  }

  restartTasks(): void {
    for (const task of this.resumeTasks.values()) task.resume();
  }

  /** In ms; for the reasons given from now on. */
  setAutoResumeInterval(interval: number): void {
    mirvo.logger.info(`auto resume after ${interval} ms`);
    this.autoResumeInterval = interval;
  }
}
