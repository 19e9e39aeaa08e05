// What the players of a match are told, record by record.
import * as so from '@/protocol/logic';
import { BASE } from './boards';
import { type Message, matchNotice } from './Message';
import { type ItemAt, isHome, Kind, type Match, NOBODY } from './match';
import type { Happening } from './play';
import type { TableSettings } from './settings';
import type { Hit } from './squares';

const { TARVO_MSG_NOTIFY_TYPE: Notice, GAME_EVENT_TYPE: Event, TLV_TYPE: Tail } = so;

type Unit = InstanceType<typeof so.TSOTLVUNIT>;
type GameEvent = InstanceType<typeof so.TTarvoGameEvent>;

/** What hangs at the end of a notice. */
export const tails = {
  reserve(...values: number[]): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_RESERVE_FIELD });
    const fields = Object.fromEntries(values.map((value, index) => [`Reserve${index}`, value]));
    unit.Value.ReserveField.fill(fields);
    return unit;
  },

  store(left: Record<number, number>, { store }: TableSettings): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_GAME_STORE_INFO });
    const items = Object.entries(left).map(([kind, RemainNum]) =>
      new so.TStoreItem().fill({
        ID: Number(kind),
        Num: 1,
        PayType: CARDS,
        RemainNum,
        LimitNum: store.prices.length,
        PriceList: store.prices,
      }),
    );
    unit.Value.GameStoreInfo.fill({ StoreItems: items });
    return unit;
  },

  undo(fields: Parameters<InstanceType<typeof so.TDownRecallReCast>['fill']>[0]): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_RECALL_RECAST });
    unit.Value.DownRecallRecast.fill(fields);
    return unit;
  },

  gems(count: number): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO });
    const gems = new so.TItemInfo().fill({ ItemID: GEMS, ItemNum: count });
    unit.Value.PlayerItemInfo.fill({ ItemInfo: [gems] });
    return unit;
  },

  start(match: Match, { stars }: TableSettings): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_GAME_START_INFO });
    const seats = match.seats.map(({ tokens, items }) =>
      new so.TPlayerStartInfo().fill({
        PlaneInfo: tokens.flatMap((at, PlaneID) =>
          at === BASE ? [] : new so.TPlaneStartInfo().fill({ PlaneID, StartIndex: at }),
        ),
        ItemInfo: Object.entries(items).map(([kind, StartNum]) =>
          new so.TItemStartInfo().fill({ ItemID: Number(kind), StartNum }),
        ),
      }),
    );
    unit.Value.GameStartInfo.fill({
      PlayerInfo: seats,
      KickScore: stars.capture,
      FinishScore: stars.home,
      WinSettleScore: stars.win,
    });
    return unit;
  },

  closesIn(seconds: number): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_PRIVATE_ROOM_RESTART_INFO });
    unit.Value.ReStartInfo.fill({ LeftSecond: seconds });
    return unit;
  },

  token(token: string): Unit {
    const unit = new so.TSOTLVUNIT().fill({ Type: Tail.EM_DOWN_TLV_SETTLE_AD_INFO });
    unit.Value.SettleADInfo.fill({ Token: token });
    return unit;
  },
};

/** The kind of currency that cards are. */
const CARDS = 1;
const GEMS = 452042001;

export const itemsOn = (items: readonly ItemAt[]) =>
  items.map(({ square, kind }) => new so.TItemPosInfo().fill({ ItemPos: square, ItemID: kind }));

export function roundItem(kind: Kind, count: number, face = 0) {
  const item = new so.TRoundItem().fill({ ID: kind, Num: count });
  if (kind === Kind.lucky) item.RoundItemData.LuckyNumData.fill({ LuckyNum: face });
  else if (kind === Kind.double) item.RoundItemData.DoubleCastData.fill({ Point: face });
  else if (kind === Kind.control) item.RoundItemData.ControlCastData.fill({ Point: face });
  return item;
}

/** Every seat's tokens: where they are, and whether a shield is up. */
export function planes(match: Match) {
  return match.seats.map((seat) => {
    const tokens = seat.state === 'empty' ? [] : seat.tokens;
    return new so.TPlaneInfo().fill({
      PlaneStatus: tokens.map((at) => (at === BASE ? 0 : isHome(match, at) ? 2 : 1)),
      PlanePosIndex: tokens.map((at) => Math.max(0, at)),
      PlaneBuf: tokens.map((_, index) => Number(seat.isShielded && index === 0)),
    });
  });
}

