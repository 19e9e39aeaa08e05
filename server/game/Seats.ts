import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import type { QvStruct } from '@/records';
import { answer, type Incoming, notice } from '../gateway/messages';
import { type Computer, computers, experienceOf, isNewcomer, peersOf } from './computers';
import type { FriendsRoom } from './FriendsRoom';
import { FriendsRooms } from './FriendsRooms';
import { Guest } from './Guest';
import type { House } from './House';
import { Matching, type Party } from './Matching';
import { Mode, type Room, variantOf } from './rooms';
import { StakeTable } from './StakeTable';
import type { Table } from './Table';
import { TeamState } from './Team';
import { Teams } from './Teams';

const {
  ERR_SITDOWN_LACK_DONNER: tooPoor,
  ERR_SITDOWN_EXCEED_DONNER: tooRich,
  ERR_SITDOWN_SEAT_NOT_FREE: stillPlays,
  ERR_SITDOWN_FIND_NO_TABLE: noTable,
  ERR_SITDOWN_NOT_RIGHT_STATE: notReady,
  ERR_SITDOWN_RECOMMEND_OTHER_SCENE: otherStake,
  ERR_LOGIN_PLAY_PUNISH: banned,
  ERR_TABLE_READY_LACK_DONNER: tooPoorAgain,
  ERR_TABLE_READY_EXCEED_DONNER: tooRichAgain,
  ERR_APPOINTMENT_NO_FREE_SEAT: hasBegun,
  ERR_APPOINTMENT_PLAYER_NUM_IS_FULL: isTaken,
  ERR_APPOINTMENT_ROOM_IS_ENDED: hasClosed,
} = GameSvrErrorCode;

/** The seat that somebody wishes for. */
interface Wish {
  room: Room | undefined;
  isWithFriends: boolean;
  /** Their room, while it is open. */
  friends: FriendsRoom | undefined;
  /** The stake that he has seen. */
  agreed: number | undefined;
}

/** Who sits where, and who waits for a seat. */
export class Seats {
  private readonly tables = new Map<number, Table>();
  private readonly friendsRooms: FriendsRooms;
  readonly teams: Teams;
  private readonly matching: Matching;
  private lastTable = 0;
  /** They sit down in turn, so that those at one table differ. */
  private seatedComputers = 0;

  constructor(
    private readonly house: House,
    private readonly isBanned: (uin: number) => boolean,
    private readonly nextGuestId: () => number,
  ) {
    this.teams = new Teams(house, (guest) => this.standUp(guest));
    this.friendsRooms = new FriendsRooms(
      house,
      () => this.nextTable(),
      (table) => this.tables.delete(table.id),
    );
    this.matching = new Matching(
      house,
      (room, parties) => this.seat(room, parties),
      (room, company) => this.computer(room, company),
    );
  }

  /** Somebody still plays. */
  get isBusy(): boolean {
    return [...this.tables.values()].some(({ live, people }) => live && people.length > 0);
  }

  isWaiting(guest: Guest): boolean {
    return this.matching.isWaiting(guest);
  }

  /** Others wait for him, or he for them. */
  isWanted(guest: Guest): boolean {
    return Boolean(guest.table ?? guest.team) || this.isWaiting(guest);
  }

  openFriendsRoom(...wish: Parameters<FriendsRooms['create']>): FriendsRoom | undefined {
    const table = this.friendsRooms.create(...wish);
    if (table) this.tables.set(table.id, table);
    return table;
  }

  friendsRoom(...by: Parameters<FriendsRooms['find']>): FriendsRoom | undefined {
    return this.friendsRooms.find(...by);
  }

  /** He gives up his seat, his team and his wish for a seat. */
  standUp(guest: Guest): void {
    guest.asking = undefined;
    this.teams.leave(guest);
    this.leaveSeat(guest);
  }

  private leaveSeat(guest: Guest): void {
    this.matching.remove(guest);
    guest.table?.leave(guest);
  }

  /** Answered when the table is full; friends get their seat at once. */
  sitDown(guest: Guest, message: Incoming): QvStruct | undefined {
    const wish = this.wishOf(guest, message);
    const { room, friends } = wish;
    const code = this.refusalOf(guest, wish);
    if (!room || code) {
      const Jeton = room?.stake ?? 0;
      const now = { tlv: [svr.TLV_TYPE.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP, { Jeton }] } as const;
      const told = new svr.CResponseSitDownBZQPara().fill({ ResultID: code });
      return code === otherStake ? told.fill({ TLVInfo: [now] }) : told;
    }
    guest.asking = message;
    // Who waits for opponents keeps his place among those who do, and his team, too.
    if (!friends && this.isWaiting(guest)) return undefined;
    // A seat among friends takes the place of whatever he has wished before.
    if (friends) this.teams.leave(guest);
    if (guest.table !== friends) this.leaveSeat(guest);
    if (friends) friends.join(guest);
    else this.findOpponents(guest, room);
    return undefined;
  }

