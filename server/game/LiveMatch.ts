import type { TimerId } from '@/base/clock';
import * as so from '@/protocol/logic';
import { roomNotice } from './cards';
import {
  careAgainst,
  chooseAs,
  chooseFace,
  chooseItem,
  chooseKindly,
  chooseMove,
  isEven,
  isPoor,
} from './computers';
import type { Guest } from './Guest';
import { Hand } from './Hand';
import { type Message, matchNotice } from './Message';
import { type Carried, carried, Kind, type Match, NOBODY, type Variant } from './match';
import { newMatch } from './newMatch';
import * as notices from './notices';
import { tails } from './notices';
import type { Pot } from './Pot';
import { type Action, type Happening, partnerOf, play, Refusal } from './play';
import type { Table } from './Table';

/** A wish to roll, as a player sends it. */
export interface RollWish {
  item?: Carried;
  /** The face that he has chosen with an item. */
  point?: number;
  /** He can pay for an undo and wants to be asked. */
  wantsUndo: boolean;
  /** He takes the last roll back. */
  isUndo: boolean;
  /** The price of that, as he has seen it. */
  price?: number;
  /** A face of the testers' tool. */
  forced?: number;
}

const NO_GEMS = 17;
const NO_CARDS = 16;

/** A match that is being played: its dice, its time, and what each player is told. */
export class LiveMatch {
  match: Match;
  readonly hands: Hand[];
  /** When everybody has seen what has happened, in ms of the clock. */
  private shownUntil: number;
  private timer: TimerId | undefined;
  /** When the player on turn must have acted. */
  private deadline = 0;
  /** The players know whose turn it is. */
  hasStarted = false;

  constructor(
    private readonly table: Table,
    private readonly pot: Pot,
    readonly variant: Variant,
  ) {
    const { house, room, guests } = table;
    this.match = newMatch(
      variant,
      guests.flatMap((guest, seat) => (guest ? [seat] : [])),
      house.draw,
    );
    this.shownUntil = house.clock.elapsed();
    this.hands = this.match.seats.map((_, seat) => new Hand(house, seat, room));
  }

  /** Everybody has had time to arrive. */
  start(): void {
    const { guests, house } = this.table;
    this.hasStarted = true;
    const post = guests.map((guest, seat) => (guest ? [this.startFor(seat, guest)] : []));
    this.tellNextRoll(post);
    this.deliver(post);
    this.shownUntil = house.clock.elapsed();
    this.wait();
  }

  /** The seat on turn is the first to roll. */
  private startFor(seat: number, guest: Guest): Message {
    const { settings } = this.table.house;
    const { match } = this;
    const { cost, reward, shares } = this.pot.rates;
    const tail = [
      tails.reserve(
        Number(this.table.house.isDebug ?? false),
        Number(this.isFirstOf(guest)),
        ...[cost, reward, ...shares, 0, 0],
      ),
    ];
    if (match.variant.hasItems) tail.push(this.storeOf(seat));
    if (match.variant.stars) tail.push(tails.start(match, settings));
    if (this.table.room.hasUndo) tail.push(this.undoOf(seat));
    return matchNotice(so.TARVO_MSG_NOTIFY_TYPE.CMD_NOTIFY_CAST_START, so.TCMD_NOTIFY_CAST_START, {
      SeatID: match.turn,
      CastSecond: settings.castSeconds,
      MoveSecond: settings.moveSeconds,
      MaxDullSecond: settings.dullSeconds,
      ItemPosInfo: notices.itemsOn(match.items),
      TLVInfo: tail,
    });
  }

  /** Who has never played against others gets a beginner's tips. */
  isFirstOf(guest: Guest): boolean {
    return this.table.holdings(guest).matches === 0;
  }

  storeOf(seat: number) {
    return tails.store(this.hands[seat]?.store ?? {}, this.table.house.settings);
  }

  /** Where a seat stands with its undos. */
  undoOf(seat: number, now: { isOpen?: boolean; isDone?: boolean } = {}) {
    const { undo } = this.table.house.settings;
    const hand = this.hands[seat];
    return tails.undo({
      RemainRecallNum: hand?.undosLeft ?? 0,
      NextRecallPrice: hand?.undoPrice ?? 0,
      WaitRecallCD: undo.seconds,
      EnableRecall: Number(now.isOpen ?? false),
      DoRecall: Number(now.isDone ?? false),
      LeftRecallSecond: this.match.phase === 'undo' && this.match.turn === seat ? this.secondsLeft() : 0,
    });
  }

  private canUndo(seat: number): boolean {
    const price = this.hands[seat]?.undoPrice ?? 0;
    return price > 0 && this.pot.holdings(seat).gems >= price;
  }

