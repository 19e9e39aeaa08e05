import { blocksOf } from './origin';

const LINKS = 'links';
/**
 * How much of the time links have while somebody waits at the web. After a start all of them come again in the same second:
 * pages still open meanwhile, and logins are answered.
 */
const SHARE_OF_LINKS = 3;

/** Whose turn it has to be for what comes over a link, and for what is asked over the web, which needs no login. */
export const ownerOfLink = (address: string, link: unknown) => [LINKS, ...blocksOf(address), link];
export const ownerOfRequest = (address: string, link: unknown) => ['web', ...blocksOf(address), link];

/** Knows how many links players have from each address and block of them. */
export class Crowds {
  private readonly links = new Map<unknown, number>();

  /** A player's link has come, or is gone. */
  count(address: string, change: 1 | -1): void {
    for (const owner of blocksOf(address)) {
      const links = (this.links.get(owner) ?? 0) + change;
      if (links > 0) this.links.set(owner, links);
      else this.links.delete(owner);
    }
  }

  /**
   * How much of the servers' time an owner may have, beside one with a single link. A mobile network has thousands of
   * players behind one address; but guests cost nothing, and a thousand of them must not get a thousand times as much.
   */
  readonly shareOf = (owner: unknown): number =>
    owner === LINKS ? SHARE_OF_LINKS : Math.sqrt(this.links.get(owner) ?? 1);
}
