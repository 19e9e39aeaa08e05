// The whole table for who comes back to it.
import * as svr from '@/protocol/gamesvr';
import * as so from '@/protocol/logic';
import { tableCard, type Unit } from './cards';
import { FriendsRoom } from './FriendsRoom';
import type { Guest } from './Guest';
import type { LiveMatch } from './LiveMatch';
import { carried, Kind, type Match, NOBODY } from './match';
import { itemsOn, planesOf, roundItem, tails } from './notices';
import { bountyRates } from './Pot';
import type { Table } from './Table';

const { GS_SIT, GS_CAST, GS_MOVE, GS_SETTLE } = so.GAME_STATUS;
const { TLV_TYPE: Type } = svr;

/** What a seat does, by the numbers of the snapshot. */
const Seat = { sits: 2, ready: 3, plays: 4, watches: 5, wonAndLeft: 6, leftTeam: 7, left: 8, broke: 9 };

const statusIn = { roll: GS_CAST, undo: GS_MOVE, move: GS_MOVE, over: GS_SETTLE };

/** The place of who has none yet. */
const NO_PLACE = 4;
/** So many of a turn's rolls are told. */
const MOST_ROLLS = 6;

/** His own card first: the other seats are counted from it. */
export function snapshot(table: Table, guest: Guest): Unit[] {
  const others = table.guests.filter((other): other is Guest => other !== undefined && other !== guest);
  const seats = [...table.guests.keys()].filter((seat) => table.playerAt(seat));
  return [
    ...[guest, ...others].map((each) => tableCard(table, each)),
    roundUnit(table, guest),
    ...seats.map((seat) => seatUnit(table, seat, guest)),
  ];
}

/** A roll that can still be undone is known to the roller alone. */
function knownTo({ seat }: Guest, match: Match): Match {
  if (match.phase !== 'undo' || match.turn === seat) return match;
  return { ...match, phase: 'roll', thrown: undefined, faces: match.faces.slice(0, -1) };
}

function roundUnit(table: Table, guest: Guest): Unit {
  const { live, room, house, pot } = table;
  const { cost, reward, shares } = bountyRates(room);
  const { settings } = house;
  // Until the first turn is told the players sit.
  const match = live?.hasStarted ? knownTo(guest, live.match) : undefined;
  const isSmall = table.variant.stars !== undefined;
  const { capture, home, win } = isSmall ? settings.stars : { capture: 0, home: 0, win: 0 };
  const info = new so.TSoReplayRoundInfo().fill({
    CastSecond: settings.castSeconds,
    MoveSecond: settings.moveSeconds,
    MaxDullSecond: settings.dullSeconds,
    GameStatus: match ? statusIn[match.phase] : GS_SIT,
    OnTurn: match?.turn ?? NOBODY,
    LeftSecond: live?.secondsLeft() ?? 0,
    ItemPosInfo: itemsOn(match?.items ?? []),
    PreCastPoint: (match && live?.nextRollOf(guest.seat)) ?? [],
    Reserve0: Number(house.isDebug ?? false),
    Reserve1: Number(live?.isFirstOf(guest) ?? false),
    // The players of a finished match may ask for another.
    Reserve2: Number(!live && table.hasPlayed),
    Reserve3: capture,
    Reserve4: table instanceof FriendsRoom && !live ? table.secondsLeft : 0,
    Reserve5: home,
    Reserve6: room.stake,
    Reserve7: win,
    TLVInfo: [tails.reserve(cost, reward, ...shares, ...(pot?.pools ?? [0, 0]), 0, 0)],
  });
  const bytes = { ReplayInfo: info.serializeToByteArray() };
  return { tlv: [Type.EM_DN_TLV_TARVO_REPLAY_SO_ROUND_INFO, bytes] };
}

function seatUnit(table: Table, number: number, guest: Guest): Unit {
  const { live } = table;
  const present = table.guests[number];
  const player = present ?? table.playerAt(number);
  const match = live && knownTo(guest, live.match);
  const seat = match?.seats[number];
  const thrown = match?.turn === number ? match.thrown : undefined;
  const info = new so.TSoReplayPlayerInfo().fill({
    SeatID: number,
    PlayerStatus: live ? statusOf(table, live, number) : restingStatus(present),
    Rank: match ? placeOf(match, number) : NO_PLACE,
    NickName: player?.profile.name ?? '',
    HeadUrl: player?.profile.portrait ?? '',
    RoundItem: seat ? carried.map((kind) => roundItem(kind, seat.items[kind])) : [],
    CastPoint: match?.turn === number ? match.faces.slice(-MOST_ROLLS) : [],
    PlaneInfo: match ? planesOf(match, number) : {},
    HasPresent: Number(seat?.hasGift ?? false),
    Skin: { SeatID: number, Info: player?.skin ?? [] },
    Reserve0: Number(thrown?.item === Kind.double),
    Reserve1: Number(thrown?.item === Kind.control),
    Reserve2: seat?.captures ?? 0,
    Reserve3: seat?.losses ?? 0,
    Reserve4: player?.profile.accountType ?? 0,
    Reserve5: player?.profile.clientType ?? 0,
    Reserve6: player?.id ?? 0,
    Reserve7: player?.profile.uin ?? 0,
    // What he has left, too: the answer to his last purchase may be lost.
    TLVInfo:
      live && number === guest.seat
        ? [live.storeOf(number), live.undoOf(number), tails.owned(table.holdings(guest))]
        : [],
  });
  const bytes = { SeatID: number, ReplayInfo: info.serializeToByteArray() };
  return { tlv: [Type.EM_DN_TLV_TARVO_REPLAY_SO_PLAYER_INFO, bytes] };
}

/** From 0. Those who have dropped out have the last places. */
function placeOf({ winners, losers, seats }: Match, seat: number): number {
  if (winners.includes(seat)) return winners.indexOf(seat);
  return losers.includes(seat) ? seats.length - 1 - losers.indexOf(seat) : NO_PLACE;
}

/** Between two matches. Who has left is still part of the result. */
function restingStatus(present?: Guest): number {
  if (!present) return Seat.left;
  return present.canStart ? Seat.ready : Seat.sits;
}

function statusOf(table: Table, { match, variant }: LiveMatch, seat: number): number {
  const isHere = table.guests[seat] !== undefined;
  switch (match.seats[seat]?.state) {
    case 'won':
      return isHere ? Seat.watches : Seat.wonAndLeft;
    case 'broke':
      return isHere ? Seat.broke : Seat.left;
    case 'plays':
      return isHere || !variant.hasTeams ? Seat.plays : Seat.leftTeam;
    default:
      return Seat.left;
  }
}
