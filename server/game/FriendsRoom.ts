import type { TimerId } from '@/base/clock';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { CResponseSitDownBZQPara, MSGID_C2S_BZQ_SITDOWN } from '@/protocol/gamesvr';
import { notice } from '../gateway/messages';
import { type Company, companions } from './Company';
import { closingUnit, events, roomNotice, seated } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import type { LiveMatch } from './LiveMatch';
import type { Message } from './Message';
import * as notices from './notices';
import type { Pot } from './Pot';
import { type Room, variantOf } from './rooms';
import { Table } from './Table';

/** What its owner has chosen. */
export interface FriendsWish {
  owner: number;
  nickname: string;
  /** One of `FriendsPlay`. */
  play: number;
  /** The owner's colour. */
  colour: number;
  /** All of it as his game has written it; friends get it back unchanged. */
  options: Uint8Array;
}

/** Reads what a game has written: how to play, the owner's colour, and the stake. */
export function wishOf(
  owner: number,
  nickname: string,
  options: Uint8Array,
): FriendsWish & { stake: number } {
  const view = new DataView(options.buffer, options.byteOffset, options.length);
  const has = options.length >= STAKE_AT + 4;
  const [play = 0, colour = 0] = options;
  return { owner, nickname, options, play, colour, stake: has ? view.getInt32(STAKE_AT, true) : 0 };
}

const STAKE_AT = 2;

/** Seconds between two looks at who is not ready. */
const LOOK = 1;
/** What a second without a link counts: a friend may have a bad line, or ask others to come. */
const AWAY = 0.4;
/** What it counts to get up as the match begins, which has all others come together anew. */
const BROKEN_START = 10;
/** Who comes back has at least so many to be ready. */
const LEAST_PATIENCE = 5;

/** Where the next friend sits: opposite before beside. */
const order = [0, 2, 1, 3];

/** Friends who wait for each other until their owner starts the match. */
export class FriendsRoom extends Table {
  private readonly created: number;
  private closing: TimerId | undefined;
  private closesAt = 0;
  private looking: TimerId | undefined;

  constructor(
    id: number,
    room: Room,
    readonly wish: FriendsWish,
    /** What friends type in to find it. */
    readonly number: number,
    house: House,
    onClosed: (table: Table) => void,
  ) {
    super(id, room, variantOf(room, wish.play, house.settings.stars.win), house, onClosed);
    this.created = Math.floor(house.clock.now() / 1000);
    this.waitForFriends();
  }

  get secondsLeft(): number {
    return Math.max(0, Math.round((this.closesAt - this.house.clock.elapsed()) / 1000));
  }

  /** The room as a player learns of it who comes back. */
  get description() {
    const { owner, play, colour } = this.wish;
    return {
      DateNum: this.number,
      CreateUin: owner,
      CreateTime: this.created,
      OwnerSeatID: this.guests.findIndex((guest) => guest?.profile.uin === owner),
      PlayMode: play,
      OwnerColor: colour,
      OwnerUin: owner,
      Jeton: this.room.stake,
    };
  }

  /** The room as a guest finds it: some may still look at their results. */
  partyOf(guest: Guest): Company {
    const phase = this.live ? 'plays' : this.isResting(guest) ? 'rests' : 'gathers';
    const { number, room, wish, people } = this;
    const members = companions(people);
    return { phase, isTeam: false, key: String(number), stake: room.stake, owner: wish.owner, members };
  }

  /** He has played here, and has not asked for another match yet. */
  isResting(guest: Guest): boolean {
    return !this.live && !guest.isReady && (this.pot?.players.includes(guest) ?? false);
  }

  get isFull(): boolean {
    return this.live !== undefined || this.guests.every(Boolean);
  }

  /** Who sits here already, and has come back by another way, keeps his seat: without its owner the room would close. */
  join(guest: Guest): void {
    const seat = guest.table === this ? guest.seat : order.find((free) => !this.guests[free]);
    if (seat === undefined) return;
    this.seat(guest, seat);
    guest.send(seated(this, guest, [closingUnit(this.secondsLeft)]));
    this.tellOthers(guest, events.sits(this, guest));
    this.tellWhoIsAway(guest);
  }

  private tellOthers(guest: Guest, event: Parameters<typeof roomNotice>[0]): void {
    for (const other of this.guests) if (other !== guest) other?.send(roomNotice(event));
  }

  override tellWhoIsAway(guest: Guest): void {
    const missing = this.live ? [] : this.people.filter(({ session }) => !session);
    if (missing.length > 0) guest.send(roomNotice(...missing.map((other) => events.isAway(this, other))));
  }

  /** The others see who is away. */
  override noteLink(guest: Guest): void {
    if (this.live) return;
    this.tellOthers(guest, guest.session ? events.isBack(this, guest) : events.isAway(this, guest));
  }