  roll(seat: number, wish: RollWish): void {
    const hand = this.hands[seat];
    if (!hand) return;
    if (wish.isUndo) {
      this.undo(seat, hand, wish.price);
      return;
    }
    const chosen = wish.item === Kind.control ? wish.point : undefined;
    const face = chosen ?? (this.table.house.isDebug && wish.forced ? wish.forced : hand.next);
    const canUndo = wish.wantsUndo && wish.item !== Kind.control && this.canUndo(seat);
    const code = this.act({ type: 'roll', seat, face, item: wish.item, canUndo });
    if (!code) return;
    // The server's own roll did without the item that he has used: his game has to look again.
    if (wish.item) hand.served = undefined;
    this.refuse(seat, 'roll', notices.refused.roll(seat, code));
  }

  private undo(seat: number, hand: Hand, price = hand.undoPrice): void {
    const guest = this.table.guests[seat];
    if (this.match.phase !== 'undo' || this.match.turn !== seat) return;
    if (price !== hand.undoPrice) {
      guest?.send(notices.refused.roll(seat, so.OTHER_PRICE));
      return;
    }
    const cost = new Map([[seat, { gems: -price }]]);
    if (!this.canUndo(seat) || !this.pot.change(cost)) {
      guest?.send(notices.refused.roll(seat, NO_GEMS));
      return;
    }
    hand.undosLeft--;
    this.act({ type: 'undo', seat, face: hand.next, isLast: hand.undosLeft === 0 });
  }

  launch(seat: number, token: number): void {
    const code = this.act({ type: 'launch', seat, token });
    if (code) this.refuse(seat, 'launch', notices.refused.launch(seat, code));
  }

  move(seat: number, token: number): void {
    const code = this.act({ type: 'move', seat, token });
    if (code) this.refuse(seat, 'move', notices.refused.move(seat, code));
  }

  shield(seat: number): void {
    const code = this.act({ type: 'shield', seat });
    if (code) this.table.guests[seat]?.send(notices.shieldUp(seat, code));
  }

  takeGift(seat: number): void {
    const code = this.act({ type: 'gift', seat });
    if (code) this.table.guests[seat]?.send(notices.gift(seat, [], code));
  }

  /** `shown` is the price that the player has seen. */
  buy(seat: number, kind: Carried, shown?: number): void {
    const hand = this.hands[seat];
    const guest = this.table.guests[seat];
    const price = hand?.priceOf(kind) ?? 0;
    if (hand && price > 0 && shown !== undefined && shown !== price) {
      guest?.send(notices.bought(seat, hand.store[kind], so.OTHER_PRICE));
      return;
    }
    const canBuy = price > 0 && this.variant.hasItems && this.match.seats[seat]?.state === 'plays';
    if (!hand || !canBuy || !this.pot.change(new Map([[seat, { cards: -price }]]))) {
      guest?.send(notices.bought(seat, hand?.store[kind] ?? 0, NO_CARDS));
      return;
    }
    hand.store[kind]--;
    this.act({ type: 'buy', seat, kind });
  }

  /** A refusal makes the game fetch everything anew; what the server has just played for him needs none. */
  private refuse(seat: number, type: Action['type'], message: Message): void {
    const hand = this.hands[seat];
    const isServed = hand?.served === type;
    if (hand) hand.served = undefined;
    if (!isServed) this.table.guests[seat]?.send(message);
  }

  /** The player takes over again, and is told so. */
  takeBack(seat: number): void {
    this.endAuto(seat);
    this.table.guests[seat]?.send(notices.autoPlay(seat, false));
  }

  /** The player is back: his game has ended the automatic play by itself. */
  endAuto(seat: number): void {
    const hand = this.hands[seat];
    if (!hand?.isAuto) return;
    hand.isAuto = false;
    if (this.match.turn === seat) this.wait();
  }

  /** The match has reached the player: now he may know how it stands. */
  hear(seat: number): void {
    const hand = this.hands[seat];
    if (!hand) return;
    const isLate = !hand.isHeard && this.hasStarted;
    hand.isHeard = true;
    this.table.guests[seat]?.send(...hand.untold.splice(0));
    // On a slow line he learns only now that it is his turn.
    if (isLate && this.match.turn === seat) this.wait();
  }

  /** His game has asked for the whole table, which tells all that has happened. */
  showTable(seat: number): void {
    this.hands[seat]?.untold.splice(0);
    this.hear(seat);
  }

  /** A computer player has taken a seat over. */
  goOnFor(seat: number): void {
    if (this.match.turn === seat) this.wait();
  }

  /** A player has left. His tokens go with him; in a team they are played on while his partner stays. */
  leave(seat: number): void {
    const hand = this.hands[seat];
    if (!hand || this.match.phase === 'over') return;
    hand.isAuto = true;
    const hasPartner = this.variant.hasTeams && this.table.guests[partnerOf(this.match, seat)];
    if (!hasPartner) this.act({ type: 'leave', seat });
    else if (this.match.turn === seat) this.wait();
  }

