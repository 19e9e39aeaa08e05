// What happens at the table with a roll or a move.
import { i8, i16, i32, list, oneKnownOf, record, u16 } from '@/records';
import {
  GAME_EVENT_TYPE as Event,
  XERL_MAX_PICK_ITEM_NUM,
  XERL_MAX_PLANE_NUM,
  XERL_MAX_PLAYER_NUM,
} from './enums';
import { itemData, TRoundItem } from './items';

/** The tokens of a seat. */
export const TPlaneInfo = record('TPlaneInfo', {
  PlaneNum: i8,
  /** 0 in the base, 1 on its way, 2 home. */
  PlaneStatus: list(i8, 'PlaneNum', XERL_MAX_PLANE_NUM),
  PlanePosIndex: list(i8, 'PlaneNum', XERL_MAX_PLANE_NUM),
  /** The first is not 0 while the seat's shield is up. */
  PlaneBuf: list(u16, 'PlaneNum', XERL_MAX_PLANE_NUM),
});

/**
 * One seat and the tokens of it that are concerned. Both the kick and the avoided kick use this
 * shape, and only the event's `Type` tells them apart.
 */
const hit = { SeatID: i8, PlaneNum: i8, PlaneID: list(i8, 'PlaneNum', XERL_MAX_PLANE_NUM) } as const;

export const TKickPlayer = record('TKickPlayer', hit);
export const TAvoidKickPlayer = record('TAvoidKickPlayer', hit);
/** An item on a square. */
export const TItemPosInfo = record('TItemPosInfo', { ItemPos: i8, ItemID: i32 });
/**
 * `KickPlayer` is a single number here, whereas in `TKickEvent` the same name is a list of
 * records.
 */
export const TKickBean = record('TKickBean', {
  KickPlayer: i8,
  KickedPlayer: i8,
  /** 1: he could not pay and is out. */
  CostResult: i16,
  /** His coins afterwards. */
  AfterBean: i32,
});

/**
 * Counts at two levels: `PlayerNum` for the seats and `PlaneNum` for the tokens of each. If one
 * seat loses 1 token and another 2, `PlayerNum` is 2 and the `PlaneNum` values are 1 and 2.
 */
export const TKickEvent = record('TKickEvent', {
  PlayerNum: i8,
  KickPlayer: list(() => TKickPlayer, 'PlayerNum', XERL_MAX_PLAYER_NUM),
});
export const TPickEvent = record('TPickEvent', {
  SeatID: i8,
  ItemNum: i8,
  Item: list(() => TRoundItem, 'ItemNum', XERL_MAX_PICK_ITEM_NUM),
});
export const TPointMismatchEvent = record('TPointMismatchEvent', { SeatID: i8, PlaneID: i8, Point: i8 });
export const TFinishEvent = record('TFinishEvent', { SeatID: i8, PlaneID: i8 });
/**
 * `ID` picks the record from `itemData`, the table that `TRoundItem` uses as well, so a kind of
 * item added there becomes known in both places. Unlike `TRoundItem`, it has no amount.
 */
export const TRoundItemEvent = record('TRoundItemEvent', {
  ID: i32,
  RoundItemData: oneKnownOf('ID', itemData),
});
export const TGenItemEvent = record('TGenItemEvent', {
  ItemPosInfoNum: i8,
  ItemPosInfo: list(() => TItemPosInfo, 'ItemPosInfoNum', 16),
});
export const TAvoidKickEvent = record('TAvoidKickEvent', {
  PlayerNum: i8,
  AvoidKickPlayer: list(() => TAvoidKickPlayer, 'PlayerNum', XERL_MAX_PLAYER_NUM),
});
export const TKickBeanEvent = record('TKickBeanEvent', {
  Num: i8,
  KickBean: list(() => TKickBean, 'Num', 6),
});

/**
 * `Type` decides which one of the entries `Event` holds. A new event needs its value in the enum,
 * a record and an entry here. The roll, take-off and move notices carry lists of these, so such an
 * entry reaches all three.
 */
export const TTarvoGameEvent = record('TTarvoGameEvent', {
  Type: i8,
  Event: oneKnownOf('Type', {
    KickEvent: [Event.EVENT_TYPE_KICK, () => TKickEvent],
    PickEvent: [Event.EVENT_TYPE_PICK, () => TPickEvent],
    PointMismatchEvent: [Event.EVENT_TYPE_POINT_MISMATCH, () => TPointMismatchEvent],
    FinishEvent: [Event.EVENT_TYPE_FINISH, () => TFinishEvent],
    RoundItemEvent: [Event.EVENT_TYPE_ROUND_ITEM, () => TRoundItemEvent],
    GenItemEvent: [Event.EVENT_TYPE_GEN_ITEM, () => TGenItemEvent],
    AvoidKickEvent: [Event.EVENT_TYPE_AVOID_KICK, () => TAvoidKickEvent],
    KickBeanEvent: [Event.EVENT_TYPE_KICK_BEAN, () => TKickBeanEvent],
  }),
});
