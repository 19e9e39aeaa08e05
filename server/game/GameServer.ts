import { randomBytes } from 'node:crypto';
import { GameSvrErrorCode } from '@/mirvo/const/GameSvrErrorCode';
import type { QvStruct } from '@/mirvo/xerl';
import * as svr from '@/protocol/gamesvr';
import { nameOf, portraitOf } from '../accounts/Account';
import { answer, type Incoming, notice } from '../gateway/messages';
import type { Listener, Session } from '../gateway/Session';
import type { Servers } from '../Servers';
import { Bank } from './Bank';
import { card, statusAt, type Unit } from './cards';
import { computers } from './computers';
import { FriendsRoom, wishOf } from './FriendsRoom';
import { Guest, type Profile } from './Guest';
import type { House } from './House';
import { Matching, type Party } from './Matching';
import { playRequest } from './playRequests';
import { Mode, type Room, roomOf, rooms, variantOf } from './rooms';
import { StakeTable } from './StakeTable';
import { snapshot } from './snapshot';
import type { Table } from './Table';
import { joined, Team, TeamRefusal, TeamState } from './Team';
import { giveGift, talk } from './tableTalk';

const { TLV_TYPE: Type, PLAYER_STATUS: Status } = svr;

/** Ids of tables have two bytes. */
const MOST_TABLES = 32_000;

type Answer = QvStruct | undefined;

/** The rooms, tables and matches. */
export class GameServer implements Listener {
  readonly house: House;
  /** Who has come in, by user id; who holds a seat stays while he is away. */
  private readonly guests = new Map<number, Guest>();
  private readonly tables = new Map<number, Table>();
  private readonly friendsRooms = new Map<number, FriendsRoom>();
  private readonly teams = new Map<number, Team>();
  private readonly matching: Matching;
  private lastGuest = 0;
  private lastTable = 0;

  private readonly services: Record<number, (guest: Guest, message: Incoming) => Answer> = {
    [svr.MSGID_C2S_BZQ_LOGOUT]: (guest) => this.logOut(guest),
    [svr.MSGID_C2S_BZQ_SITDOWN]: (guest, message) => this.sitDown(guest, message),
    [svr.MSGID_C2S_BZQ_STANDUP]: (guest) => {
      this.standUp(guest);
      return new svr.CResponseStandUpBZQPara();
    },
    [svr.MSGID_C2S_BZQ_GET_INFO]: (guest, message) => this.tellTable(guest, message),
    [svr.MSGID_C2S_BZQ_READY]: (guest, message) => this.ready(guest, message),
    [svr.MSGID_C2S_BZQ_HELLO]: () => new svr.CResponseHelloBZQPara(),
    [svr.MSGID_C2S_BZQ_PLAY]: (guest, message) => this.play(guest, message),
    [svr.MSGID_C2S_BZQ_TALKONTABLE]: (guest, message) => talk(guest, message),
    [svr.MSGID_C2S_BZQ_GIVE_GIFT_ONTABLE]: (guest, message) => giveGift(guest, message),
  };

  constructor(private readonly servers: Servers) {
    const { clock, random, log, accounts, settings } = servers;
    this.house = {
      clock,
      draw: (low, high) => low + Math.floor(random() * (high - low + 1)),
      bank: new Bank(accounts),
      settings: settings.tables,
      server: settings.gameServerId,
      switches: { dice: {} },
      freed: (guest) => this.freed(guest),
      log,
    };
    this.house.bank.returnStakes();
    this.matching = new Matching(
      this.house,
      (room, parties) => this.seat(room, parties),
      (room) => this.computer(room),
    );
  }

  // What the hall asks

  /** The room of a scene. */
  roomOf(scene: number): Room | undefined {
    return roomOf(scene);
  }

  /** Where a player still plays; nothing when he is free. */
  lockOf(uin: number): Room | undefined {
    const { table } = this.guests.get(uin) ?? {};
    return table?.live ? table.room : undefined;
  }

  /** Opens a friends' room; its number is what friends type in. */
  openFriendsRoom(
    owner: number,
    nickname: string,
    scene: number,
    options: Uint8Array,
  ): FriendsRoom | undefined {
    const wish = wishOf(owner, nickname, options);
    const room = roomOf(scene, wish.stake);
    if (room?.mode !== Mode.friends || room.stake !== wish.stake) return undefined;
    const { house } = this;
    let number: number;
    do number = house.draw(100_000, 999_999);
    while (this.friendsRooms.has(number));
    const table = new FriendsRoom(this.nextTable(), room, wish, number, house, (closed) => {
      this.friendsRooms.delete(number);
      this.tables.delete(closed.id);
    });
    this.friendsRooms.set(number, table);
    this.tables.set(table.id, table);
    return table;
  }

  friendsRoom(number: number): FriendsRoom | undefined {
    return this.friendsRooms.get(number);
  }

  // Links

  connected(): void {}

  closed(session: Session): void {
    const guest = this.guests.get(session.uin);
    if (guest?.session !== session) return;
    guest.session = undefined;
    guest.asking = undefined;
    this.forget(guest);
  }

