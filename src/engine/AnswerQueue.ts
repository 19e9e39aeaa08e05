import { attempt } from '@/base/attempt';
import { clock } from '@/base/clock';

export type Loaded<T> = (error: Error | null, asset: T | null) => void;

/** Ms after which an answer that has not come holds no other back any more. */
const PATIENCE = 2000;

interface Waiting {
  /** Resolves when nobody waits for this answer any more: it has come, or is late. */
  over: Promise<void>;
  /** Absent until it can be given. */
  answer?: () => void;
}

/** Answers in the order in which it was asked, whatever is ready first. What stays away is answered when it comes. */
export class AnswerQueue {
  private readonly line: Waiting[] = [];

  /** How many answers others have to wait for. */
  get length(): number {
    return this.line.length;
  }

  add<T>(promise: Promise<T>, done: Loaded<T>): void {
    let end = () => {};
    const waiting: Waiting = {
      over: new Promise((resolve) => {
        end = resolve;
      }),
    };
    this.line.push(waiting);
    const lateness = clock.setTimeout(() => {
      this.line.splice(this.line.indexOf(waiting), 1);
      this.deliver();
      end();
    }, PATIENCE);
    const settle = (error: Error | null, asset: T | null) => {
      clock.clearTimeout(lateness);
      waiting.answer = () => done(error, asset);
      if (this.line.includes(waiting)) this.deliver();
      else attempt(waiting.answer);
      end();
    };
    promise.then(
      (asset) => settle(null, asset),
      (error) => settle(error instanceof Error ? error : new Error(String(error)), null),
    );
  }

  /** Resolves when every answer has been given, but for those that are late. */
  async settled(): Promise<void> {
    while (this.length > 0) await Promise.all(this.line.map(({ over }) => over));
  }

  private deliver(): void {
    for (let answer = this.line[0]?.answer; answer; answer = this.line[0]?.answer) {
      this.line.shift();
      attempt(answer);
    }
  }
}
