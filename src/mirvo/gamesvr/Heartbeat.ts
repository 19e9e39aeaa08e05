import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { QvDelayTask } from '../util/QvTimer';

/** How long after the server's last sign of life a hello follows, in ms. */
export const helloInterval = 10000;
const firstWaitFactor = 0.75;
const waitFactor = 10;
const shortestWait = 500;
const longestWait = 10000;

/** Asks a silent server whether it is still there. It may take ten times as long as it took the last time. */
export class Heartbeat {
  private interval = helloInterval;
  private timeout = helloInterval * firstWaitFactor;
  private lastHello = 0;
  private readonly sendTask = new QvDelayTask('GameSvrHello');
  private readonly waitTask = new QvDelayTask('GameSvrHelloWait');

  constructor(
    /** Gives 0 when the hello has left. */
    private readonly sendHello: () => number,
    private readonly onSilence: () => void,
  ) {}

  /** Starts the count anew: the server is there. */
  resume(interval = this.interval): void {
    this.interval = interval;
    this.waitTask.stop();
    this.sendTask.resume(interval, () => this.ask());
  }

  stop(): void {
    this.sendTask.stop();
    this.waitTask.stop();
  }

  /** On a new connection the server's answer may take long. */
  reset(): void {
    this.interval = helloInterval;
    this.timeout = helloInterval * firstWaitFactor;
  }

  /** The answer to a hello is here; gives the ms that it took. */
  answered(): number {
    const delay = platform.now() - this.lastHello;
    this.timeout = Math.min(Math.max(delay * waitFactor, shortestWait), longestWait);
    return delay;
  }

  private ask(): void {
    this.lastHello = platform.now();
    if (this.sendHello() !== 0) {
      mirvo.logger.warn('no hello to the game server: the link is closed');
      return;
    }
    this.waitTask.resume(this.timeout, () => {
      mirvo.logger.warn(`the game server is silent for ${this.timeout} ms`);
      this.onSilence();
    });
  }
}