  receive(session: Session, message: Incoming): void {
    const { delay } = this.house.switches;
    if (delay) this.house.clock.setTimeout(() => this.take(session, message), delay);
    else this.take(session, message);
  }

  private take(session: Session, message: Incoming): void {
    try {
      const guest = this.guests.get(session.uin);
      if (message.id === svr.MSGID_C2S_BZQ_LOGIN) this.logIn(session, message);
      else if (guest?.session !== session)
        this.house.log('warn', `player ${session.uin} has not come in yet`);
      else this.serve(guest, message);
    } catch (error) {
      this.house.log('warn', `message ${message.id} of player ${session.uin} is dropped: ${error}`);
    }
  }

  private serve(guest: Guest, message: Incoming): void {
    const service = this.services[message.id];
    if (!service) {
      this.house.log('error', `nobody answers message ${message.id} of player ${guest.profile.uin}`);
      return;
    }
    const told = service(guest, message);
    if (told) guest.send(answer(message, told));
  }

  /** The link of a player. */
  sessionOf(uin: number): Session | undefined {
    return this.guests.get(uin)?.session;
  }

  /** Ends a player's link, as a bad network does. */
  drop(uin: number): void {
    this.guests.get(uin)?.session?.close();
  }

  private freed(guest: Guest): void {
    // With the match its teams are over.
    if (guest.team?.state === TeamState.plays) guest.team = undefined;
    this.forget(guest);
  }

  /** Nobody needs to be remembered who has neither a seat nor a link. */
  private forget(guest: Guest): void {
    const isKept = guest.session || guest.table || guest.team || this.matching.isWaiting(guest);
    if (!isKept) this.guests.delete(guest.profile.uin);
  }

  private profileOf(session: Session): Profile {
    const { uin, accountType, clientType } = session;
    const account = this.servers.accounts.get(uin);
    if (!account) throw new Error('he has no account');
    const { openId } = account;
    return { uin, accountType, clientType, openId, name: nameOf(account), portrait: portraitOf(account) };
  }

  // Coming and going

  private logIn(session: Session, message: Incoming): void {
    const { uin } = session;
    const request = message.read(svr.CRequestLoginBZQPara);
    const profile = this.profileOf(session);
    const guest = this.guests.get(uin) ?? new Guest(++this.lastGuest, profile);
    guest.profile = profile;
    this.guests.set(uin, guest);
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
    const room = guest.table?.room ?? rooms[request.RoomID.tvalue - 1];
    guest.room = room;
    const told = new svr.CResponseLoginBZQPara().fill({
      RoomID: room?.id ?? -1,
      PlayerID: guest.id,
      TLVInfo: [this.ownCard(guest), ...this.teamUnits(guest, request.TLVInfo.tvalue)],
    });
    session.send(answer(message, told));
  }

  private ownCard(guest: Guest): Unit {
    const { table, profile } = guest;
    const owns = this.house.bank.of(profile.uin);
    const status = table ? statusAt(table, guest) : Status.E_PS_IDLE;
    if (!(table instanceof FriendsRoom)) return card(guest, status, owns);
    const { wish, number, created, room } = table;
    return card(guest, status, owns, {
      DateNum: number,
      CreateUin: wish.owner,
      CreateTime: created,
      OwnerSeatID: table.guests.findIndex((each) => each?.profile.uin === wish.owner),
      PlayMode: wish.play,
      OwnerColor: wish.colour,
      OwnerUin: wish.owner,
      Jeton: room.stake,
    });
  }

  /** The game repeats its wish for a team with every login: an existing one stays. */
  private teamUnits(guest: Guest, units: readonly InstanceType<typeof svr.TTLVUNIT>[]): Unit[] {
    const { team, room } = guest;
    if (team) return team.greeting(guest);
    const opened = svr.unitOf(units, Type.EM_UP_TLV_TEAMUP_CREATE_REQ);
    if (opened && room) {
      const stakeRoom = roomOf(room.scene, opened.Jeton.tvalue) ?? room;
      const created = new Team(guest, stakeRoom, randomBytes(16).toString('hex'), this.house);
      this.teams.set(guest.profile.uin, created);
      return created.greeting(guest);
    }
    const invitation = svr.unitOf(units, Type.EM_UP_TLV_TEAMUP_JOIN_REQ);
    if (!invitation) return [];
    const wanted = this.teams.get(invitation.Owner.tvalue);
    const code = wanted?.refusalFor(guest, invitation.Token.tvalue) ?? TeamRefusal.closed;
    if (!wanted || code) return [joined(invitation.Owner.tvalue, 0, 0, code)];
    wanted.join(guest);
    return wanted.greeting(guest);
  }

  private logOut(guest: Guest): Answer {
    this.standUp(guest);
    return new svr.CResponseLogoutBZQPara();
  }

  /** He gives up his seat, his team and his wish for a seat. */
  private standUp(guest: Guest): void {
    this.matching.remove(guest);
    guest.asking = undefined;
    const { team } = guest;
    if (team) {
      team.leave(guest);
      if (team.owner === guest) this.teams.delete(guest.profile.uin);
    }
    guest.table?.leave(guest);
  }

