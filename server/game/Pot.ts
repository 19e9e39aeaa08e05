import { captureCoins } from '@/protocol/captures';
import type { Change, Ending, Holdings } from './Bank';
import type { Guest } from './Guest';
import type { House } from './House';
import { isContest, type Match } from './match';
import type { Bounty } from './notices';
import type { Happening } from './play';
import { prizeWinners, type Result, resultOf, Status } from './results';
import { kindOf, type Room } from './rooms';

/** What a capture costs its victim and brings its captor, and what it adds to the two prizes. */
export interface BountyRates {
  cost: number;
  reward: number;
  shares: readonly [number, number];
}

export function bountyRates({ hasBounty, stake, players }: Room): BountyRates {
  if (!hasBounty) return { cost: 0, reward: 0, shares: [0, 0] };
  const { cost, reward } = captureCoins(stake);
  const second = players > 2 ? Math.floor((cost - reward) / 2) : 0;
  return { cost, reward, shares: [cost - reward - second, second] };
}

/** The coins of one match: stakes, bounties and prizes. The house pays for computer players. */
export class Pot {
  readonly results = new Map<number, Result>();
  /** Coins that captures have added to the prizes. */
  readonly pools: [number, number] = [0, 0];
  /** What each seat would have back if there were no match; nothing where there is none for it. */
  private readonly held: (number | undefined)[];
  /** All that was put in and has not been paid out, also by computer players and by who has left. */
  private coins: number;

  constructor(
    private readonly house: House,
    private readonly room: Room,
    /** Who plays, by seat; he stays that when he leaves. */
    readonly players: (Guest | undefined)[],
    /** A value of `PLAY_MODE`. */
    private readonly playMode: number,
  ) {
    this.held = players.map((player) => (player ? room.stake : undefined));
    this.coins = this.held.reduce<number>((sum, stake = 0) => sum + stake, 0);
  }

  /** Everybody pays; false, and nobody has, when one can't. */
  takeStakes(): boolean {
    const { stake } = this.room;
    return this.change(new Map(this.players.map((_, seat) => [seat, { coins: -stake, held: stake }])));
  }

  /** A player has all his coins back, and the house plays on in his place. */
  replace(seat: number, newcomer: Guest): void {
    this.giveBack([seat]);
    this.players[seat] = newcomer;
  }

  /** For these seats there was no match: they have their coins back, and add nothing to the prizes. */
  release(seats: readonly number[]): void {
    this.giveBack(seats);
    for (const seat of seats) {
      this.coins -= this.held[seat] ?? 0;
      this.held[seat] = undefined;
    }
  }

  /** Each by himself: one who has had himself forgotten meanwhile keeps nobody else from his coins. */
  private giveBack(seats: readonly number[]): void {
    // By the time that the store takes it somebody else may have the seat.
    const players = [...this.players];
    for (const seat of seats) {
      const held = this.held[seat] ?? 0;
      const back = new Map([[seat, { coins: held, held: -held }]]);
      this.house.insist(() => {
        this.apply(back, players);
        // Who is away has heard it by that.
        const player = players[seat];
        if (player?.session) this.house.paid(player.profile.uin);
      });
    }
  }

  holdings(seat: number): Readonly<Holdings> {
    const player = this.players[seat];
    return player?.isComputer ? player.purse : this.house.bank.of(player?.profile.uin ?? 0);
  }

  /** One whole change of several seats; false, and nothing has changed, when one has too little, or nothing is kept. */
  change(changes: ReadonlyMap<number, Change>): boolean {
    try {
      return this.apply(changes);
    } catch (error) {
      this.house.log('error', `nobody pays at the table: ${(error as Error).stack}`);
      return false;
    }
  }

  private apply(changes: ReadonlyMap<number, Change>, players = this.players): boolean {
    const ofPeople = new Map<number, Change>();
    const ofComputers: [Guest, Change][] = [];
    for (const [seat, change] of changes) {
      const player = players[seat];
      if (player?.isComputer) ofComputers.push([player, change]);
      else if (player) ofPeople.set(player.profile.uin, change);
    }
    if (!this.house.bank.changeAll(ofPeople)) return false;
    for (const [{ purse }, { coins = 0 }] of ofComputers) purse.coins += coins;
    // Who is at the table hears it there.
    for (const seat of changes.keys()) {
      const player = players[seat];
      if (player && !player.isComputer && !player.session) this.house.paid(player.profile.uin);
    }
    return true;
  }

