import { attempt } from '@/base/attempt';

export type Loaded<T> = (error: Error | null, asset: T | null) => void;

interface Waiting {
  promise: Promise<unknown>;
  /** Absent until the promise has been settled. */
  answer?: () => void;
}

/** Answers in the order in which it was asked, whatever is ready first. */
export class AnswerQueue {
  private readonly waiting: Waiting[] = [];

  /** How many answers are still to come. */
  get length(): number {
    return this.waiting.length;
  }

  add<T>(promise: Promise<T>, done: Loaded<T>): void {
    const waiting: Waiting = { promise };
    const settle = (error: Error | null, asset: T | null) => {
      waiting.answer = () => done(error, asset);
      this.deliver();
    };
    this.waiting.push(waiting);
    promise.then(
      (asset) => settle(null, asset),
      (error) => settle(error instanceof Error ? error : new Error(String(error)), null),
    );
  }

  /** Resolves when every answer has been given. */
  async settled(): Promise<void> {
    while (this.length > 0) await Promise.allSettled(this.waiting.map(({ promise }) => promise));
  }

  private deliver(): void {
    for (let answer = this.waiting[0]?.answer; answer; answer = this.waiting[0]?.answer) {
      this.waiting.shift();
      attempt(answer);
    }
  }
}
