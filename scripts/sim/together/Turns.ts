interface Waiting {
  /** The time on its own clock. */
  at: number;
  goOn: () => void;
}

/**
 * Several games run side by side, each on its own clock. Only one goes on at a time, and always the one that is
 * furthest behind: the same games are the same again.
 */
export class Turns {
  private readonly waiting: Waiting[] = [];
  private count = 0;

  /** `letPass` is told how late it is for all of them. */
  constructor(private readonly letPass: (at: number) => void) {}

  /** Plays all of them, until the last one has ended. */
  async playAll(games: readonly (() => Promise<void>)[]): Promise<void> {
    this.count = games.length;
    const play = async (game: () => Promise<void>) => {
      await game();
      this.count--;
      this.choose();
    };
    await Promise.all(games.map(play));
  }

  /** Resolves when it is the turn of a game whose clock has come so far. */
  next(at: number): Promise<void> {
    return new Promise((goOn) => {
      this.waiting.push({ at, goOn });
      this.choose();
    });
  }

  private choose(): void {
    if (this.count === 0 || this.waiting.length < this.count) return;
    const [first] = this.waiting.toSorted((one, other) => one.at - other.at);
    if (!first) return;
    this.waiting.splice(this.waiting.indexOf(first), 1);
    this.letPass(first.at);
    first.goOn();
  }
}
