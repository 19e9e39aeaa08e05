import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { QvStruct } from '@/records';
import { nameOf, portraitOf } from '../accounts/Account';
import { bannedUntil } from '../accounts/bans';
import { hasItem } from '../accounts/items';
import { experiencePoints, levelOf } from '../accounts/levels';
import { Allowances } from '../gateway/Allowance';
import { answer, type Incoming, notice } from '../gateway/messages';
import type { Listener, Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { insist } from '../store/insist';
import { secondsOf } from '../times';
import { Bank } from './Bank';
import type { Company } from './Company';
import { card, statusAt, tableCard, type Unit } from './cards';
import { type Computer, computers, isNewcomer, peersOf } from './computers';
import { Endings } from './Endings';
import { entryRefusal, isClosed } from './entry';
import { FriendsRoom } from './FriendsRoom';
import { FriendsRooms } from './FriendsRooms';
import { Guest, type Profile } from './Guest';
import type { House } from './House';
import { Matching, type Party } from './Matching';
import { playRequest } from './playRequests';
import { Mode, type Room, Rooms, variantOf } from './rooms';
import { StakeTable } from './StakeTable';
import { snapshot } from './snapshot';
import type { Table } from './Table';
import { TeamState } from './Team';
import { Teams } from './Teams';
import { giftsOf, giveGift, talk } from './tableTalk';

const {
  ERR_SITDOWN_LACK_DONNER: tooPoor,
  ERR_SITDOWN_EXCEED_DONNER: tooRich,
  ERR_SITDOWN_SEAT_NOT_FREE: stillPlays,
  ERR_SITDOWN_FIND_NO_TABLE: noTable,
  ERR_SITDOWN_RECOMMEND_OTHER_SCENE: otherStake,
  ERR_LOGIN_PLAY_PUNISH: banned,
  ERR_TABLE_READY_LACK_DONNER: tooPoorAgain,
  ERR_TABLE_READY_EXCEED_DONNER: tooRichAgain,
  ERR_APPOINTMENT_NO_FREE_SEAT: noSeat,
  ERR_TALK_PLAYER_BE_FORBIDDEN: muted,
  ERR_PLAYER_SEND_TOO_QUICK_IN_10SEC: tooFast,
} = GameSvrErrorCode;

/** Ms between two looks whether the last match has ended. */
const LOOK_FOR_MATCHES = 2000;

type Answer = QvStruct | undefined;

/** The rooms, tables and matches. */
export class GameServer implements Listener {
  readonly house: House;
  /** Who has come in, by user id; who holds a seat stays while he is away. */
  private readonly guests = new Map<number, Guest>();
  private readonly tables = new Map<number, Table>();
  private readonly friendsRooms: FriendsRooms;
  private readonly teams: Teams;
  private readonly matching: Matching;
  /** The servers are about to end. */
  private isEnding = false;
  private lastGuest = 0;
  private lastTable = 0;
  /** They sit down in turn, so that those at one table differ. */
  private seatedComputers = 0;

  private readonly services: Record<number, (guest: Guest, message: Incoming) => Answer> = {
    [svr.MSGID_C2S_BZQ_LOGOUT]: (guest) => {
      this.standUp(guest);
      return new svr.CResponseLogoutBZQPara();
    },
    [svr.MSGID_C2S_BZQ_SITDOWN]: (guest, message) => this.sitDown(guest, message),
    [svr.MSGID_C2S_BZQ_STANDUP]: (guest) => {
      this.standUp(guest);
      return new svr.CResponseStandUpBZQPara();
    },
    [svr.MSGID_C2S_BZQ_GET_INFO]: (guest, message) => this.tellTable(guest, message),
    [svr.MSGID_C2S_BZQ_READY]: (guest, message) => this.ready(guest, message),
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
    const { clock, random, log, accounts, settings, tables } = servers;
    const isClosing = () => this.isEnding || isClosed(servers);
    this.house = {
      clock,
      draw: (low, high) => low + Math.floor(random() * (high - low + 1)),
      bank: new Bank(accounts, servers.calendar),
      rooms: new Rooms(tables),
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
      computer: (room, company) => this.computer(room, company),
      awaitReturn: (guest) => this.awaitReturn(guest),
      freed: (guest) => this.freed(guest),
      excuses: new Allowances(clock, settings.tables.excuses),
      endings: new Endings(clock),
      insist: (work) => insist(servers, work),
      paid: (uin) => servers.hall.tellCoins(uin),
      ended: ({ uin, hasWon, isContest }) => {
        if (hasWon && isContest) servers.missions.count(uin, 'onlineWins');
        // Who is at the table sees it there.
        if (!this.guests.get(uin)?.session) servers.hall.tellCoins(uin);
      },
      log,
    };
    this.house.bank.returnStakes();
    this.teams = new Teams(this.house, (guest) => this.standUp(guest));
    this.friendsRooms = new FriendsRooms(
      this.house,
      () => this.nextTable(),
      (table) => this.tables.delete(table.id),
    );
    this.matching = new Matching(
      this.house,
      (room, parties) => this.seat(room, parties),
      (room, company) => this.computer(room, company),
    );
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
    return this.lockOf(uin) !== undefined || (guest?.session !== undefined && this.isWanted(guest));
  }

  /** Others wait for him, or he for them. */
  private isWanted(guest: Guest): boolean {
    return Boolean(guest.table ?? guest.team) || this.matching.isWaiting(guest);
  }

  /**
   * He is in the lobby, whatever has become of his farewell: no partner and no opponents wait for him any more. Only a
   * running match and a friends' room do.
   */
  letGo(uin: number): void {
    const guest = this.guests.get(uin);
    if (!guest || guest.session || guest.table?.live || guest.table instanceof FriendsRoom) return;
    this.standUp(guest);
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
    const table = this.friendsRooms.create(...wish);
    if (table) this.tables.set(table.id, table);
    return table;
  }

  friendsRoom(number: number): FriendsRoom | undefined {
    return this.friendsRooms.find(number);
  }

  /** No match begins any more. Resolves when the last one has ended, or its time is over. */
  endMatches(): Promise<void> {
    const { clock, settings } = this.house;
    this.isEnding = true;
    const end = clock.elapsed() + settings.lastMatches;
    return new Promise((ended) => {
      const look = () => {
        const isPlaying = [...this.tables.values()].some(({ live, people }) => live && people.length > 0);
        if (isPlaying && clock.elapsed() < end) clock.setTimeout(look, LOOK_FOR_MATCHES);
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
    // Who looks for a partner or for friends in another application has no line to the hall, either.
    const { team, table } = guest;
    const isLooking = team
      ? team.members.length === 1 && !this.matching.isWaiting(guest)
      : table instanceof FriendsRoom && table.owner === guest;
    const isLate = waited >= this.house.settings.roomSeconds * 1000;
    if (isLooking && !isLate && !this.servers.hall.isOnline(guest.profile.uin)) {
      this.awaitReturn(guest, waited);
      return;
    }
    if (team) this.teams.keep(team);
    this.standUp(guest);
    this.forget(guest);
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
      this.teams.keep(guest.team);
      guest.team = undefined;
    }
    this.forget(guest);
  }

  /** Nobody needs to be remembered who has neither a link nor a seat, and waits for none. */
  private forget(guest: Guest): void {
    const isKept = guest.session || this.isWanted(guest);
    const { uin } = guest.profile;
    // He may have come in anew meanwhile.
    if (!isKept && this.guests.get(uin) === guest) this.guests.delete(uin);
  }

  // Coming and going

  private logIn(session: Session, message: Incoming): void {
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
    // Nothing holds him at a table whose match is over. In the same room he still wants a seat, if he has asked for one.
    const room = guest.table?.room ?? guest.room;
    if (wished && wished !== room && !guest.table?.live) this.standUp(guest);
    guest.room = guest.table?.room ?? wished;
    const team = this.teams.welcome(guest, request.TLVInfo.tvalue);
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
    const names = { name: nameOf(account), portrait: portraitOf(account) };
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

  /** He gives up his seat, his team and his wish for a seat. */
  private standUp(guest: Guest): void {
    guest.asking = undefined;
    this.teams.leave(guest);
    this.leaveSeat(guest);
  }

  private leaveSeat(guest: Guest): void {
    this.matching.remove(guest);
    guest.table?.leave(guest);
  }

  private tellTable(guest: Guest, message: Incoming): Answer {
    const { InfoType } = message.read(svr.CRequestSvrInfoBZQPara);
    const { table } = guest;
    const units = table ? snapshot(table, guest) : [];
    table?.live?.noteTold(guest);
    const told = new svr.CResponseSvrInfoBZQPara().fill({ InfoType: InfoType.tvalue, TLVInfo: units });
    const ending = guest.isReady ? undefined : this.house.endings.of(guest.profile.uin);
    // Whose seat is gone has only this to hear. The others are shown the table first.
    if (ending && !table) guest.send(ending);
    guest.send(answer(message, told));
    if (ending && table) guest.send(ending);
    table?.tellWhoIsAway(guest);
    return undefined;
  }

  /** Why somebody may say nothing now; 0 when he may. */
  private silenceOf(uin: number): number {
    if (bannedUntil(this.servers, uin, 'chat')) return muted;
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

  // Seats

  /** Why somebody may not play for a stake; 0 when he may. */
  private refusalOf({ profile: { uin } }: Guest, room: Room): number {
    if (bannedUntil(this.servers, uin, 'matches')) return banned;
    const { coins } = this.house.bank.of(uin);
    if (coins < room.stake) return tooPoor;
    return coins > room.mostCoins ? tooRich : 0;
  }

  /** Answered when the table is full; friends get their seat at once. */
  private sitDown(guest: Guest, message: Incoming): Answer {
    const request = message.read(svr.CRequestSitDownBZQPara);
    const key = svr.unitOf(request.TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY);
    if (key) guest.friends = Number(key.DateInfo.DateStr.tvalue);
    const isWithFriends = key !== undefined || guest.room?.mode === Mode.friends;
    const friends = isWithFriends ? this.friendsRooms.find(guest.friends) : undefined;
    const room = friends?.room ?? guest.team?.room ?? guest.room;
    const isFull = friends ? friends.isFull && guest.table !== friends : isWithFriends;
    const { table, seat } = guest;
    // A seat in a running match is given up by standing up, never by a second wish.
    const isPlaying = table?.live?.match.seats[seat]?.state === 'plays';
    const { isClosing } = this.house;
    const shown = svr.unitOf(request.TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ);
    // Among friends the owner has chosen it: who names no stake has said yes to none.
    const agreed = shown?.Jeton.tvalue ?? (friends && friends !== guest.table ? 0 : room?.stake);
    const code = isPlaying
      ? stillPlays
      : isClosing
        ? noTable
        : !room || isFull
          ? noSeat
          : agreed !== room.stake
            ? otherStake
            : this.refusalOf(guest, room);
    if (!room || code) {
      const Jeton = room?.stake ?? 0;
      const now = { tlv: [svr.TLV_TYPE.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP, { Jeton }] } as const;
      const told = new svr.CResponseSitDownBZQPara().fill({ ResultID: code });
      return code === otherStake ? told.fill({ TLVInfo: [now] }) : told;
    }
    guest.asking = message;
    // Who waits for opponents keeps his place among those who do, and his team, too.
    if (!friends && this.matching.isWaiting(guest)) return undefined;
    // A seat among friends takes the place of whatever he has wished before.
    if (friends) this.teams.leave(guest);
    this.leaveSeat(guest);
    if (friends) friends.join(guest);
    else this.findOpponents(guest, room);
    return undefined;
  }

  /** Only a team's owner looks for opponents; his partner comes with him. */
  private findOpponents(guest: Guest, room: Room): void {
    const { team } = guest;
    if (!team) this.matching.add(room, [guest]);
    else if (team.owner === guest && team.state === TeamState.waits) {
      team.startMatching();
      this.matching.add(room, team.members);
    }
  }

  private ready(guest: Guest, message: Incoming): Answer {
    const { table } = guest;
    const code = table ? this.refusalOf(guest, table.room) : 0;
    const ResultID = { [tooPoor]: tooPoorAgain, [tooRich]: tooRichAgain }[code] ?? code;
    guest.send(answer(message, new svr.CResponseReadyBZQPara().fill({ ResultID })));
    if (!code) table?.ready(guest);
    return undefined;
  }

  /** A full table for parties that have found each other. */
  private seat(room: Room, parties: readonly Party[]): void {
    if (this.sendAway(room, parties)) return;
    const id = this.nextTable();
    if (id === undefined) {
      if (!this.house.isClosing) this.house.log('error', 'there are as many tables as there can be');
      for (const guest of parties.flat()) this.refuse(guest, noTable);
      return;
    }
    const variant = variantOf(room, 0, this.house.settings.stars.win);
    const closed = (table: Table) => this.tables.delete(table.id);
    const newcomer = () => {
      const { areComputersOn } = this.house.settings;
      return this.matching.takeOne(room) ?? (areComputersOn ? this.computer(room, table.people) : undefined);
    };
    const table = new StakeTable(id, room, variant, this.house, closed, newcomer);
    this.tables.set(table.id, table);
    // Partners sit opposite each other.
    for (const [side, pair] of parties.filter(({ length }) => length === 2).entries()) {
      for (const [place, guest] of pair.entries()) table.seat(guest, side + 2 * place);
    }
    for (const guest of parties.filter(({ length }) => length === 1).flat()) {
      table.seat(guest, table.guests.indexOf(undefined));
    }
    for (const { team } of table.people) if (team) this.teams.close(team);
    table.open();
  }

  /** While he waited somebody may have spent his stake, or been banned. Then the others wait on. */
  private sendAway(room: Room, parties: readonly Party[]): boolean {
    const refusals = new Map<Party, number>();
    for (const party of parties) {
      const codes = party.map((guest) => (guest.isComputer ? 0 : this.refusalOf(guest, room)));
      const code = codes.find((one) => one === tooPoor || one === banned);
      if (code) refusals.set(party, code);
    }
    if (refusals.size === 0) return false;
    for (const [party, code] of refusals) for (const guest of party) this.refuse(guest, code);
    for (const party of parties) {
      if (!refusals.has(party) && !party.some(({ isComputer }) => isComputer)) this.matching.add(room, party);
    }
    return true;
  }

  /** He has waited for nothing. */
  private refuse(guest: Guest, ResultID: number): void {
    const told = new svr.CResponseSitDownBZQPara().fill({ ResultID });
    if (guest.asking) guest.send(answer(guest.asking, told));
    this.standUp(guest);
  }

  /** The next computer player who looks like nobody else there; for a newcomer one of about his level. */
  private computer(room: Room, company: readonly Guest[]): Guest {
    const { draw, bank } = this.house;
    const owned = company.filter(({ isComputer }) => !isComputer).map(({ profile }) => bank.of(profile.uin));
    const newcomer = owned.find((holdings) => isNewcomer(holdings, room));
    const among = newcomer ? peersOf(newcomer.experience) : computers;
    const faces = company.map(({ profile }) => profile.portrait);
    let profile: Computer;
    do profile = among[this.seatedComputers++ % among.length] as Computer;
    while (faces.includes(profile.portrait));
    const guest = new Guest(++this.lastGuest, profile, true);
    guest.purse.coins = room.stake * draw(3, 30) + draw(0, 99) * 10;
    return guest;
  }

  /** An id that is free, if there is one. */
  private nextTable(): number | undefined {
    const { mostTables } = this.house.settings;
    if (this.tables.size >= mostTables || this.house.isClosing) return undefined;
    do this.lastTable = (this.lastTable % mostTables) + 1;
    while (this.tables.has(this.lastTable));
    return this.lastTable;
  }
}
