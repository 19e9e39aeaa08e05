/**
 * Has requests take turns, one address after the other: links are served between any two of them, and nobody waits for
 * all that somebody else has asked.
 */
export class Turns {
  /** Who waits, by address; the next one first. */
  private readonly waiting = new Map<string, (() => void)[]>();
  private isBusy = false;

  /** Waits for the next turn of an address. */
  next(address: string): Promise<void> {
    return new Promise((begin) => {
      const others = this.waiting.get(address);
      if (others) others.push(begin);
      else this.waiting.set(address, [begin]);
      if (!this.isBusy) this.goOn();
    });
  }

  private goOn(): void {
    const [first] = this.waiting;
    this.isBusy = first !== undefined;
    if (!first) return;
    const [address, queue] = first;
    this.waiting.delete(address);
    queue.shift()?.();
    if (queue.length > 0) this.waiting.set(address, queue);
    setImmediate(() => this.goOn());
  }
}