  private tellTable(guest: Guest, message: Incoming): Answer {
    const { InfoType } = message.read(svr.CRequestSvrInfoBZQPara);
    const { table } = guest;
    const units = table ? snapshot(table, guest) : [];
    return new svr.CResponseSvrInfoBZQPara().fill({ InfoType: InfoType.tvalue, TLVInfo: units });
  }

  private play(guest: Guest, message: Incoming): Answer {
    const { PlayData } = message.read(svr.CRequestPlayBZQPara);
    // Answered first: the results of an action are notices.
    guest.send(answer(message, new svr.CResponsePlayBZQPara()));
    if (guest.table) playRequest(guest.table, guest, Uint8Array.from(PlayData.tvalue));
    return undefined;
  }

  // Seats

  /** Why somebody may not play for a stake; 0 when he may. */
  private refusalOf(guest: Guest, room: Room): number {
    const { coins } = this.house.bank.of(guest.profile.uin);
    if (coins < room.stake) return GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER;
    return coins > room.mostCoins ? GameSvrErrorCode.ERR_SITDOWN_EXCEED_DONNER : 0;
  }

  /** Answered when the table is full; friends get their seat at once. */
  private sitDown(guest: Guest, message: Incoming): Answer {
    const request = message.read(svr.CRequestSitDownBZQPara);
    const refuse = (code: number) => new svr.CResponseSitDownBZQPara().fill({ ResultID: code });
    const key = svr.unitOf(request.TLVInfo.tvalue, Type.EM_UP_TLV_APPOINTMENT_KEY);
    if (key) guest.friends = Number(key.DateInfo.DateStr.tvalue);
    const { team } = guest;
    const isFriends = key !== undefined || guest.room?.mode === Mode.friends;
    const friends = isFriends ? this.friendsRooms.get(guest.friends) : undefined;
    const room = friends?.room ?? team?.room ?? guest.room;
    const isFull = friends ? friends.isFull && guest.table !== friends : isFriends;
    if (!room || isFull) return refuse(GameSvrErrorCode.ERR_APPOINTMENT_NO_FREE_SEAT);
    const code = this.refusalOf(guest, room);
    if (code) return refuse(code);
    this.leaveSeat(guest);
    guest.asking = message;
    if (friends) friends.join(guest);
    else if (!team) this.matching.add(room, [guest]);
    else if (team.owner === guest && team.state === TeamState.waits) {
      team.startMatching();
      this.matching.add(room, team.members);
    }
    return undefined;
  }

  private leaveSeat(guest: Guest): void {
    this.matching.remove(guest);
    guest.table?.leave(guest);
  }

  private ready(guest: Guest, message: Incoming): Answer {
    const { table } = guest;
    const code = table ? this.refusalOf(guest, table.room) : 0;
    const { ERR_TABLE_READY_LACK_DONNER: tooFew, ERR_TABLE_READY_EXCEED_DONNER: tooMany } = GameSvrErrorCode;
    const isPoor = code === GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER;
    const ResultID = code && (isPoor ? tooFew : tooMany);
    guest.send(answer(message, new svr.CResponseReadyBZQPara().fill({ ResultID })));
    if (!code) table?.ready(guest);
    return undefined;
  }

  /** A full table for parties that have found each other. */
  private seat(room: Room, parties: readonly Party[]): void {
    const variant = variantOf(room, 0, this.house.settings.stars.win);
    const closed = (table: Table) => this.tables.delete(table.id);
    const newcomer = () => {
      const { areComputersOn } = this.house.settings;
      return this.matching.takeOne(room) ?? (areComputersOn ? this.computer(room) : undefined);
    };
    const table = new StakeTable(this.nextTable(), room, variant, this.house, closed, newcomer);
    this.tables.set(table.id, table);
    // Partners sit opposite each other.
    const pairs = parties
      .filter(({ length }) => length === 2)
      .flatMap(([one, other], side) => [
        { guest: one, seat: side },
        { guest: other, seat: side + 2 },
      ]);
    const singles = parties.filter(({ length }) => length === 1).flat();
    for (const { guest, seat } of pairs) if (guest) table.seat(guest, seat);
    for (const guest of singles)
      table.seat(
        guest,
        table.guests.findIndex((each) => !each),
      );
    for (const { team, profile } of table.people) {
      if (team) team.state = TeamState.plays;
      this.teams.delete(profile.uin);
    }
    table.open();
  }

  private computer(room: Room): Guest {
    const { draw } = this.house;
    const profile = computers[draw(0, computers.length - 1)];
    if (!profile) throw new Error('there are no computer players');
    const guest = new Guest(++this.lastGuest, profile, true);
    guest.purse.coins = room.stake * draw(3, 30) + draw(0, 99) * 10;
    return guest;
  }

  private nextTable(): number {
    do this.lastTable = (this.lastTable % MOST_TABLES) + 1;
    while (this.tables.has(this.lastTable));
    return this.lastTable;
  }
}