  private wishOf(guest: Guest, message: Incoming): Wish {
    const { TLVInfo } = message.read(svr.CRequestSitDownBZQPara);
    const key = svr.unitOf(TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_APPOINTMENT_KEY);
    if (key) guest.friends = Number(key.DateInfo.DateStr.tvalue);
    const isWithFriends = key !== undefined || guest.room?.mode === Mode.friends;
    const friends = isWithFriends ? this.friendsRooms.find(guest.friends, guest.profile.uin) : undefined;
    const room = friends?.room ?? guest.team?.room ?? (guest.room && this.house.rooms.now(guest.room));
    const shown = svr.unitOf(TLVInfo.tvalue, svr.TLV_TYPE.EM_UP_TLV_TEAMUP_CHANGE_JETON_REQ);
    // Among friends the owner has chosen it: who names no stake has said yes to none.
    const unnamed = friends && friends !== guest.table ? 0 : room?.stake;
    // A team may play for less than its owner has seen, not for more: a poorer partner may have left as it began to search.
    const team = svr.unitOf(TLVInfo.tvalue, svr.TLV_TYPE.EM_UPDN_TLV_TEAM_ROOM_INFO);
    const most = team && room ? Math.min(team.Jeton.tvalue, room.stake) : unnamed;
    return { room, isWithFriends, friends, agreed: shown?.Jeton.tvalue ?? most };
  }

  /** Why somebody gets no seat; 0 when he gets one. */
  private refusalOf(guest: Guest, { room, isWithFriends, friends, agreed }: Wish): number {
    const { table, seat } = guest;
    // A seat in a running match is given up by standing up, never by a second wish.
    if (table?.live?.match.seats[seat]?.state === 'plays') return stillPlays;
    if (this.house.isClosing) return noTable;
    if (isWithFriends && !friends) return hasClosed;
    if (!room) return noTable;
    if (friends?.isFull && table !== friends) return friends.live ? hasBegun : isTaken;
    if (friends && table !== friends && friends.isWearyOf(guest)) return notReady;
    if (agreed !== room.stake) return otherStake;
    return this.stakeRefusalOf(guest, room);
  }

  /** Why somebody may not play for a stake; 0 when he may. */
  private stakeRefusalOf({ profile: { uin } }: Guest, room: Room): number {
    if (this.isBanned(uin)) return banned;
    const { coins } = this.house.bank.of(uin);
    if (coins < room.stake) return tooPoor;
    return coins > room.mostCoins ? tooRich : 0;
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

  /** He wants another match where he sits. */
  ready(guest: Guest, message: Incoming): undefined {
    const { table } = guest;
    const code = table ? this.stakeRefusalOf(guest, table.room) : 0;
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
    const table = new StakeTable(id, room, variant, this.house, closed, () => this.newcomerAt(table));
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

  /** Somebody for a free seat at a table that stands: who waits for one, or a computer player. */
  private newcomerAt(table: Table): Guest | undefined {
    const { room, people } = table;
    const waiting = this.matching.takeOne(room);
    if (!waiting) return this.house.settings.areComputersOn ? this.computer(room, people) : undefined;
    const code = this.lateRefusalOf(waiting, room);
    if (code) {
      this.refuse(waiting, code);
      return this.newcomerAt(table);
    }
    if (waiting.team) this.teams.close(waiting.team);
    return waiting;
  }

  /** While he waited somebody may have spent his stake, or been banned. */
  private lateRefusalOf(guest: Guest, room: Room): number {
    const code = guest.isComputer ? 0 : this.stakeRefusalOf(guest, room);
    return code === tooPoor || code === banned ? code : 0;
  }

  /** Who may not play any more is told so. Then the others wait on, and his partner for another one. */
  private sendAway(room: Room, parties: readonly Party[]): boolean {
    const refusals = new Map<Guest, number>();
    for (const guest of parties.flat()) {
      const code = this.lateRefusalOf(guest, room);
      if (code) refusals.set(guest, code);
    }
    if (refusals.size === 0) return false;
    for (const [guest, code] of refusals) this.refuse(guest, code);
    for (const party of parties) {
      if (!party.some((guest) => refusals.has(guest) || guest.isComputer)) this.matching.add(room, party);
    }
    return true;
  }

  /** He has waited for nothing; a partner without having asked. */
  private refuse(guest: Guest, ResultID: number): void {
    const told = new svr.CResponseSitDownBZQPara().fill({ ResultID });
    if (guest.asking) guest.send(answer(guest.asking, told));
    else if (guest.team) guest.send(notice(svr.MSGID_C2S_BZQ_SITDOWN, told));
    this.standUp(guest);
  }

  /** The next computer player who looks like nobody else there; for a newcomer one of about his level. */
  computer(room: Room, company: readonly Guest[]): Guest {
    const { draw, bank } = this.house;
    const owned = company.filter(({ isComputer }) => !isComputer).map(({ profile }) => bank.of(profile.uin));
    const newcomer = owned.find((holdings) => isNewcomer(holdings, room));
    const among = newcomer ? peersOf(newcomer.experience) : computers;
    const faces = company.map(({ profile }) => profile.portrait);
    let profile: Computer;
    do profile = among[this.seatedComputers++ % among.length] as Computer;
    while (faces.includes(profile.portrait));
    const guest = new Guest(this.nextGuestId(), profile, true);
    guest.purse.coins = room.stake * draw(3, 30) + draw(0, 99) * 10;
    guest.purse.experience = experienceOf(profile.uin);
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