  get rates(): BountyRates {
    return bountyRates(this.room);
  }

  /** Moves the coins of a move's captures. */
  payBounties(match: Match, { seat, captured, broke }: Extract<Happening, { type: 'moved' }>): Bounty[] {
    const { cost, reward, shares } = this.rates;
    if (cost === 0) return [];
    return captured.map(({ seat: victim }) => {
      const share = cost - reward;
      const changes = new Map<number, Change>([
        [victim, { coins: -cost, held: share }],
        [seat, { coins: reward }],
      ]);
      if (broke.includes(victim) || !this.change(changes)) return { victim };
      this.held[victim] = (this.held[victim] ?? 0) + share;
      this.coins += share;
      // The first prize has been paid with the first winner.
      this.pools[match.winners.length === 0 ? 0 : 1] += shares[0];
      this.pools[1] += shares[1];
      return { victim, left: this.holdings(victim).coins };
    });
  }

  /** Gives seats what their places earn, each once. `hasStayed` tells who is still there. */
  pay(
    match: Match,
    places: readonly (readonly [seat: number, place: number])[],
    hasStayed: (seat: number) => boolean,
  ): Result[] {
    const endings: Ending[] = [];
    const results = places.map(([seat, place]) => {
      const known = this.results.get(seat);
      if (known) return known;
      const isWinner = hasStayed(seat) && match.seats[seat]?.state !== 'broke' && place < prizeWinners(match);
      const prize = isWinner ? this.prizeOf(place) : undefined;
      const had = this.holdings(seat);
      const result = resultOf(match, seat, place, prize, this.room.stake, had, this.house.pointsOf);
      this.results.set(seat, result);
      const player = this.players[seat];
      this.coins -= prize ?? 0;
      if (player?.isComputer) player.purse.coins += prize ?? 0;
      else if (player && this.held[seat] !== undefined) {
        const isPlayedOut = hasStayed(seat) && match.winners.length > 0;
        const ending = this.endingOf(player, seat, result);
        endings.push({ ...ending, isContest: isContest(match, seat), isPlayedOut });
      }
      return result;
    });
    const { house } = this;
    const seconds = Math.floor(house.clock.now() / 1000);
    const lowered = this.lowerStakes();
    house.insist((isLate) => {
      for (const ending of house.bank.settle(endings, lowered, seconds)) {
        house.ended(ending);
        if (isLate) house.paid(ending.uin);
      }
    });
    return results;
  }

  /** Who still plays has no more back than the prizes have left. Gives what that takes from each player's stake. */
  private lowerStakes(): Map<number, number> {
    const playing = [...this.players.entries()].filter(
      ([seat]) => this.held[seat] !== undefined && !this.results.has(seat),
    );
    const most = Math.max(0, Math.floor(this.coins / playing.length));
    const lowered = new Map<number, number>();
    for (const [seat, player] of playing) {
      const spare = (this.held[seat] ?? 0) - most;
      if (spare <= 0) continue;
      this.held[seat] = most;
      if (player && !player.isComputer) lowered.set(player.profile.uin, spare);
    }
    return lowered;
  }

  private prizeOf(place: number): number {
    const { prizes, stake } = this.room;
    const players = this.held.filter((coins) => coins !== undefined).length;
    // Who is the only one left to have staked anything has it back.
    const prize = players === 1 ? stake : prizes[players]?.[place];
    return (prize ?? 0) + (this.pools[place] ?? 0);
  }

  private endingOf(player: Guest, seat: number, { coins, gain, status, token }: Result) {
    const { won, lost } = this.house.settings.video;
    return {
      uin: player.profile.uin,
      prize: Math.max(0, coins),
      held: this.held[seat] ?? 0,
      experience: gain,
      hasWon: status === Status.won,
      kind: kindOf(this.room),
      mode: this.playMode,
      opponents: this.players.flatMap((other) => (other && other !== player ? other.profile.uin : [])),
      video: token ? { token, coins: status === Status.won ? won : lost } : undefined,
    };
  }
}
