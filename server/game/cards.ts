// What the rooms of this server tell beside the match itself.

import * as svr from '@/protocol/gamesvr';
import { TPrivateRoomReplayInfo } from '@/protocol/logic';
import type { ContentsOf } from '@/records';
import { answer, notice } from '../gateway/messages';
import type { Holdings } from './Bank';
import type { Guest } from './Guest';
import { type Message, unasked } from './Message';
import type { Table } from './Table';

const { TLV_TYPE: Type, GAME_EVENT_ID: Event, PLAYER_STATUS: Status } = svr;

/** One unit of those that end most messages: its type, and its record. */
export type Unit = ContentsOf<InstanceType<typeof svr.TTLVUNIT>>;
type RoomEvent = ContentsOf<InstanceType<typeof svr.TGameEvent>>;
type RoomInfo = ContentsOf<InstanceType<typeof TPrivateRoomReplayInfo>>;

/** A player's card; in a friends' room his own describes the room. */
export function card(guest: Guest, status: number, owns: Readonly<Holdings>, room?: RoomInfo): Unit {
  const { profile, table } = guest;
  const info = room ? new TPrivateRoomReplayInfo().fill(room).serializeToByteArray() : [];
  const fields = {
    PlayerID: guest.id,
    PlayerUin: profile.uin,
    PlayerStatus: status,
    TableID: table?.id ?? -1,
    SeatID: guest.seat,
    Nick: profile.name,
    Gender: profile.gender ?? 0,
    Money: owns.coins,
    ClientType: profile.clientType ?? 0,
    AccountType: profile.accountType ?? 0,
    HeadUrl: profile.portrait,
    Score: owns.experience,
    PlayerDetailTLV: {
      tlv: [svr.PLAYERDETAIL_TLV_TYPE.EN_PLAYERDETAIL_TLV_SOPLAYERINFO, { PlayerInfo: info }],
    },
  } as const;
  return { tlv: [Type.EM_DN_TLV_PLAYERDETAIL, fields] };
}

/** Where a player at a table stands. */
export function statusAt(table: Table, guest: Guest): number {
  if (table.live) return Status.E_PS_INGAME;
  return guest.canStart ? Status.E_PS_READY : Status.E_PS_SITDOWN;
}

export const tableCard = (table: Table, guest: Guest): Unit =>
  card(guest, statusAt(table, guest), table.holdings(guest));

const at = (table: Table) => ({ RoomID: table.room.id, TableID: table.id });

/** What happens in a room. */
export const events = {
  sits: (table: Table, guest: Guest): RoomEvent => ({
    ...at(table),
    EventID: Event.EGEID_SITDOWN,
    PlayerID: guest.id,
    SeatID: guest.seat,
    OtherInfo: [tableCard(table, guest)],
  }),

  stands: (table: Table, guest: Guest, seat: number): RoomEvent => ({
    ...at(table),
    EventID: Event.EGEID_STANDUP,
    PlayerID: guest.id,
    SeatID: seat,
  }),

  /** A player's link is gone; his seat stays his. */
  isAway: (table: Table, guest: Guest): RoomEvent => ({
    ...at(table),
    EventID: Event.EGEID_OFFLINE,
    PlayerID: guest.id,
    SeatID: guest.seat,
  }),

  isBack: (table: Table, guest: Guest): RoomEvent => ({
    ...events.sits(table, guest),
    EventID: Event.EGEID_RELOGIN,
  }),

  starts: (table: Table): RoomEvent => ({ ...at(table), EventID: Event.EGEID_GAME_START }),

  coins: (table: Table, guest: Guest): RoomEvent => ({
    ...at(table),
    EventID: Event.EGEID_MONEY_CHANGE,
    PlayerID: guest.id,
    SeatID: guest.seat,
    OtherInfo: [{ tlv: [Type.EM_DN_TLV_MONEY_CHANGE_INFO, { MoneyCurValue: table.holdings(guest).coins }] }],
  }),
};

export const roomNotice = (...happened: RoomEvent[]): Message =>
  unasked(new svr.CNotifyGameEvent2ClientBZQPara().fill({ GameEvent: happened }));

/** Tells a guest his seat and who the others are; the answer, if he has asked for a seat. */
export function seated(table: Table, guest: Guest, extra: Unit[] = []): Message {
  const others = table.guests.filter((other): other is Guest => other !== undefined && other !== guest);
  const told = new svr.CResponseSitDownBZQPara().fill({
    ...at(table),
    SeatID: guest.seat,
    TableSeatNum: table.guests.length,
    CurPlayerNum: others.length + 1,
    TLVInfo: [...others.map((other) => tableCard(table, other)), ...extra],
  });
  const { asking } = guest;
  guest.asking = undefined;
  return asking ? answer(asking, told) : notice(svr.MSGID_C2S_BZQ_SITDOWN, told);
}

/** Seconds until a friends' room closes, for who sits down in it. */
export const closingUnit = (LeftSecond: number): Unit => ({
  tlv: [Type.EM_DN_TLV_TARVO_PRIVATE_ROOM_INFO, { LeftSecond }],
});