/** Coins that a capture has moved. */
export interface Bounty {
  victim: number;
  /** What the victim has now; absent when it could not pay. */
  left?: number;
}

const MOST_COINS = 2 ** 31 - 1;

export function rolled(
  event: Extract<Happening, { type: 'rolled' }>,
  extra: { coming?: number[]; tail?: Unit[] } = {},
): Message {
  const { item, face } = event;
  const events: GameEvent[] = [];
  if (item) {
    const used = new so.TTarvoGameEvent().fill({ Type: Event.EVENT_TYPE_ROUND_ITEM });
    const data = used.Event.RoundItemEvent.fill({ ID: item }).RoundItemData;
    if (item === Kind.double) data.DoubleCastData.fill({ Point: face });
    else if (item === Kind.control) data.ControlCastData.fill({ Point: face });
    events.push(used);
  }
  return matchNotice(
    Notice.CMD_NOTIFY_CAST_RESULT,
    new so.TCMD_NOTIFY_CAST_RESULT().fill({
      SeatID: event.seat,
      Point: face,
      SkipReason: event.skip,
      NextTurn: event.next,
      PreCastPoint: extra.coming ?? [],
      Event: events,
      TLVInfo: extra.tail ?? [],
    }),
  );
}

export function launched(event: Extract<Happening, { type: 'launched' }>, match: Match): Message {
  return matchNotice(
    Notice.CMD_NOTIFY_TAKE_OFF_RESULT,
    new so.TCMD_NOTIFY_TAKE_OFF_RESULT().fill({
      SeatID: event.seat,
      PlaneID: event.token,
      NextTurn: event.next,
      PlaneInfo: planes(match),
    }),
  );
}

export function moved(
  event: Extract<Happening, { type: 'moved' }>,
  match: Match,
  bounties: readonly Bounty[],
): Message {
  return matchNotice(
    Notice.CMD_NOTIFY_MOVE_RESULT,
    new so.TCMD_NOTIFY_MOVE_RESULT().fill({
      SeatID: event.seat,
      PlaneID: event.token,
      Step: event.steps,
      CurPosIndex: event.index,
      NextTurn: event.next,
      HasWin: Number(match.winners.includes(event.owner)),
      PlayerNum: match.seats.length,
      PlaneInfo: planes(match),
      Event: eventsOf(event, bounties),
    }),
  );
}

/** In the order in which the game shows them. */
function eventsOf(event: Extract<Happening, { type: 'moved' }>, bounties: readonly Bounty[]): GameEvent[] {
  const events: GameEvent[] = [];
  const add = (type: number) => {
    const added = new so.TTarvoGameEvent().fill({ Type: type });
    events.push(added);
    return added.Event;
  };
  const { seat, picked, placed, shielded, captured, face } = event;
  if (event.isHome)
    add(Event.EVENT_TYPE_FINISH).FinishEvent.fill({ SeatID: event.owner, PlaneID: event.token });
  if (picked) {
    const item = roundItem(picked, 1, face);
    add(Event.EVENT_TYPE_PICK).PickEvent.fill({ SeatID: seat, Item: [item] });
  }
  if (placed) add(Event.EVENT_TYPE_GEN_ITEM).GenItemEvent.fill({ ItemPosInfo: itemsOn([placed]) });
  if (shielded.length > 0) {
    const saved = shielded.map((hit) => new so.TAvoidKickPlayer().fill(tokensOf(hit)));
    add(Event.EVENT_TYPE_AVOID_KICK).AvoidKickEvent.fill({ AvoidKickPlayer: saved });
  }
  if (captured.length > 0) {
    const lost = captured.map((hit) => new so.TKickPlayer().fill(tokensOf(hit)));
    add(Event.EVENT_TYPE_KICK).KickEvent.fill({ KickPlayer: lost });
  }
  if (bounties.length > 0) {
    const paid = bounties.map(({ victim, left }) =>
      new so.TKickBean().fill({
        KickPlayer: seat,
        KickedPlayer: victim,
        CostResult: Number(left === undefined),
        AfterBean: Math.min(left ?? 0, MOST_COINS),
      }),
    );
    add(Event.EVENT_TYPE_KICK_BEAN).KickBeanEvent.fill({ KickBean: paid });
  }
  return events;
}

const tokensOf = ({ seat, tokens }: Hit) => ({ SeatID: seat, PlaneID: tokens });

