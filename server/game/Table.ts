import { CResponseStandUpBZQPara, MSGID_C2S_BZQ_STANDUP } from '@/protocol/gamesvr';
import { notice } from '../gateway/messages';
import type { Holdings } from './Bank';
import { Chatter } from './Chatter';
import { events, roomNotice } from './cards';
import { isNewcomer } from './computers';
import type { Guest } from './Guest';
import type { House } from './House';
import { LiveMatch } from './LiveMatch';
import type { Message } from './Message';
import { NOBODY, type Variant } from './match';
import * as notices from './notices';
import { Pot } from './Pot';
import { ranking } from './play';
import { resultOf, Status, settlement } from './results';
import { playModeOf, type Room } from './rooms';

/** Behind all places that earn anything. */
const NO_PLACE = 9;

/** Guests around a board. What happens before and after their matches is the business of each kind of table. */
export abstract class Table {
  readonly guests: (Guest | undefined)[];
  /** The match that is played now, also while its players still arrive. */
  live?: LiveMatch;
  /** The coins of the match that is played or was the last. */
  pot?: Pot;
  readonly chatter: Chatter;

  constructor(
    readonly id: number,
    readonly room: Room,
    readonly variant: Variant,
    readonly house: House,
    /** It is empty and forgotten. */
    private readonly onClosed: (table: Table) => void,
  ) {
    this.guests = Array(variant.seats).fill(undefined);
    this.chatter = new Chatter(this, house);
  }

  /** A player wants another match. */
  abstract ready(guest: Guest): void;
  /** A guest's link is gone, or there again. */
  noteLink(_guest: Guest): void {}
  /** Who is waited for, for a guest who has just learnt who sits here. */
  tellWhoIsAway(_guest: Guest): void {}
  /** The match is over, and everybody knows his result. */
  protected abstract rest(): void;
  /** Nobody plays here any more, and everybody hears it. */
  protected abstract dismiss(): void;
  /** A guest has gone between two matches. */
  protected abstract afterLeaving(guest: Guest): void;

  /** A match has been played here. */
  get hasPlayed(): boolean {
    return this.pot !== undefined;
  }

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

  isNewcomer(guest: Guest): boolean {
    return !guest.isComputer && isNewcomer(this.holdings(guest), this.room);
  }

  /** Who has begun the match on a seat, also when he has left. */
  playerAt(seat: number): Guest | undefined {
    return this.pot?.players[seat] ?? this.guests[seat];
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
    const pot = new Pot(this.house, this.room, [...this.guests], playModeOf(this.room, this.variant));
    if (!pot.takeStakes()) {
      this.house.log('error', `table ${this.id} cannot begin: somebody has too few coins`);
      this.dismiss();
      return;
    }
    this.pot = pot;
    const live = new LiveMatch(this, pot, this.variant);
    this.live = live;
    const coins = this.coinsOf([...this.guests.keys()]);
    const starts = roomNotice(...coins, events.starts(this));
    for (const [seat, guest] of this.guests.entries()) {
      if (guest) guest.isReady = false;
      if (guest) this.house.endings.forget(guest.profile.uin);
      guest?.send(...(greeted[seat] ?? []), starts);
    }
    clock.setTimeout(() => {
      if (this.live === live) live.start();
    }, settings.startDelay);
    clock.setTimeout(() => {
      if (this.live === live) this.missUnheard(live);
    }, settings.arrival);
  }

  /** Who is here has had his time to say something; who is not will not come any more. */
  private missUnheard(live: LiveMatch): void {
    const since = this.house.clock.elapsed() - this.house.settings.arrival;
    for (const guest of this.people) {
      if (live.hands[guest.seat]?.isHeard) continue;
      if (guest.session && guest.heardAt > since) live.hear(guest.seat);
      else this.leave(guest);
    }
  }

