import type { Log } from '../log';
import type { Counted } from '../store/countWrites';
import type { Store } from '../store/Store';
import type { Crowds } from './Crowds';
import { type Turn, Turns } from './Turns';

/** Ms after which those who are served wait for no others; a slow disk is worth more of them at a time. */
const LONGEST = { usual: 0.5, ever: 100 };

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
  private readonly turns: Turns<Work>;
  private isComing = false;
  /** Whom the running round serves, and what goes out when it is kept. */
  private turn: Turn<Work> | undefined;
  private letters: Letter[] = [];
  private longest = LONGEST.usual;
  /** Whether the store has kept the last change. */
  private keeps = true;

  constructor(
    private readonly store: Store & Partial<Counted>,
    private readonly log: Log,
    shareOf?: Crowds['shareOf'],
  ) {
    this.turns = new Turns(shareOf);
  }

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

  /** There are hundreds of rounds a second: the operator is told when it begins, and when it is over. */
  private noteStore(error: unknown): void {
    const { keeps } = this;
    this.keeps = !error;
    if (error && keeps) this.log('error', `the store takes nothing: ${(error as Error).stack}`);
    if (!error && !keeps) this.log('warn', 'the store takes changes again');
  }

  private run(): void {
    const begun = performance.now();
    let served = begun;
    const writers: Turn<Work>[] = [];
    let error: unknown;
    try {
      this.store.transaction(() => {
        while (served - begun < this.longest) {
          this.turn = this.turns.take();
          if (!this.turn) break;
          const { writes } = this.store;
          measure(this.turn, this.turn.work);
          if (this.store.writes !== writes) writers.push(this.turn);
          served = performance.now();
        }
      });
    } catch (thrown) {
      error = thrown;
    }
    if (error || writers.length > 0) this.noteStore(error);
    // The disk works for those who have written.
    const disk = performance.now() - served;
    for (const writer of writers) writer.charge(disk / writers.length);
    this.longest = Math.min(Math.max(LONGEST.usual, disk), LONGEST.ever);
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