  ready(guest: Guest): void {
    if (this.live) return;
    guest.isReady = true;
    for (const other of this.guests) {
      other?.send(notices.ready(guest.seat, other === guest ? this.secondsLeft : undefined));
    }
  }

  /**
   * The owner's wish to start. Before all are ready it is not answered: he asks again every second. Nobody waits for who
   * still looks at his last result.
   */
  start(guest: Guest): void {
    const { owner } = this.wish;
    const resting = this.people.filter((each) => this.isResting(each));
    const present = this.people.filter((each) => !resting.includes(each));
    const least = this.variant.hasTeams ? this.variant.seats : 2;
    const isOwner = guest.profile.uin === owner;
    const isComplete = present.length >= least && present.every(({ canStart }) => canStart);
    if (this.live || !isOwner || !isComplete) return;
    if (this.house.isClosing) {
      this.dismiss();
      return;
    }
    const poor = present.filter((each) => this.holdings(each).coins < this.room.stake);
    for (const each of poor) this.refuse(each, GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER);
    if (poor.length > 0) return;
    for (const each of resting) {
      const { seat } = each;
      this.dismissGuest(each);
      this.tellAll(roomNotice(events.stands(this, each, seat)));
    }
    this.stopWaiting();
    const starts: Message[] = [notices.roomStarts()];
    this.begin(() => starts);
  }

  /** He hears why he cannot play, and the others see him go. */
  private refuse(guest: Guest, ResultID: number): void {
    guest.send(notice(MSGID_C2S_BZQ_SITDOWN, new CResponseSitDownBZQPara().fill({ ResultID })));
    this.leave(guest);
  }

  private waitForFriends(): void {
    const { clock, settings } = this.house;
    for (const guest of this.people) this.house.awaitReturn(guest);
    this.closesAt = clock.elapsed() + settings.roomSeconds * 1000;
    this.closing = clock.setTimeout(() => this.dismiss(), settings.roomSeconds * 1000);
    this.lookForLate();
  }

  private stopWaiting(): void {
    const { clock } = this.house;
    clock.clearTimeout(this.closing);
    clock.clearTimeout(this.looking);
  }

  /** One who is not ready keeps all others from playing. Without the owner there is no room to play in. */
  private lookForLate(): void {
    const { clock, lateness } = this.house;
    this.looking = clock.setTimeout(() => this.lookForLate(), LOOK * 1000);
    for (const guest of this.people) {
      if (guest.canStart || guest === this.owner || this.isResting(guest)) continue;
      const isLate = !lateness.take(guest.profile.uin, guest.session ? LOOK : LOOK * AWAY);
      if (isLate) this.refuse(guest, GameSvrErrorCode.ERR_SITDOWN_NOT_RIGHT_STATE);
    }
  }

  /** He has lost his seat for not being ready, and would have the others wait again. */
  isWearyOf({ profile }: Guest): boolean {
    return this.house.lateness.restOf(profile.uin) < LEAST_PATIENCE;
  }

  protected rest(): void {
    if (!this.owner) {
      // Nobody can start another match; the players see their result first.
      this.dismiss();
      return;
    }
    this.waitForFriends();
    // During the match nobody was missed.
    for (const guest of this.people) this.tellWhoIsAway(guest);
  }

  protected afterLeaving(): void {
    if (!this.owner) this.dismiss();
  }

  /**
   * Friends play with nobody else: when one leaves as their match begins, the others are back in their room. Later they
   * go on without him.
   */
  protected override replace(guest: Guest, live: LiveMatch, pot: Pot): void {
    const { seat } = guest;
    if (live.hasStarted) {
      pot.release([seat]);
      live.hear(seat);
      this.leave(guest);
      return;
    }
    this.house.lateness.charge(guest.profile.uin, BROKEN_START);
    live.stop();
    pot.release([...this.guests.keys()].filter((taken) => this.guests[taken]));
    this.live = undefined;
    this.pot = undefined;
    this.unseat(guest);
    this.tellAll(roomNotice(events.stands(this, guest, seat)));
    if (!this.owner) {
      this.dismiss();
      return;
    }
    this.waitForFriends();
    for (const friend of this.people) {
      friend.send(seated(this, friend, [closingUnit(this.secondsLeft)]));
      this.tellWhoIsAway(friend);
    }
  }

  /** Absent when he has left: nobody can start a match then. */
  get owner(): Guest | undefined {
    return this.people.find(({ profile }) => profile.uin === this.wish.owner);
  }

  /** Who still looks at his last result hears of it when he wants to play again. */
  protected dismiss(): void {
    for (const guest of this.people) {
      if (this.isResting(guest)) this.dismissGuest(guest);
      else guest.send(notices.roomCloses());
    }
    this.close();
  }

  override close(): void {
    this.stopWaiting();
    super.close();
  }
}
