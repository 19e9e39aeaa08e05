import type { Clock } from '@/base/clock';
import { Allowances, type Pace } from '../gateway/Allowance';
import { HomeAllowances } from '../gateway/HomeAllowances';

/**
 * Counts the numbers that lead into no friends' room, so that nobody finds the rooms of others by trying them all. Who has
 * named none lately may always try one: others where he lives may have used up what they have together.
 */
export class WrongNumbers {
  private readonly ofPlayers: Allowances<number>;
  private readonly ofHomes: HomeAllowances;

  constructor(
    clock: Clock,
    limits: { player: Pace; home: Pace },
    /** Where the player is who is served now. */
    private readonly address: () => string,
  ) {
    this.ofPlayers = new Allowances(clock, limits.player);
    this.ofHomes = new HomeAllowances(clock, limits.home);
  }

  mayTry(uin: number): boolean {
    const isNew = this.ofPlayers.usedBy(uin) === 0;
    return isNew || (this.ofPlayers.restOf(uin) >= 1 && this.ofHomes.has(this.address()));
  }

  note(uin: number): void {
    this.ofPlayers.take(uin);
    this.ofHomes.take(this.address());
  }
}
