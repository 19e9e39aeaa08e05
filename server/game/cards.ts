// What the rooms of this server tell beside the match itself.

import * as svr from '@/protocol/gamesvr';
import { TPrivateRoomReplayInfo } from '@/protocol/logic';
import { answer, notice } from '../gateway/messages';
import type { Guest } from './Guest';
import { type Message, unasked } from './Message';
import type { Table } from './Table';

const { TLV_TYPE: Unit, GAME_EVENT_ID: Event, PLAYER_STATUS: Status } = svr;

type TLV = InstanceType<typeof svr.TTLVUNIT>;

/** A unit of a type, and its record to be filled. */
export function unit<const Type extends number>(type: Type) {
  const made = new svr.TTLVUNIT();
  return { made, record: made.tlv.setSelectedTypeXerl(type) };
}

/** A player's card. `coins` are those of his account. */
export function card(guest: Guest, status: number, coins: number, experience: number): TLV {
  const { profile, table } = guest;
  const { made, record } = unit(Unit.EM_DN_TLV_PLAYERDETAIL);
  record.fill({
    PlayerID: guest.id,
    PlayerUin: profile.uin,
    PlayerStatus: status,
    TableID: table?.id ?? -1,
    SeatID: guest.seat,
    Nick: profile.name,
    Gender: profile.gender ?? 0,
    Money: coins,
    OpenID: profile.openId ?? '',
    ClientType: profile.clientType ?? 0,
    AccountType: profile.accountType ?? 0,
    HeadUrl: profile.portrait,
    Score: experience,
  });
  // Ordinary rooms have nothing to add, but the card ends with the place for it.
  record.PlayerDetailTLV.tlv.setSelectedTypeXerl(svr.PLAYERDETAIL_TLV_TYPE.EN_PLAYERDETAIL_TLV_SOPLAYERINFO);
  return made;
}

/** Where a player at a table stands. */
export function statusAt(table: Table, guest: Guest): number {
  if (table.live) return Status.E_PS_INGAME;
  return guest.isReady ? Status.E_PS_READY : Status.E_PS_SITDOWN;
}

export function tableCard(table: Table, guest: Guest): TLV {
  const { coins, experience } = table.holdings(guest);
  return card(guest, statusAt(table, guest), coins, experience);
}

function event(table: Table, fields: Parameters<InstanceType<typeof svr.TGameEvent>['fill']>[0]): Message {
  const told = new svr.TGameEvent().fill({ RoomID: table.room.id, TableID: table.id, ...fields });
  return unasked(new svr.CNotifyGameEvent2ClientBZQPara().fill({ GameEvent: [told] }));
}

export const events = {
  sits: (table: Table, guest: Guest) =>
    event(table, {
      EventID: Event.EGEID_SITDOWN,
      PlayerID: guest.id,
      SeatID: guest.seat,
      OtherInfo: [tableCard(table, guest)],
    }),

  stands: (table: Table, guest: Guest, seat: number) =>
    event(table, { EventID: Event.EGEID_STANDUP, PlayerID: guest.id, SeatID: seat }),

  starts: (table: Table) => event(table, { EventID: Event.EGEID_GAME_START }),

  coins(table: Table, guest: Guest): Message {
    const { made, record } = unit(Unit.EM_DN_TLV_MONEY_CHANGE_INFO);
    record.fill({ MoneyCurValue: table.holdings(guest).coins });
    return event(table, {
      EventID: Event.EGEID_MONEY_CHANGE,
      PlayerID: guest.id,
      SeatID: guest.seat,
      OtherInfo: [made],
    });
  },
};

/** Tells a guest his seat and who the others are; the answer, if he has asked for a seat. */
export function seated(table: Table, guest: Guest, extra: TLV[] = []): Message {
  const others = table.guests.filter((other): other is Guest => other !== undefined && other !== guest);
  const told = new svr.CResponseSitDownBZQPara().fill({
    RoomID: table.room.id,
    TableID: table.id,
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
export function closingUnit(seconds: number): TLV {
  const { made, record } = unit(Unit.EM_DN_TLV_TARVO_PRIVATE_ROOM_INFO);
  record.fill({ LeftSecond: seconds });
  return made;
}

/** Describes a friends' room on its player's own card. */
export function withRoom(
  made: TLV,
  room: Parameters<InstanceType<typeof TPrivateRoomReplayInfo>['fill']>[0],
) {
  const { tlv } = made.tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_PLAYERDETAIL).PlayerDetailTLV;
  const info = tlv.getSelectedTypeXerl(svr.PLAYERDETAIL_TLV_TYPE.EN_PLAYERDETAIL_TLV_SOPLAYERINFO);
  info.fill({ PlayerInfo: new TPrivateRoomReplayInfo().fill(room).serializeToByteArray() });
  return made;
}
