// What the players of a match are told, record by record.

import { Goods } from '@/protocol/goods';
import * as so from '@/protocol/logic';
import type { ContentsOf } from '@/records';
import type { Holdings } from './Bank';
import { BASE } from './boards';
import { type Message, matchNotice } from './Message';
import { type ItemAt, isHome, isShielded, Kind, type Match, NOBODY } from './match';
import type { Happening } from './play';
import type { TableSettings } from './settings';
import type { Hit } from './squares';

const { TARVO_MSG_NOTIFY_TYPE: Notice, GAME_EVENT_TYPE: Event, TLV_TYPE: Tail } = so;

type Unit = ContentsOf<InstanceType<typeof so.TSOTLVUNIT>>;
type GameEvent = ContentsOf<InstanceType<typeof so.TTarvoGameEvent>>;
type Item = ContentsOf<InstanceType<typeof so.TRoundItem>>;
type Moved = Extract<Happening, { type: 'moved' }>;
type Rolled = Extract<Happening, { type: 'rolled' }>;

/** The kind of currency that cards are. */
const CARDS = 1;

/** What hangs at the end of a notice. */
export const tails = {
  reserve: (...values: number[]): Unit => {
    const fields = Object.fromEntries(values.map((value, index) => [`Reserve${index}`, value]));
    return { Value: [Tail.EM_DOWN_TLV_RESERVE_FIELD, fields] };
  },

  store(left: Record<number, number>, { store: { prices } }: TableSettings): Unit {
    const items = Object.entries(left).map(([kind, RemainNum]) => ({
      ID: Number(kind),
      Num: 1,
      PayType: CARDS,
      RemainNum,
      LimitNum: prices.length,
      PriceList: prices,
    }));
    return { Value: [Tail.EM_DOWN_TLV_GAME_STORE_INFO, { StoreItems: items }] };
  },

  undo: (fields: ContentsOf<InstanceType<typeof so.TDownRecallReCast>>): Unit => ({
    Value: [Tail.EM_DOWN_TLV_RECALL_RECAST, fields],
  }),

  /** What a player has to pay with during a match. */
  owned({ gems, cards }: Pick<Holdings, 'gems' | 'cards'>): Unit {
    const ItemInfo = [
      { ItemID: Goods.gems, ItemNum: gems },
      { ItemID: Goods.itemCards, ItemNum: cards },
    ];
    return { Value: [Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO, { ItemInfo }] };
  },

  start(match: Match, { stars }: TableSettings): Unit {
    const seats = match.seats.map(({ tokens, items }) => ({
      PlaneInfo: tokens.flatMap((at, PlaneID) => (at === BASE ? [] : { PlaneID, StartIndex: at })),
      ItemInfo: Object.entries(items).map(([kind, StartNum]) => ({ ItemID: Number(kind), StartNum })),
    }));
    const scores = { KickScore: stars.capture, FinishScore: stars.home, WinSettleScore: stars.win };
    return { Value: [Tail.EM_DOWN_TLV_GAME_START_INFO, { PlayerInfo: seats, ...scores }] };
  },

  closesIn: (LeftSecond: number): Unit => ({
    Value: [Tail.EM_DOWN_TLV_PRIVATE_ROOM_RESTART_INFO, { LeftSecond }],
  }),

  token: (Token: string): Unit => ({ Value: [Tail.EM_DOWN_TLV_SETTLE_AD_INFO, { Token }] }),
};

export const itemsOn = (items: readonly ItemAt[]) =>
  items.map(({ square, kind }) => ({ ItemPos: square, ItemID: kind }));

/** An item with the face that goes with it. */
function dataOf(kind: Kind, face: number): Item['RoundItemData'] {
  if (kind === Kind.lucky) return [Kind.lucky, { LuckyNum: face }];
  if (kind === Kind.shield) return [Kind.shield, {}];
  return [kind, { Point: face }];
}

export const roundItem = (kind: Kind, count: number, face = 0): Item => ({
  Num: count,
  RoundItemData: dataOf(kind, face),
});