  /** Ends it without a result. */
  stop(): void {
    this.table.house.clock.clearTimeout(this.timer);
    this.timer = undefined;
  }

  /** Seconds that the seat on turn has left. */
  secondsLeft(): number {
    const { clock, settings } = this.table.house;
    const grace = this.match.phase === 'undo' ? settings.undo.grace : settings.grace;
    return Math.max(0, Math.round((this.deadline - clock.elapsed() - grace) / 1000));
  }

  private act(action: Action): Refusal | undefined {
    const { table } = this;
    if (!this.hasStarted && action.type !== 'leave') return Refusal.notOnTurn;
    const outcome = play(this.match, action, {
      draw: table.house.draw,
      canPay: (seat) => this.pot.holdings(seat).coins >= this.pot.rates.cost,
    });
    if ('refusal' in outcome) return outcome.refusal;
    const hand = this.hands[action.seat];
    hand?.see(this.match, action);
    this.match = outcome.match;
    if (hand) hand.served = undefined;
    const post = table.guests.map((): Message[] => []);
    for (const event of outcome.happened) this.tell(event, action, post);
    this.tellNextRoll(post);
    this.deliver(post);
    this.wait();
    return undefined;
  }

  private deliver(post: readonly Message[][]): void {
    for (const [seat, letters] of post.entries()) this.send(seat, ...letters);
  }

  /** Who has his stake back when he leaves unheard must not know how the match stands. */
  private send(seat: number, ...messages: Message[]): void {
    const guest = this.table.guests[seat];
    const hand = this.hands[seat];
    if (!guest || guest.isComputer || !hand) return;
    hand.untold.push(...messages);
    if (hand.isHeard || this.match.phase === 'over') guest.send(...hand.untold.splice(0));
  }

  /** Whoever is to roll hears at once what it will be: his die need not wait for the server. */
  private tellNextRoll(post: Message[][]): void {
    const { turn } = this.match;
    const [face] = this.nextRollOf(turn);
    const hand = this.hands[turn];
    if (!face || !hand || hand.isNextTold) return;
    hand.isNextTold = true;
    post[turn]?.push(notices.nextRoll(turn, face));
  }

  /**
   * What a seat will roll, when it is to roll now. Who knew it earlier could choose his tokens by it, or pay for an undo
   * only when that helps.
   */
  nextRollOf(seat: number): number[] {
    const { phase, turn } = this.match;
    const hand = this.hands[seat];
    return hand && phase === 'roll' && turn === seat ? [hand.next] : [];
  }

  /** Puts into each seat's post what it is to know. */
  private tell(event: Happening, action: Action, post: Message[][]): void {
    const { table, match } = this;
    const { show } = table.house.settings;
    const toAll = (message: Message) => {
      for (const letters of post) letters.push(message);
    };
    switch (event.type) {
      case 'rolled':
        this.tellRoll(event, action, post);
        if (!event.isOpen) this.show(show.roll);
        break;
      case 'launched':
        toAll(notices.launched(event, match));
        this.show(show.launch);
        break;
      case 'moved': {
        const bounties = this.pot.payBounties(match, event);
        toAll(notices.moved(this.spoilt(event), match, bounties));
        if (bounties.length > 0) {
          toAll(roomNotice(...table.coinsOf([event.seat, ...bounties.map(({ victim }) => victim)])));
        }
        table.chatter.hear(event);
        this.show(show.step * event.steps);
        break;
      }
      case 'shielded':
        toAll(notices.shieldUp(event.seat));
        break;
      case 'unshielded':
        toAll(notices.shieldEnds(event.seat));
        break;
      case 'gifted':
        post[event.seat]?.push(notices.gift(event.seat, carried));
        break;
      case 'bought':
        post[event.seat]?.push(notices.bought(event.seat, this.hands[event.seat]?.store[event.kind] ?? 0));
        break;
      case 'left':
        toAll(notices.exited(event, match.seats.length - match.losers.length));
        break;
      case 'won':
        table.hasWon(event.seat, this.shownUntil - table.house.clock.elapsed());
        break;
    }
  }

  /** The roller also hears whether he may take this one back. */
  private tellRoll(event: Extract<Happening, { type: 'rolled' }>, action: Action, post: Message[][]): void {
    const { seat, isOpen } = event;
    if (action.type !== 'accept') this.hands[seat]?.useNext();
    const tail = isOpen ? [this.undoOf(seat, { isOpen, isDone: action.type === 'undo' })] : [];
    if (action.type === 'undo') tail.push(tails.owned(this.pot.holdings(seat)));
    post[seat]?.push(notices.rolled(event, tail));
    if (isOpen) return;
    const others = notices.rolled(event);
    for (const [other, letters] of post.entries()) if (other !== seat) letters.push(others);
  }

