import type { Account } from '../../../server/accounts/Account';
import { isPlaying } from './match';

/** Watches a player's stakes: nobody pays for a match that he has not seen. */
export class Purse {
  private stake: { uin: number; coins: number; held: number; isSeen: boolean } | undefined;

  /** Looks at his account; tells what he has lost without having seen for what. */
  look({ uin, coins, held }: Readonly<Account>): string | undefined {
    // After a login elsewhere he may choose another account.
    const stake = this.stake?.uin === uin ? this.stake : undefined;
    if (held > 0) {
      this.stake = { uin, coins, held, isSeen: stake?.isSeen || isPlaying() };
      return undefined;
    }
    this.stake = undefined;
    const isLost = stake && !stake.isSeen && coins < stake.coins + stake.held;
    return isLost ? `a stake of ${stake.held} is lost in a match that he never saw` : undefined;
  }
}