/** A seat's tokens: where they are, and whether they are shielded. */
export function planesOf(match: Match, number: number) {
  const seat = match.seats[number];
  const tokens = seat && seat.state !== 'empty' ? seat.tokens : [];
  return {
    PlaneStatus: tokens.map((at) => (at === BASE ? 0 : isHome(match, at) ? 2 : 1)),
    PlanePosIndex: tokens.map((at) => Math.max(0, at)),
    PlaneBuf: tokens.map((_, index) => Number(index === 0 && isShielded(match, number))),
  };
}

const planes = (match: Match) => match.seats.map((_, seat) => planesOf(match, seat));

/** Coins that a capture has moved. */
export interface Bounty {
  victim: number;
  /** What the victim has now; absent when it could not pay. */
  left?: number;
}

const MOST_COINS = 2 ** 31 - 1;

/** What the receiver will roll, now that it is his turn to. */
export const nextRoll = (SeatID: number, Point: number) =>
  matchNotice(Notice.CMD_NOTIFY_RECAST_RESULT, so.TCMD_NOTIFY_RECAST_RESULT, { SeatID, Point });

export function rolled(event: Rolled, tail: Unit[] = []): Message {
  const { item, face } = event;
  const used = item && {
    Event: [Event.EVENT_TYPE_ROUND_ITEM, { RoundItemData: dataOf(item, face) }] as const,
  };
  return matchNotice(Notice.CMD_NOTIFY_CAST_RESULT, so.TCMD_NOTIFY_CAST_RESULT, {
    SeatID: event.seat,
    Point: face,
    SkipReason: event.skip,
    NextTurn: event.next,
    Event: used ? [used] : [],
    TLVInfo: tail,
  });
}

export const launched = (event: Extract<Happening, { type: 'launched' }>, match: Match) =>
  matchNotice(Notice.CMD_NOTIFY_TAKE_OFF_RESULT, so.TCMD_NOTIFY_TAKE_OFF_RESULT, {
    SeatID: event.seat,
    PlaneID: event.token,
    NextTurn: event.next,
    PlaneInfo: planes(match),
  });

export const moved = (event: Moved, match: Match, bounties: readonly Bounty[]) =>
  matchNotice(Notice.CMD_NOTIFY_MOVE_RESULT, so.TCMD_NOTIFY_MOVE_RESULT, {
    SeatID: event.seat,
    PlaneID: event.token,
    Step: event.steps,
    CurPosIndex: event.index,
    NextTurn: event.next,
    HasWin: Number(match.winners.includes(event.owner)),
    PlaneInfo: planes(match),
    Event: [...eventsOf(event, bounties)].map((told) => ({ Event: told })),
  });

/** In the order in which the game shows them. */
function* eventsOf(event: Moved, bounties: readonly Bounty[]): Generator<NonNullable<GameEvent['Event']>> {
  const { seat, picked, placed, shielded, captured, face } = event;
  if (event.isHome) yield [Event.EVENT_TYPE_FINISH, { SeatID: event.owner, PlaneID: event.token }];
  if (picked) yield [Event.EVENT_TYPE_PICK, { SeatID: seat, Item: [roundItem(picked, 1, face)] }];
  if (placed) yield [Event.EVENT_TYPE_GEN_ITEM, { ItemPosInfo: itemsOn([placed]) }];
  if (shielded.length > 0) yield [Event.EVENT_TYPE_AVOID_KICK, { AvoidKickPlayer: shielded.map(tokensOf) }];
  if (captured.length > 0) yield [Event.EVENT_TYPE_KICK, { KickPlayer: captured.map(tokensOf) }];
  if (bounties.length === 0) return;
  const paid = bounties.map(({ victim, left }) => ({
    KickPlayer: seat,
    KickedPlayer: victim,
    CostResult: Number(left === undefined),
    AfterBean: Math.min(left ?? 0, MOST_COINS),
  }));
  yield [Event.EVENT_TYPE_KICK_BEAN, { KickBean: paid }];
}

const tokensOf = ({ seat, tokens }: Hit) => ({ SeatID: seat, PlaneID: tokens });

/** A refused action; only who asked for it hears of it. */
export const refused = {
  roll: (SeatID: number, Result: number) =>
    matchNotice(Notice.CMD_NOTIFY_CAST_RESULT, so.TCMD_NOTIFY_CAST_RESULT, { Result, SeatID }),
  launch: (SeatID: number, Result: number) =>
    matchNotice(Notice.CMD_NOTIFY_TAKE_OFF_RESULT, so.TCMD_NOTIFY_TAKE_OFF_RESULT, { Result, SeatID }),
  move: (SeatID: number, Result: number) =>
    matchNotice(Notice.CMD_NOTIFY_MOVE_RESULT, so.TCMD_NOTIFY_MOVE_RESULT, {
      Result,
      SeatID,
      NextTurn: NOBODY,
    }),
};

