import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { QvStruct } from '@/records';
import { nameOf, portraitOf } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { hasItem } from '../accounts/items';
import { experiencePoints, levelOf } from '../accounts/levels';
import { fitName } from '../accounts/names';
import { Allowances } from '../gateway/Allowance';
import { answer, type Incoming, notice } from '../gateway/messages';
import type { Listener, Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { insist } from '../store/insist';
import { secondsOf } from '../times';
import { Bank } from './Bank';
import type { Company } from './Company';
import { card, statusAt, tableCard, type Unit } from './cards';
import { Endings } from './Endings';
import { entryRefusal, isClosed } from './entry';
import { FriendsRoom } from './FriendsRoom';
import type { FriendsRooms } from './FriendsRooms';
import { Guest, type Profile } from './Guest';
import type { House } from './House';

import { playRequest } from './playRequests';
import { type Room, Rooms } from './rooms';
import { Seats } from './Seats';
import { snapshot } from './snapshot';
import type { Table } from './Table';
import { TeamState } from './Team';
import { giftsOf, giveGift, talk } from './tableTalk';
import { WrongNumbers } from './WrongNumbers';

const { ERR_TALK_PLAYER_BE_FORBIDDEN: muted, ERR_PLAYER_SEND_TOO_QUICK_IN_10SEC: tooFast } = GameSvrErrorCode;

/** Ms between two looks whether the last match has ended. */
const LOOK_FOR_MATCHES = 2000;

type Answer = QvStruct | undefined;

/** The rooms, tables and matches. */
export class GameServer implements Listener {
  readonly house: House;
  /** Who has come in, by user id; who holds a seat stays while he is away. */
  private readonly guests = new Map<number, Guest>();
  private readonly seats: Seats;
  /** The servers are about to end. */
  private isEnding = false;
  private lastGuest = 0;

  private readonly services: Record<number, (guest: Guest, message: Incoming) => Answer> = {
    [svr.MSGID_C2S_BZQ_LOGOUT]: (guest) => {
      this.seats.standUp(guest);
      return new svr.CResponseLogoutBZQPara();
    },
    [svr.MSGID_C2S_BZQ_SITDOWN]: (guest, message) => this.seats.sitDown(guest, message),
    [svr.MSGID_C2S_BZQ_STANDUP]: (guest) => {
      this.seats.standUp(guest);
      return new svr.CResponseStandUpBZQPara();
    },
    [svr.MSGID_C2S_BZQ_GET_INFO]: (guest, message) => this.tellTable(guest, message),
    [svr.MSGID_C2S_BZQ_READY]: (guest, message) => this.seats.ready(guest, message),
    [svr.MSGID_C2S_BZQ_HELLO]: () => new svr.CResponseHelloBZQPara(),
    [svr.MSGID_C2S_BZQ_PLAY]: (guest, message) => this.play(guest, message),
    [svr.MSGID_C2S_BZQ_TALKONTABLE]: (guest, message) => {
      const ResultID = this.silenceOf(guest.profile.uin);
      return ResultID ? new svr.CResponseTalkOnTableBZQ().fill({ ResultID }) : talk(guest, message);
    },
    [svr.MSGID_C2S_BZQ_GIVE_GIFT_ONTABLE]: (guest, message) => giveGift(guest, message),
  };

  /** When the last message of a player will have come whose line a test has slowed down. */
  private readonly slowed = new WeakMap<Session, number>();

  constructor(private readonly servers: Servers) {
    const { clock, random, log, accounts, settings, tables, store } = servers;
    const isClosing = () => this.isEnding || isClosed(servers);
    this.house = {
      clock,
      draw: (low, high) => low + Math.floor(random() * (high - low + 1)),
      bank: new Bank(accounts, servers.calendar),
      rooms: new Rooms(tables, store),
      gifts: tables.view(giftsOf),
      owns: (uin, good) => {
        const account = accounts.get(uin);
        return account !== undefined && hasItem(account, good, secondsOf(clock));
      },
      levelOf: (experience) => levelOf(tables, experience),
      pointsOf: experiencePoints(tables),
      settings: settings.tables,
      server: settings.gameServerId,
      switches: { dice: {} },
      get isClosing() {
        return isClosing();
      },
      computer: (room, company) => this.seats.computer(room, company),
      awaitReturn: (guest) => this.awaitReturn(guest),
      freed: (guest) => this.freed(guest),
      lateness: new Allowances(clock, settings.tables.lateness),
      wrongNumbers: new WrongNumbers(clock, settings.tables.wrongNumbers, () => servers.visits.address ?? ''),
      endings: new Endings(clock),
      insist: (work) => insist(servers, work),
      paid: (uin, areGoods) => (areGoods ? servers.hall.tellItems(uin) : servers.hall.tellCoins(uin)),
      said: (uin, text) => servers.lastWords.note(uin, text),
      ended: ({ uin, hasWon, isContest }) => {
        if (hasWon && isContest) servers.missions.count(uin, 'onlineWins');
        // Who is at the table sees it there.
        if (!this.guests.get(uin)?.session) servers.hall.tellCoins(uin);
      },
      log,
    };
    this.house.bank.returnStakes();
    const isBanned = (uin: number) => bannedUntil(servers, uin, 'matches') > 0;
    this.seats = new Seats(this.house, isBanned, () => ++this.lastGuest);
  }

  // What the hall asks

  /** The room of a scene. */
  roomOf(scene: number): Room | undefined {
    return this.house.rooms.of(scene);
  }

  /** Where a player sits. */
  tableOf(uin: number): Table | undefined {
    return this.guests.get(uin)?.table;
  }

  /** Where friends still wait for a player. */
  awaitedIn(uin: number): Room | undefined {
    const table = this.tableOf(uin);
    return table instanceof FriendsRoom && !table.live ? table.room : undefined;
  }

  /** Whether a player plays, or waits for others: his game shows him no invitations then. */
  isAtTable(uin: number): boolean {
    const guest = this.guests.get(uin);
    return this.lockOf(uin) !== undefined || (guest?.session !== undefined && this.seats.isWanted(guest));
  }

  /**
   * He is in the lobby, whatever has become of his farewell: no partner and no opponents wait for him any more. Only a
   * running match does, and a friends' room until he looks for another one.
   */
  letGo(uin: number, wanted?: FriendsRoom): void {
    const guest = this.guests.get(uin);
    if (!guest || guest.session || guest.table?.live) return;
    const { table } = guest;
    if (table instanceof FriendsRoom && (!wanted || wanted === table)) return;
    this.seats.standUp(guest);
    this.forget(guest);
  }

  /** Whom a player plays with, and what they do. Strangers at a table are no party. */
  partyOf(uin: number): Company | undefined {
    const guest = this.guests.get(uin);
    const table = guest?.table;
    if (table instanceof FriendsRoom) return table.partyOf(guest as Guest);
    return guest?.team?.party;
  }

  /** Where a player still plays; nothing when he is free. */
  lockOf(uin: number): Room | undefined {
    const table = this.tableOf(uin);
    return table?.live ? table.room : undefined;
  }

  openFriendsRoom(...wish: Parameters<FriendsRooms['create']>): FriendsRoom | undefined {
    return this.seats.openFriendsRoom(...wish);
  }

  friendsRoom(...by: Parameters<FriendsRooms['find']>): FriendsRoom | undefined {
    return this.seats.friendsRoom(...by);
  }

  /** No match begins any more. Resolves when the last one has ended, or its time is over. */
  endMatches(): Promise<void> {
    const { clock, settings } = this.house;
    this.isEnding = true;
    const end = clock.elapsed() + settings.lastMatches;
    return new Promise((ended) => {
      const look = () => {
        if (this.seats.isBusy && clock.elapsed() < end) clock.setTimeout(look, LOOK_FOR_MATCHES);
        else ended();
      };
      look();
    });
  }

  // Links

  connected(): void {}

  closed(session: Session): void {
    const guest = this.guests.get(session.uin);
    if (guest?.session !== session) return;
    guest.session = undefined;
    guest.asking = undefined;
    this.forget(guest);
    guest.table?.noteLink(guest);
    this.awaitReturn(guest);
  }

  private awaitReturn(guest: Guest, waited = 0): void {
    const { clock, settings } = this.house;
    clock.clearTimeout(guest.missing);
    guest.missing = undefined;
    if (guest.session) return;
    const { patience } = settings;
    guest.missing = clock.setTimeout(() => this.miss(guest, waited + patience), patience);
  }

  /** Nobody waits for him any more. His seat in a running match stays his. */
  private miss(guest: Guest, waited: number): void {
    if (guest.session || guest.table?.live) return;
    if (waited < this.patienceWith(guest) && !this.servers.hall.isOnline(guest.profile.uin)) {
      this.awaitReturn(guest, waited);
      return;
    }
    if (guest.team) this.seats.teams.keep(guest.team);
    this.seats.standUp(guest);
    this.forget(guest);
  }

  /** For so long, in ms, a guest may look for a partner or for friends in another application, without any line. */
  private patienceWith(guest: Guest): number {
    const { team, table } = guest;
    const { roomSeconds, videoSeconds } = this.house.settings;
    const isAlone = team?.members.length === 1 && !this.seats.isWaiting(guest);
    if (team) return isAlone ? 1000 * roomSeconds : 0;
    if (!(table instanceof FriendsRoom) || table.owner !== guest) return 0;
    return 1000 * (table.isResting(guest) ? videoSeconds : roomSeconds);
  }

  /** Ends the links of players who may play no more. Who comes back hears why, or plays his match to its end. */
  dropBanned(): void {
    for (const [uin, { session }] of this.guests)
      if (session && bannedUntil(this.servers, uin, 'matches')) session.close();
  }

  /** The link of a player. */
  sessionOf(uin: number): Session | undefined {
    return this.guests.get(uin)?.session;
  }

  /** Ends a player's link, as a bad network does. */
  drop(uin: number): void {
    this.sessionOf(uin)?.close();
  }

  receive(session: Session, message: Incoming): void {
    const { clock, switches } = this.house;
    const now = clock.elapsed();
    // A slow line that gets faster still delivers in order.
    const due = Math.max(this.slowed.get(session) ?? 0, now + (switches.delay ?? 0));
    if (due <= now) {
      this.take(session, message);
      return;
    }
    this.slowed.set(session, due);
    clock.setTimeout(() => this.take(session, message), due - now);
  }

  private take(session: Session, message: Incoming): void {
    const { log } = this.house;
    const guest = this.guests.get(session.uin);
    try {
      if (message.id === svr.MSGID_C2S_BZQ_LOGIN) this.logIn(session, message);
      else if (guest?.session !== session) log('warn', `player ${session.uin} has not come in yet`);
      else this.serve(guest, message);
    } catch (error) {
      log('warn', `message ${message.id} of player ${session.uin} is dropped: ${error}`);
    }
  }

  private serve(guest: Guest, message: Incoming): void {
    guest.heardAt = this.house.clock.elapsed();
    const service = this.services[message.id];
    if (!service) {
      this.house.log('error', `nobody answers message ${message.id} of player ${guest.profile.uin}`);
      return;
    }
    const told = service(guest, message);
    if (told) guest.send(answer(message, told));
  }

  private freed(guest: Guest): void {
    // With the match its teams are over.
    if (guest.team?.state === TeamState.plays) {
      this.seats.teams.keep(guest.team);
      guest.team = undefined;
    }
    this.forget(guest);
  }

  /** Nobody needs to be remembered who has neither a link nor a seat, and waits for none. */
  private forget(guest: Guest): void {
    const isKept = guest.session || this.seats.isWanted(guest);
    const { uin } = guest.profile;
    // He may have come in anew meanwhile.
    if (!isKept && this.guests.get(uin) === guest) this.guests.delete(uin);
  }

  // Coming and going

  private logIn(session: Session, message: Incoming): void {
    const newer = this.sessionOf(session.uin);
    if (newer && newer.number > session.number) {
      session.close();
      return;
    }
    const request = message.read(svr.CRequestLoginBZQPara);
    const version = request.ClientInfo.ClientVersion.tvalue;
    // Nobody loses a match that he plays already.
    const refusal = this.lockOf(session.uin) ? 0 : entryRefusal(this.servers, session.uin, version);
    if (refusal) {
      session.send(answer(message, new svr.CResponseLoginBZQPara().fill({ ResultID: refusal })));
      return;
    }
    const guest = this.guestOf(session);
    const former = guest.session;
    guest.session = session;
    guest.asking = undefined;
    if (former && former !== session) {
      const reason = svr.LOGOUT_REASON.ELR_USER_KICK_MULTILOGIN;
      const told = new svr.CResponseLogoutBZQPara().fill({ LogoutReason: reason });
      former.send(notice(svr.MSGID_C2S_BZQ_LOGOUT, told));
      former.close();
    }
    guest.table?.live?.endAuto(guest.seat);
    const wished = this.house.rooms.at(request.RoomID.tvalue);
    // Nothing holds him at a table whose match is over. In the same room he still wants a seat, if he has asked for one,
    // also when the operators have changed its row since, or when his team plays for another of its stakes.
    const room = guest.table?.room ?? guest.room;
    const isThere = wished?.scene === room?.scene && this.seats.isWanted(guest);
    if (wished && !isThere && !guest.table?.live) this.seats.standUp(guest);
    guest.room = isThere ? room : (guest.table?.room ?? wished);
    const team = this.seats.teams.welcome(guest, request.TLVInfo.tvalue);
    const told = new svr.CResponseLoginBZQPara().fill({
      RoomID: guest.room?.id ?? -1,
      PlayerID: guest.id,
      TLVInfo: [...this.friendsOf(guest), this.ownCard(guest), ...team],
    });
    session.send(answer(message, told));
    this.awaitReturn(guest);
    guest.table?.noteLink(guest);
  }

  /** He is who his ticket says, not who his messages do. */
  private guestOf({ uin, accountType, clientType }: Session): Guest {
    const account = this.servers.accounts.get(uin);
    if (!account) throw new Error('he has no account');
    const names = { name: fitName(nameOf(account), svr.MAX_NICK_LEN_BZQ), portrait: portraitOf(account) };
    const profile: Profile = { uin, accountType, clientType, ...names };
    const guest = this.guests.get(uin) ?? new Guest(++this.lastGuest, profile);
    guest.profile = profile;
    this.guests.set(uin, guest);
    return guest;
  }

  /** Who waits for him in a friends' room. The players of a match come with the match. */
  private friendsOf(guest: Guest): Unit[] {
    const { table } = guest;
    if (!(table instanceof FriendsRoom) || table.live) return [];
    return table.people.flatMap((friend) => (friend === guest ? [] : [tableCard(table, friend)]));
  }

  /** The last of the cards is his. */
  private ownCard(guest: Guest): Unit {
    const { table, profile } = guest;
    const owns = this.house.bank.of(profile.uin);
    const status = table ? statusAt(table, guest) : svr.PLAYER_STATUS.E_PS_IDLE;
    return card(guest, status, owns, table instanceof FriendsRoom ? table.description : undefined);
  }

  private tellTable(guest: Guest, message: Incoming): Answer {
    const { InfoType } = message.read(svr.CRequestSvrInfoBZQPara);
    const { table } = guest;
    table?.live?.showTable(guest.seat);
    const units = table ? snapshot(table, guest) : [];
    const told = new svr.CResponseSvrInfoBZQPara().fill({ InfoType: InfoType.tvalue, TLVInfo: units });
    const ending = guest.isReady ? undefined : this.house.endings.of(guest.profile.uin);
    // Whose seat is gone has only this to hear. The others are shown the table first.
    if (ending && !table) guest.send(ending);
    guest.send(answer(message, told));
    if (ending && table) guest.send(ending);
    table?.tellWhoIsAway(guest);
    return undefined;
  }

  /** Why somebody may say nothing now; 0 when he may. The hall tells him until when he is muted. */
  private silenceOf(uin: number): number {
    const mutedUntil = bannedUntil(this.servers, uin, 'chat');
    if (mutedUntil) {
      this.servers.hall.tellMute(uin, mutedUntil);
      return muted;
    }
    return this.servers.speech.take(uin) ? 0 : tooFast;
  }

  private play(guest: Guest, message: Incoming): Answer {
    const { PlayData } = message.read(svr.CRequestPlayBZQPara);
    guest.table?.live?.hear(guest.seat);
    guest.sendTogether(() => {
      // Answered first: the results of an action are notices.
      guest.send(answer(message, new svr.CResponsePlayBZQPara()));
      if (guest.table) playRequest(guest.table, guest, Uint8Array.from(PlayData.tvalue));
    });
    return undefined;
  }
}
