import { mirvo } from '../head/mirvo';
import { platform, type TimerId } from '../platform';

/** A named repeating task. It is created stopped; `resume` starts it. */
export class QvIntervalTask<Argument = void> {
  /** Called before the task starts, unless the caller skips the hooks. */
  onTaskBeforeStartRunning?: () => void;
  /** Called before the task stops: its owner drops there what the task worked on. */
  onTaskBeforeStopRunning?: () => void;
  private timerObject: TimerId | undefined;

  constructor(
    readonly taskname = 'intervalTask',
    /** -1 while there is no period. */
    private intervalInMs = -1,
    private readonly taskFunction: (argument: Argument) => void = () => {},
  ) {
    this.intervalInMs ||= -1;
  }

  toString(): string {
    return `${this.taskname}(Interval ${this.intervalInMs} ms)`;
  }

  isTaskRunning(): boolean {
    return this.timerObject !== undefined;
  }

  stop(skipHook = false): void {
    if (!this.isTaskRunning()) {
      mirvo.logger.debug(`not found interval task running for ${this}`);
      return;
    }
    if (skipHook) mirvo.logger.debug('ignore stop callback');
    else this.onTaskBeforeStopRunning?.();
    platform.clearInterval(this.timerObject);
    this.timerObject = undefined;
    mirvo.logger.info(`stop timer task for ${this}`);
  }

  /** Starts the task, or restarts a running one when it gets a new period. The argument goes to every run. */
  resume(newInterval = 0, skipHook = false, argument?: Argument): void {
    if (newInterval > 0) {
      if (this.isTaskRunning()) this.stop();
      this.intervalInMs = newInterval;
    } else if (this.isTaskRunning()) {
      mirvo.logger.debug(`interval task is running for ${this}`);
      return;
    }
    if (this.intervalInMs <= 0) {
      mirvo.logger.warn(`no period for ${this}`);
      return;
    }
    if (skipHook) mirvo.logger.debug('ignore start callback');
    else this.onTaskBeforeStartRunning?.();
    const run = () => this.taskFunction(argument as Argument);
    this.timerObject = platform.setInterval(run, this.intervalInMs);
    mirvo.logger.info(`resume timer task for ${this}`);
  }
}

/** A named task that runs once after its delay, and again after each `resume`. */
export class QvDelayTask {
  private delayObject: TimerId | undefined;

  constructor(
    readonly taskname = 'delayTask',
    /** In ms; a negative one schedules nothing. */
    private delayInMs = -1,
    private taskFunction: () => void = () => {},
  ) {
    this.delayInMs ||= -1;
    this.mirvoschedule();
  }

  toString(): string {
    return this.taskname + (this.delayInMs < 0 ? '(null)' : `(delay ${this.delayInMs}ms)`);
  }

  isPendingDelayTask(): boolean {
    return this.delayObject !== undefined;
  }

  private mirvoschedule(): void {
    if (this.delayInMs < 0) return;
    this.delayObject = platform.setTimeout(() => {
      this.delayObject = undefined;
      this.taskFunction();
    }, this.delayInMs);
  }

  /** Whether a pending run was cancelled. */
  stop(): boolean {
    if (!this.isPendingDelayTask()) {
      mirvo.logger.debug(`${this} has no pending delay task not need to stop`);
      return false;
    }
    platform.clearTimeout(this.delayObject);
    this.delayObject = undefined;
    return true;
  }

  /** Schedules one run, in place of a pending one. */
  resume(delayInMs = 0, taskFunction = this.taskFunction): void {
    this.stop();
    this.taskFunction = taskFunction;
    this.delayInMs = delayInMs || this.delayInMs;
    mirvo.logger.debug(`resume delay task for ${this}`);
    this.mirvoschedule();
  }
}

/** Runs callbacks one after another, each its own delay after the one before. */
export class QvDelay {
  private readonly tasks: { delayInMs: number; work?: () => void }[] = [];

  /** Without work it is a pause before the next one. */
  add(delayInMs: number, work?: () => void): this {
    this.tasks.push({ delayInMs, work });
    if (this.tasks.length === 1) this.runTask();
    return this;
  }

  private runTask(): void {
    const [head] = this.tasks;
    if (!head) return;
    platform.setTimeout(() => {
      try {
        head.work?.();
      } finally {
        this.tasks.shift();
        this.runTask();
      }
    }, head.delayInMs);
  }
}

/** Runs `work` once. Nothing cancels it but its timer id. */
export function doDelayTask(delayInMs: number, work: () => void, name = 'unknowDelayTask'): TimerId {
  const id = platform.setTimeout(work, delayInMs);
  const shownId = typeof id === 'number' ? id : 1234;
  mirvo.logger.info(`do delaywork task name '${name}' for id '${shownId}' for '${delayInMs}'ms`);
  return id;
}

type Holder = Record<string, unknown>;

/** Looks at once and then every period; a limit of 0 waits for ever. */
function wait(
  missing: () => string[],
  periodInMs: number,
  limit: number,
  tries: number,
  done: (tries: number) => void,
  fail: (missing: string[]) => void,
): void {
  const keys = missing();
  if (keys.length === 0) done(tries);
  else if (limit > 0 && tries > limit) fail(keys);
  else {
    const again = () => wait(missing, periodInMs, limit, tries + 1, done, fail);
    platform.setTimeout(again, periodInMs);
  }
}

/** Waits until the holder has a value under the key; gives (0, value, tries), or -1 when it gives up. */
export function QvWaitObjectExist(
  holder: object,
  key: string,
  periodInMs: number,
  limit: number,
  callback: (result: 0 | -1, value?: unknown, tries?: number) => void,
  tries = 0,
): void {
  const value = () => (holder as Holder)[key];
  const done = (count: number) => callback(0, value(), count);
  const fail = () => {
    mirvo.logger.error(`fail to wait object ${key}, wait ${limit * periodInMs} ms`);
    callback(-1);
  };
  wait(() => (value() ? [] : [key]), periodInMs, limit, tries, done, fail);
}

/** Waits until every holder has a value under its key; gives (0, tries), or -1 when it gives up. */
export function QvWaitObjectsExist(
  wanted: readonly [holder: object, key: string][],
  periodInMs: number,
  limit: number,
  callback: (result: 0 | -1, tries?: number) => void,
  tries = 0,
): void {
  const missing = () => wanted.filter(([holder, key]) => !(holder as Holder)[key]).map(([, key]) => key);
  const done = (count: number) => callback(0, count);
  const fail = (keys: string[]) => {
    mirvo.logger.error(`fail to wait keys ${keys.join(',')}, wait ${limit * periodInMs} ms`);
    callback(-1);
  };
  wait(missing, periodInMs, limit, tries, done, fail);
}

/** Runs a job that calls its argument when done; gives (0, result), or -1000 when it takes too long. */
export function QvDoTimeoutJob<Result>(
  name: string,
  job: (done: (result: Result) => void) => void,
  timeoutInMs: number,
  callback: (ret: 0 | -1000, result?: Result) => void,
): void {
  let isTimeout = false;
  const deadline = platform.setTimeout(() => {
    isTimeout = true;
    mirvo.logger.error(`fail to do job ${name} timeout ${timeoutInMs}(ms)`);
    callback(-1000);
  }, timeoutInMs);
  job((result) => {
    if (isTimeout) return;
    platform.clearTimeout(deadline);
    callback(0, result);
  });
}