export const autoPlay = (SeatID: number, isOn: boolean) =>
  matchNotice(Notice.CMD_NOTIFY_TRUST, so.TCMD_NOTIFY_TRUST, { SeatID, Trust: Number(isOn) });

export const shieldEnds = (SeatID: number) =>
  matchNotice(Notice.CMD_NOTIFY_ROUND_ITEM_CHANGE, so.TCMD_NOTIFY_ROUND_ITEM_CHANGE, {
    SeatID,
    RoundItem: [roundItem(Kind.shield, 0)],
  });

/** A shield is up; with a code it is not. */
export const shieldUp = (SeatID: number, Result = 0) =>
  matchNotice(Notice.CMD_NOTIFY_USE_ROUND_ITEM, so.TCMD_NOTIFY_USE_ROUND_ITEM, {
    Result,
    SeatID,
    RoundItem: roundItem(Kind.shield, 1),
  });

export const gift = (SeatID: number, kinds: readonly number[], Result = 0) =>
  matchNotice(Notice.CMD_NOTIFY_PRESENT_ITEM, so.TCMD_NOTIFY_PRESENT_ITEM, {
    Result,
    SeatID,
    Item: kinds.map((ItemID) => ({ ItemID, ItemNum: 1 })),
  });

export const bought = (SeatID: number, RemainNum: number, Result = 0) =>
  matchNotice(Notice.CMD_NOTIFY_BUY_ITEM_RESULT, so.TCMD_NOTIFY_BUY_ITEM_RESULT, {
    Result,
    SeatID,
    RemainNum,
  });

export const exited = (event: Extract<Happening, { type: 'left' }>, rank: number) =>
  matchNotice(Notice.CMD_NOTIFY_PLAYER_EXIT, so.TCMD_NOTIFY_PLAYER_EXIT, {
    SeatID: event.seat,
    Rank: rank,
    NextTurn: event.next,
    IsOnTurnChange: Number(event.wasOnTurn),
  });

export const ready = (SeatID: number, closesIn?: number) =>
  matchNotice(Notice.CMD_NOTIFY_USER_READY, so.TCMD_NOTIFY_USER_READY, {
    SeatID,
    TLVInfo: closesIn === undefined ? [] : [tails.closesIn(closesIn)],
  });

export const replaced = (SeatID: number) =>
  matchNotice(Notice.CMD_NOTIFY_KICK_PLAYER, so.TCMD_NOTIFY_KICK_PLAYER, { SeatID });

export const roomStarts = () => matchNotice(Notice.CMD_NOTIFY_START_GAME, so.TCMD_NOTIFY_START_GAME, {});

export const roomCloses = () =>
  matchNotice(Notice.CMD_NOTIFY_PRIVATE_ROOM_CLOSE, so.TCMD_NOTIFY_PRIVATE_ROOM_CLOSE, {});

export const skins = (worn: readonly { seat: number; skin: Uint8Array }[]) =>
  matchNotice(Notice.CMD_NOTIFY_PLAYER_SKIN_INFO, so.TCMD_NOTIFY_PLAYER_SKIN_INFO, {
    Skin: worn.map(({ seat, skin }) => ({ SeatID: seat, Info: skin })),
  });

/** A computer player throws one of the gifts that players give each other. */
export const toss = (SeatID: number, DstSeatID: number, ID: number) =>
  matchNotice(Notice.CMD_NOTIFY_USE_MAGIC_EMOJI, so.TCMD_NOTIFY_USE_MAGIC_EMOJI, { SeatID, DstSeatID, ID });

/** The kind of talk that an emoji is. */
const EMOJI = 2;

/** A computer player shows an emoji. */
export const emoji = (seat: number, TalkID: number) =>
  matchNotice(Notice.CMD_NOTIFY_PLAYER_TALK, so.TCMD_NOTIFY_PLAYER_TALK, {
    SeatID: seat,
    DstSeatID: seat,
    Type: EMOJI,
    TalkID,
  });