  /** A seat has all its tokens home while others play on: it has its prize at once, and hears of it in so many ms. */
  hasWon(seat: number, ms: number): void {
    const { live, pot } = this;
    if (!live || !pot || live.match.phase === 'over' || this.variant.hasTeams) return;
    const [own] = this.pay(live, pot, [[seat, live.match.winners.indexOf(seat)]]);
    const guest = this.guests[seat];
    this.house.clock.setTimeout(() => {
      if (this.live !== live || !guest || !own || this.guests[seat] !== guest) return;
      const results = ranking(live.match).map(
        (other, place) =>
          pot.results.get(other) ?? {
            ...resultOf(live.match, other, place, undefined, 0, pot.holdings(other), this.house.pointsOf),
            status: Status.plays,
          },
      );
      this.tellEnding(guest, settlement(live.match, results, own.token, this.house.levelOf));
      guest.send(roomNotice(...this.coinsOf([seat])));
    }, ms);
  }

  /** Everybody has seen the last move. */
  settle(): void {
    const { live, pot } = this;
    if (!live || !pot) return;
    live.stop();
    const places = ranking(live.match);
    // Who has left his partner stands behind him: friends have other prizes for the second place.
    if (this.variant.hasTeams && !this.guests[places[0] ?? 0]) places.unshift(...places.splice(1, 1));
    const results = this.pay(
      live,
      pot,
      places.map((seat, place) => [seat, place]),
    );
    const coins = roomNotice(...this.coinsOf(places));
    for (const [seat, guest] of this.guests.entries()) {
      const own = pot.results.get(seat);
      if (!guest || !own) continue;
      this.tellEnding(guest, settlement(live.match, results, own.token, this.house.levelOf));
      guest.send(coins);
    }
    this.live = undefined;
    this.rest();
  }

  private tellEnding(guest: Guest, ending: Message): void {
    if (!guest.isComputer) this.house.endings.note(guest.profile.uin, ending);
    guest.send(ending);
  }

  private pay({ match }: LiveMatch, pot: Pot, places: Parameters<Pot['pay']>[1]) {
    return pot.pay(match, places, (seat) => this.guests[seat] !== undefined);
  }

  /** A guest gets up, for good. */
  leave(guest: Guest): void {
    const { seat } = guest;
    if (this.live?.match.phase === 'over') this.settle();
    const { live, pot } = this;
    if (this.guests[seat] !== guest) return;
    if (live && pot && !live.hands[seat]?.isHeard && this.isExcused(guest, live)) {
      this.replace(guest, live, pot);
      return;
    }
    this.unseat(guest);
    if (live && pot && !pot.results.has(seat)) {
      // What he has staked is lost.
      this.pay(live, pot, [[seat, NO_PLACE]]);
      live.leave(seat);
    }
    this.tellAll(roomNotice(events.stands(this, guest, seat)));
    if (this.people.length === 0) this.close();
    else if (!live) this.afterLeaving(guest);
  }

  /** Whether a guest who was not heard here may leave without loss: a friend at the table could tell him how it stands. */
  private isExcused({ profile: { uin } }: Guest, { hasStarted }: LiveMatch): boolean {
    const { bank, insist, settings } = this.house;
    if (!hasStarted) return true;
    if (bank.excusesOf(uin) >= settings.excusesPerDay) return false;
    insist(() => bank.countExcuse(uin));
    return true;
  }

  /** For who leaves unheard the match has never begun: it costs him nothing, and a computer player has his seat. */
  protected replace(guest: Guest, live: LiveMatch, pot: Pot): void {
    const { seat } = guest;
    const newcomer = this.house.computer(this.room, this.people);
    this.unseat(guest);
    pot.replace(seat, newcomer);
    this.seat(newcomer, seat);
    if (this.people.length === 0) {
      this.close();
      return;
    }
    this.tellAll(roomNotice(events.sits(this, newcomer)));
    live.goOnFor(seat);
  }

  protected unseat(guest: Guest): void {
    this.guests[guest.seat] = undefined;
    guest.table = undefined;
    guest.seat = NOBODY;
    guest.isReady = false;
    this.house.freed(guest);
  }

  /** Has a guest stand up who has not asked for it. */
  protected dismissGuest(guest: Guest): void {
    this.unseat(guest);
    guest.send(notice(MSGID_C2S_BZQ_STANDUP, new CResponseStandUpBZQPara()));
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
}
