import type { Log } from '../log';
import type { Store } from '../store/Store';

/** Ms after which those who are served wait for no others. */
const LONGEST = 5;

/**
 * Serves in one go what has come in the same moment. The disk takes some ms for each change, or for many together; and
 * nobody hears of a change before it is kept.
 */
export class Rounds {
  private waiting: (() => void)[] = [];
  /** What goes out when the running round is kept. */
  private letters: (() => void)[] | undefined;

  constructor(
    private readonly store: Store,
    private readonly log: Log,
  ) {}

  /** Does it with the next round. */
  join(work: () => void): void {
    if (this.waiting.push(work) === 1) setImmediate(() => this.run());
  }

  /** Does it at once, or after the round that runs. */
  tell(letter: () => void): void {
    if (this.letters) this.letters.push(letter);
    else letter();
  }

  private run(): void {
    const letters: (() => void)[] = [];
    this.letters = letters;
    const begun = performance.now();
    let served = 0;
    try {
      this.store.transaction(() => {
        for (const work of this.waiting) {
          served++;
          work();
          if (performance.now() - begun > LONGEST) break;
        }
      });
    } catch (error) {
      // Nothing of it has happened, so nobody hears that it has.
      letters.length = 0;
      this.log('error', `the store takes nothing: ${(error as Error).stack}`);
    } finally {
      this.letters = undefined;
    }
    this.waiting = this.waiting.slice(served);
    if (this.waiting.length > 0) setImmediate(() => this.run());
    for (const letter of letters) letter();
  }
}
