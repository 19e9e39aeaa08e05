import { type Change, type Ending, type Holdings, nothing } from './Bank';
import { events, roomNotice } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import { LiveMatch } from './LiveMatch';
import type { Message } from './Message';
import { NOBODY, type Variant } from './match';
import type { Bounty } from './notices';
import * as notices from './notices';
import { type Happening, ranking } from './play';
import { prizeWinners, type Result, resultOf, Status, settlement } from './results';
import { kindOf, type Room } from './rooms';

/** Faces of a die. */
const FACES = 6;
/** Behind all places that earn anything. */
const NO_PLACE = 9;
/** Emoji that every client has. */
const EMOJI = 8;

/** Guests around a board, and the coins that they play for. What happens before and after a match is its kinds' own. */
export abstract class Table {
  readonly guests: (Guest | undefined)[];
  /** The match that is played now, also while its players still arrive. */
  live?: LiveMatch;
  /** Who has begun it, by seat. */
  private players: (Guest | undefined)[] = [];
  private readonly results = new Map<number, Result>();
  /** What each seat has put into it. */
  private held: number[] = [];
  /** Coins that captures have put aside for the winners. */
  private pools: [number, number] = [0, 0];
  private quietUntil = 0;

  constructor(
    readonly id: number,
    readonly room: Room,
    readonly variant: Variant,
    readonly house: House,
    /** It is empty and forgotten. */
    private readonly onClosed: (table: Table) => void,
  ) {
    this.guests = Array(variant.seats).fill(undefined);
  }

  /** A player wants another match. */
  abstract ready(guest: Guest): void;
  /** The match is over, and everybody knows his result. */
  protected abstract rest(): void;
  /** A guest has gone between two matches. */
  protected abstract afterLeaving(guest: Guest): void;

  get people(): Guest[] {
    return this.guests.filter((guest): guest is Guest => guest !== undefined && !guest.isComputer);
  }

  tellAll(...messages: Message[]): void {
    for (const guest of this.guests) guest?.send(...messages);
  }

  seat(guest: Guest, seat: number): void {
    guest.table = this;
    guest.seat = seat;
    guest.isReady = false;
    this.guests[seat] = guest;
  }

  // Coins

  holdings({ isComputer, purse, profile }: Guest): Readonly<Holdings> {
    return isComputer ? purse : this.house.bank.of(profile.uin);
  }

  holdingsOf(seat: number): Readonly<Holdings> {
    const guest = this.players[seat] ?? this.guests[seat];
    return guest ? this.holdings(guest) : nothing;
  }

  /** One whole change of what a seat owns; false, and nothing has changed, when it has too little. */
  charge(seat: number, change: Change): boolean {
    return this.chargeAll(new Map([[seat, change]]));
  }

  /** One whole change of several seats. The house pays for computer players. */
  private chargeAll(changes: ReadonlyMap<number, Change>): boolean {
    const ofPeople = new Map<number, Change>();
    const ofComputers: [Guest, Change][] = [];
    for (const [seat, change] of changes) {
      const guest = this.players[seat];
      if (guest?.isComputer) ofComputers.push([guest, change]);
      else if (guest) ofPeople.set(guest.profile.uin, change);
    }
    if (!this.house.bank.changeAll(ofPeople)) return false;
    for (const [{ purse }, { coins = 0 }] of ofComputers) purse.coins += coins;
    return true;
  }

  /** What a capture costs its victim and brings its captor, and what it adds to the prizes. */
  get bounty(): { cost: number; reward: number; shares: [number, number] } {
    const { hasBounty, stake } = this.room;
    if (!hasBounty) return { cost: 0, reward: 0, shares: [0, 0] };
    const { bounty } = this.house.settings;
    const cost = Math.round(stake * bounty.cost);
    const reward = Math.round(stake * bounty.reward);
    const second = this.variant.seats > 2 ? Math.floor((cost - reward) / 2) : 0;
    return { cost, reward, shares: [cost - reward - second, second] };
  }

