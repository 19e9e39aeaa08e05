import type { Log } from '../log';
import type { Store } from '../store/Store';
import { type Turn, Turns } from './Turns';

/** Ms after which those who are served wait for no others. */
const LONGEST = 5;

type Work = () => void;

/** What somebody is told when the round that runs is kept. */
interface Letter {
  cause: Turn<Work>;
  send: () => void;
  lost: (error: unknown) => void;
}

/**
 * Serves in one go what has come in the same moment, each owner in turn. The disk takes some ms for each change, or for
 * many together; and nobody hears of a change before it is kept.
 */
export class Rounds {
  private readonly turns = new Turns<Work>();
  private isComing = false;
  /** Whom the running round serves, and what goes out when it is kept. */
  private turn: Turn<Work> | undefined;
  private letters: Letter[] = [];

  constructor(
    private readonly store: Store,
    private readonly log: Log,
  ) {}

  /** Does it when it is its owner's turn, who is named as for `Turns`. */
  join(owner: readonly unknown[], work: Work): void {
    this.turns.add(owner, work);
    this.goOn();
  }

  /** The same for who waits for what comes of it. */
  ask<Result>(owner: readonly unknown[], work: () => Result): Promise<Result> {
    return new Promise((done, fail) => {
      this.join(owner, () => {
        try {
          const result = work();
          this.tell(() => done(result), fail);
        } catch (error) {
          fail(error);
        }
      });
    });
  }

  /** Does it at once, or after the round that runs; never when that is lost. */
  tell(send: () => void, lost: Letter['lost'] = () => {}): void {
    if (this.turn) this.letters.push({ cause: this.turn, send, lost });
    else send();
  }

  private goOn(): void {
    if (this.isComing || !this.turns.isWaiting) return;
    this.isComing = true;
    setImmediate(() => this.run());
  }

  private run(): void {
    const begun = performance.now();
    let error: unknown;
    try {
      this.store.transaction(() => {
        do {
          this.turn = this.turns.take();
          if (this.turn) measure(this.turn, this.turn.work);
        } while (this.turn && performance.now() - begun < LONGEST);
      });
    } catch (thrown) {
      error = thrown;
      this.log('error', `the store takes nothing: ${(error as Error).stack}`);
    }
    const letters = this.letters;
    this.letters = [];
    this.turn = undefined;
    this.isComing = false;
    this.goOn();
    // Of a round that is lost nothing has happened, so nobody hears that it has.
    for (const { cause, send, lost } of letters) measure(cause, error ? () => lost(error) : send);
  }
}

/** Sending takes as long as all else, and counts as much. */
function measure(turn: Turn<Work>, work: Work): void {
  const begun = performance.now();
  try {
    work();
  } finally {
    turn.charge(performance.now() - begun);
  }
}