  /** A test wants to see what a game does whose board differs. */
  private spoilt(event: Extract<Happening, { type: 'moved' }>): typeof event {
    const { switches } = this.table.house;
    if (!switches.isNextIndexWrong) return event;
    switches.isNextIndexWrong = false;
    return { ...event, index: event.index + 1 };
  }

  private show(ms: number): void {
    this.shownUntil = Math.max(this.shownUntil, this.table.house.clock.elapsed()) + ms;
  }

  /** Sets the time for the next step, whoever makes it. */
  private wait(): void {
    if (!this.hasStarted) return;
    const { clock } = this.table.house;
    this.stop();
    const now = clock.elapsed();
    const { at, work } = this.next(now);
    this.deadline = at;
    this.timer = clock.setTimeout(work, at - now);
  }

  private next(now: number): { at: number; work: () => void } {
    const { guests, house } = this.table;
    const { settings } = house;
    const { phase, turn } = this.match;
    const shown = Math.max(now, this.shownUntil);
    if (phase === 'over') return { at: shown, work: () => this.table.settle() };
    if (phase === 'undo') {
      const open = settings.undo.seconds * 1000 + settings.undo.grace;
      return { at: now + open, work: () => this.act({ type: 'accept', seat: turn }) };
    }
    const guest = guests[turn];
    if (!guest || guest.isComputer || this.hands[turn]?.isAuto) {
      return { at: shown + settings.thinking, work: () => this.serve(turn) };
    }
    const seconds = phase === 'roll' ? settings.castSeconds : settings.moveSeconds;
    return { at: shown + seconds * 1000 + settings.grace, work: () => this.takeOver(turn) };
  }

  /** The player has let his time pass. */
  private takeOver(seat: number): void {
    const hand = this.hands[seat];
    if (hand) hand.isAuto = true;
    this.send(seat, notices.autoPlay(seat, true));
    this.serve(seat);
  }

  /** Plays a step for a seat. Only computer players use items. */
  private serve(seat: number): void {
    const { match, table } = this;
    const hand = this.hands[seat];
    if (match.turn !== seat || seat === NOBODY || !hand) return;
    const action = match.phase === 'roll' ? this.ownRoll(seat, hand) : this.ownMove(seat);
    if (!action) return;
    const code = this.act(action);
    if (code) table.house.log('error', `the server's own ${action.type} was refused with ${code}`);
    hand.served = action.type;
  }

  /** Computer players go easy on newcomers. The dice are the same for all. */
  private ownMove(seat: number): Action | undefined {
    const { guests, house, room, people } = this.table;
    const { match, newcomers } = this;
    if (!guests[seat]?.isComputer) return chooseMove(match);
    if (newcomers.length > 0) return chooseKindly(match, newcomers, house.draw);
    if (!isEven(room, this.variant)) return chooseMove(match);
    const care = people.map((guest) =>
      careAgainst(this.table.holdings(guest), room, this.hands[guest.seat]?.care ?? 1),
    );
    return chooseAs(match, Math.max(...care), house.draw);
  }

  private get newcomers(): number[] {
    const { guests } = this.table;
    return guests.flatMap((guest, seat) => (guest && this.table.isNewcomer(guest) ? [seat] : []));
  }

  private ownRoll(seat: number, hand: Hand): Action {
    const { match, table } = this;
    if (!table.guests[seat]?.isComputer || this.newcomers.length > 0) {
      return { type: 'roll', seat, face: hand.next };
    }
    // It is worth much: without it they would lose for ever to those who have taken theirs.
    const isGiven = match.seats.some(({ hasGift }) => hasGift);
    if (isGiven && !match.seats[seat]?.hasGift) return { type: 'gift', seat };
    const others = table.people.map((guest) => this.hands[guest.seat] ?? hand);
    // Where people use few items so do they; those that everybody has had for nothing are to be used.
    const free = Number(isGiven || match.variant.stars !== undefined);
    const most = free + 2 * Math.max(...others.map(({ itemsUsed }) => itemsUsed));
    const usesItems = !isEven(table.room, this.variant) || hand.itemsUsed < most;
    const item = usesItems ? chooseItem(match, table.house.draw) : undefined;
    if (item === Kind.shield) return { type: 'shield', seat };
    if (item === Kind.control) return { type: 'roll', seat, face: chooseFace(match), item };
    // The same goes for rolls that are taken back.
    while (others.some(({ undosLeft }) => undosLeft < hand.undosLeft) && isPoor(match, hand.next))
      hand.undo();
    return { type: 'roll', seat, face: hand.next, item };
  }
}