  canPay(seat: number): boolean {
    return this.holdingsOf(seat).coins >= this.bounty.cost;
  }

  /** Moves the coins of a capture. */
  payBounties({ seat, captured, broke }: Extract<Happening, { type: 'moved' }>): Bounty[] {
    const { cost, reward, shares } = this.bounty;
    if (cost === 0) return [];
    return captured.map(({ seat: victim }) => {
      const changes = new Map([
        [victim, { coins: -cost, held: cost - reward }],
        [seat, { coins: reward }],
      ]);
      if (broke.includes(victim) || !this.chargeAll(changes)) return { victim };
      this.held[victim] = (this.held[victim] ?? 0) + cost - reward;
      // The first pool is closed with the first winner.
      const isFirstOpen = this.live?.match.winners.length === 0;
      this.pools[isFirstOpen ? 0 : 1] += shares[0];
      this.pools[1] += shares[1];
      return { victim, left: this.holdingsOf(victim).coins };
    });
  }

  /** Who has begun the match on a seat, also when he has left. */
  playerAt(seat: number): Guest | undefined {
    return this.players[seat] ?? this.guests[seat];
  }

  get poolTotals(): readonly [number, number] {
    return this.pools;
  }

  /** What each of these seats has now, for everybody. */
  coinsOf(seats: readonly number[]) {
    return seats.flatMap((seat) => {
      const guest = this.guests[seat];
      return guest ? [events.coins(this, guest)] : [];
    });
  }

  // A match

  /** Everybody pays his stake; the first roll follows when all have arrived. `greetings` go out before. */
  protected begin(greetings: (guest: Guest) => Message[] = () => []): void {
    const { clock, settings } = this.house;
    const greeted = this.guests.map((guest) => (guest ? greetings(guest) : []));
    this.players = [...this.guests];
    this.results.clear();
    this.pools = [0, 0];
    const { stake } = this.room;
    this.held = this.players.map((guest) => (guest ? stake : 0));
    this.chargeAll(new Map(this.players.map((_, seat) => [seat, { coins: -stake, held: stake }])));
    const live = new LiveMatch(this, this.variant);
    this.live = live;
    const coins = this.coinsOf([...this.players.keys()]);
    const starts = roomNotice(...coins, events.starts(this));
    for (const [seat, guest] of this.guests.entries()) {
      if (guest) guest.isReady = false;
      guest?.send(...(greeted[seat] ?? []), starts);
    }
    clock.setTimeout(() => {
      if (this.live === live) live.start();
    }, settings.startDelay);
  }

  /** A seat has all its tokens home while others play on: it has its prize at once. */
  hasWon(seat: number): void {
    const { live } = this;
    if (!live || live.match.phase === 'over' || this.variant.hasTeams) return;
    const [own] = this.pay(live, [[seat, live.match.winners.indexOf(seat)]]);
    const guest = this.guests[seat];
    const { clock, settings } = this.house;
    clock.setTimeout(() => {
      if (this.live !== live || !guest || !own || this.guests[seat] !== guest) return;
      const results = ranking(live.match).map(
        (other, place) =>
          this.results.get(other) ?? {
            ...resultOf(live.match, other, place, undefined, 0, this.holdingsOf(other)),
            status: Status.plays,
          },
      );
      guest.send(settlement(live.match, results, own.token), roomNotice(...this.coinsOf([seat])));
    }, settings.show.step * FACES);
  }

  /** Everybody has seen the last move. */
  settle(): void {
    const { live } = this;
    if (!live) return;
    live.stop();
    const places = ranking(live.match);
    const results = this.pay(
      live,
      places.map((seat, place) => [seat, place]),
    );
    const coins = roomNotice(...this.coinsOf(places));
    for (const [seat, guest] of this.guests.entries()) {
      const own = this.results.get(seat);
      if (guest && own) guest.send(settlement(live.match, results, own.token), coins);
    }
    this.live = undefined;
    this.rest();
  }

