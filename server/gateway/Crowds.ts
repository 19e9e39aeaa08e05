import { blocksOf } from './origin';

/** Owns all that is asked over the web, which needs no login: it has one share, as if all players were there. */
export const WEB = 'web';

/** Knows how many links players have from each address and block of them. */
export class Crowds {
  /** After a start nobody is there yet, and all log in over the web. */
  private readonly links = new Map<unknown, number>([[WEB, 1000]]);

  /** A player's link has come, or is gone. */
  count(address: string, change: 1 | -1): void {
    for (const owner of [WEB, ...blocksOf(address)]) {
      const links = (this.links.get(owner) ?? 0) + change;
      if (links > 0) this.links.set(owner, links);
      else this.links.delete(owner);
    }
  }

  /**
   * How much of the servers' time an owner may have, beside one with a single link. A mobile network has thousands of
   * players behind one address; but guests cost nothing, and a thousand of them must not get a thousand times as much.
   */
  readonly shareOf = (owner: unknown): number => Math.sqrt(this.links.get(owner) ?? 1);
}