/** A refused action; only who asked for it hears of it. */
export const refused = {
  roll: (seat: number, code: number) =>
    matchNotice(
      Notice.CMD_NOTIFY_CAST_RESULT,
      new so.TCMD_NOTIFY_CAST_RESULT().fill({ Result: code, SeatID: seat }),
    ),
  launch: (seat: number, code: number) =>
    matchNotice(
      Notice.CMD_NOTIFY_TAKE_OFF_RESULT,
      new so.TCMD_NOTIFY_TAKE_OFF_RESULT().fill({ Result: code, SeatID: seat }),
    ),
  move: (seat: number, code: number) =>
    matchNotice(
      Notice.CMD_NOTIFY_MOVE_RESULT,
      new so.TCMD_NOTIFY_MOVE_RESULT().fill({ Result: code, SeatID: seat, NextTurn: NOBODY }),
    ),
};

export const autoPlay = (seat: number, isOn: boolean) =>
  matchNotice(
    Notice.CMD_NOTIFY_TRUST,
    new so.TCMD_NOTIFY_TRUST().fill({ SeatID: seat, Trust: Number(isOn) }),
  );

export const shieldEnds = (seat: number) =>
  matchNotice(
    Notice.CMD_NOTIFY_ROUND_ITEM_CHANGE,
    new so.TCMD_NOTIFY_ROUND_ITEM_CHANGE().fill({ SeatID: seat, RoundItem: [roundItem(Kind.shield, 0)] }),
  );

/** A shield is up; with a code it is not. */
export function shieldUp(seat: number, code = 0): Message {
  const used = new so.TCMD_NOTIFY_USE_ROUND_ITEM().fill({ Result: code, SeatID: seat });
  used.RoundItem.fill({ ID: Kind.shield, Num: 1 });
  return matchNotice(Notice.CMD_NOTIFY_USE_ROUND_ITEM, used);
}

export function gift(seat: number, kinds: readonly number[], code = 0): Message {
  const items = kinds.map((ItemID) => new so.TPresentItem().fill({ ItemID, ItemNum: 1 }));
  return matchNotice(
    Notice.CMD_NOTIFY_PRESENT_ITEM,
    new so.TCMD_NOTIFY_PRESENT_ITEM().fill({ Result: code, SeatID: seat, Item: items }),
  );
}

export const bought = (seat: number, left: number, code = 0) =>
  matchNotice(
    Notice.CMD_NOTIFY_BUY_ITEM_RESULT,
    new so.TCMD_NOTIFY_BUY_ITEM_RESULT().fill({ Result: code, SeatID: seat, RemainNum: left }),
  );

export const exited = (event: Extract<Happening, { type: 'left' }>, rank: number) =>
  matchNotice(
    Notice.CMD_NOTIFY_PLAYER_EXIT,
    new so.TCMD_NOTIFY_PLAYER_EXIT().fill({
      SeatID: event.seat,
      Rank: rank,
      NextTurn: event.next,
      IsOnTurnChange: Number(event.wasOnTurn),
    }),
  );

export const ready = (seat: number, closesIn?: number) =>
  matchNotice(
    Notice.CMD_NOTIFY_USER_READY,
    new so.TCMD_NOTIFY_USER_READY().fill({
      SeatID: seat,
      TLVInfo: closesIn === undefined ? [] : [tails.closesIn(closesIn)],
    }),
  );

export const replaced = (seat: number) =>
  matchNotice(Notice.CMD_NOTIFY_KICK_PLAYER, new so.TCMD_NOTIFY_KICK_PLAYER().fill({ SeatID: seat }));

export const roomStarts = () => matchNotice(Notice.CMD_NOTIFY_START_GAME, new so.TCMD_NOTIFY_START_GAME());

export const roomCloses = () =>
  matchNotice(Notice.CMD_NOTIFY_PRIVATE_ROOM_CLOSE, new so.TCMD_NOTIFY_PRIVATE_ROOM_CLOSE());

export const skins = (worn: readonly { seat: number; skin: Uint8Array }[]) =>
  matchNotice(
    Notice.CMD_NOTIFY_PLAYER_SKIN_INFO,
    new so.TCMD_NOTIFY_PLAYER_SKIN_INFO().fill({
      Skin: worn.map(({ seat, skin }) => new so.TSkinInfo().fill({ SeatID: seat, Info: skin })),
    }),
  );

/** A computer player shows an emoji. */
export const emoji = (seat: number, number: number) =>
  matchNotice(
    Notice.CMD_NOTIFY_PLAYER_TALK,
    new so.TCMD_NOTIFY_PLAYER_TALK().fill({ SeatID: seat, DstSeatID: seat, Type: 2, TalkID: number }),
  );