  /** Gives seats what their places earn, each once. Their stakes are gone. */
  private pay(live: LiveMatch, places: readonly (readonly [seat: number, place: number])[]): Result[] {
    const endings: Ending[] = [];
    const results = places.map(([seat, place]) => {
      const known = this.results.get(seat);
      if (known) return known;
      const had = this.holdingsOf(seat);
      const prize = this.prizeOf(live, seat, place);
      const result = resultOf(live.match, seat, place, prize, this.room.stake, had);
      this.results.set(seat, result);
      const player = this.players[seat];
      if (player?.isComputer) player.purse.coins += prize ?? 0;
      else if (player) endings.push(this.endingOf(player, seat, result));
      return result;
    });
    this.house.bank.settle(endings, Math.floor(this.house.clock.now() / 1000));
    return results;
  }

  private endingOf(player: Guest, seat: number, { coins, gain, status, token }: Result): Ending {
    const others = this.players.filter((other) => other && other !== player);
    return {
      uin: player.profile.uin,
      prize: Math.max(0, coins),
      held: this.held[seat] ?? 0,
      experience: gain,
      hasWon: status === Status.won,
      kind: kindOf(this.room),
      mode: this.room.mode,
      opponents: others.map((other) => other?.profile.uin ?? 0),
      token,
    };
  }

  /** Absent for who has lost. */
  private prizeOf({ match }: LiveMatch, seat: number, place: number): number | undefined {
    const hasStayed = this.guests[seat] !== undefined && match.seats[seat]?.state !== 'broke';
    if (!hasStayed || place >= prizeWinners(match)) return undefined;
    const players = this.players.filter(Boolean).length;
    return (this.room.prizes[players]?.[place] ?? 0) + (this.pools[place] ?? 0);
  }

  /** A guest gets up, for good. */
  leave(guest: Guest): void {
    const { seat } = guest;
    if (this.live?.match.phase === 'over') this.settle();
    const { live } = this;
    if (this.guests[seat] !== guest) return;
    this.unseat(guest);
    if (live && !this.results.has(seat)) {
      // What he has staked is lost.
      this.pay(live, [[seat, NO_PLACE]]);
      live.leave(seat);
    }
    this.tellAll(roomNotice(events.stands(this, guest, seat)));
    if (this.people.length === 0) this.close();
    else if (!live) this.afterLeaving(guest);
  }

  protected unseat(guest: Guest): void {
    this.guests[guest.seat] = undefined;
    guest.table = undefined;
    guest.seat = NOBODY;
    guest.isReady = false;
    this.house.freed(guest);
  }

  /** Nobody is left who could play here. */
  close(): void {
    this.live?.stop();
    this.live = undefined;
    for (const guest of this.guests) if (guest) this.unseat(guest);
    this.onClosed(this);
  }

  tellSkins(): void {
    const worn = this.guests.flatMap((guest, seat) => (guest ? [{ seat, skin: guest.skin }] : []));
    this.tellAll(notices.skins(worn));
  }

  /** A computer player may show what he thinks of a capture. */
  comment(event: Extract<Happening, { type: 'moved' }>): void {
    const { clock, settings, draw } = this.house;
    const now = clock.elapsed();
    const { seat, captured } = event;
    const speaker = [seat, ...captured.map((hit) => hit.seat)].find((each) => this.guests[each]?.isComputer);
    if (captured.length === 0 || speaker === undefined || now < this.quietUntil || draw(0, 1)) return;
    this.quietUntil = now + settings.talkPause;
    const live = this.live;
    clock.setTimeout(
      () => {
        if (this.live === live) this.tellAll(notices.emoji(speaker, draw(0, EMOJI - 1)));
      },
      settings.show.step * event.steps + settings.thinking,
    );
  }
}
