/**
 * Something that the player has under way and may give up: a search, the way into a room, a login. Whoever waits for
 * an answer on its behalf hears it through `whileOn`; whoever holds something for it, as a seat or a link, tells
 * `holds` how to let go. Giving it up makes all that void at once, with every pursuit that serves it.
 */
export class Pursuit {
  private run = 0;
  private letGo: (() => void)[] = [];
  private readonly parts: Pursuit[] = [];

  /** A pursuit that serves another one ends with it: the way into a room with the login. */
  constructor(whole?: Pursuit) {
    whole?.parts.push(this);
  }

  /** Starts anew; what was under way is given up first. */
  begin(): void {
    this.giveUp();
  }

  /** The same callback, which does nothing once this attempt has been given up, has arrived or was begun anew. */
  whileOn<Args extends unknown[]>(work: (...args: Args) => void): (...args: Args) => void {
    const { run } = this;
    return (...args) => {
      if (run === this.run) work(...args);
    };
  }

  /** Says how to let go of what is held for this attempt. It is done only when the attempt is given up. */
  holds(letGo: () => void): void {
    this.letGo.push(letGo);
  }

  /** The player has what he wanted, or lets go by himself: later answers are void, and what is held stays. */
  arrive(): void {
    this.run++;
    this.letGo = [];
  }

  /** Makes every answer that is still under way void, and lets go of what is held, the latest first. */
  giveUp(): void {
    const { letGo } = this;
    this.arrive();
    for (const part of this.parts) part.giveUp();
    for (const end of letGo.reverse()) end();
  }
}
