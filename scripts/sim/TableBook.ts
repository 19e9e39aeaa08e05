import type { Pot } from '../../server/game/Pot';
import { Mode, type Room } from '../../server/game/rooms';

/** Prizes by place, for as many as have staked. Like all here they are parts of the stake; the house keeps the rest. */
const prizes: readonly (readonly number[])[] = [[], [1], [1.9], [2, 0.85], [2.8, 1]];
/** Each of a team wins the same, but not among friends. */
const teamPrizes = [1.9, 1.9];
/** The scene of the grand prix, which pays out all that was staked. */
const GRAND_PRIX = 54452;
/** What a capture costs and brings where it is paid for. The rest of it is added to the prizes. */
const COST = 0.05;
const REWARD = 0.04;

/** Notes what a match brings each seat, and knows by itself what it should. */
export class TableBook {
  readonly paid: number[];
  /** By captures alone. */
  private readonly earned: number[];
  /** What each had before coins were moved last. */
  private purses: readonly number[] = [];
  /** What captures have added to each prize. */
  private readonly pools: [number, number] = [0, 0];

  constructor(
    private readonly pot: Pot,
    private readonly room: Room,
  ) {
    this.paid = pot.players.map(() => 0);
    this.earned = [...this.paid];
  }

  /** Coins are moved. */
  note<Result>(work: () => Result): Result {
    const coins = () => this.pot.players.map((_, seat) => this.pot.holdings(seat).coins);
    this.purses = coins();
    const result = work();
    for (const [seat, has] of coins().entries()) add(this.paid, seat, has - (this.purses[seat] ?? 0));
    return result;
  }

  /** A seat has captured another one; false when that cannot pay. */
  charge(victim: number, captor: number, isFirstPaid: boolean): boolean {
    const { hasBounty, stake, players } = this.room;
    if (!hasBounty) return true;
    const cost = Math.round(COST * stake);
    const reward = Math.round(REWARD * stake);
    if ((this.purses[victim] ?? 0) < cost) return false;
    add(this.earned, victim, -cost);
    add(this.earned, captor, reward);
    const second = players > 2 ? Math.floor((cost - reward) / 2) : 0;
    this.pools[isFirstPaid ? 1 : 0] += cost - reward - second;
    this.pools[1] += second;
    return true;
  }

  /** What each seat should have got when these have won, by place, and so many have staked. */
  earnedBy(winners: readonly number[], players: number): readonly number[] {
    const { mode, scene, stake } = this.room;
    const isTeam = mode === Mode.teams || mode === Mode.powerTeams;
    const parts = isTeam ? teamPrizes : scene === GRAND_PRIX ? [players] : prizes[players];
    const all = [...this.earned];
    for (const [place, seat] of winners.entries())
      add(all, seat, Math.round((parts?.[place] ?? 0) * stake) + (this.pools[place] ?? 0));
    return all;
  }
}

function add(coins: number[], seat: number, more: number): void {
  coins[seat] = (coins[seat] ?? 0) + more;
}
