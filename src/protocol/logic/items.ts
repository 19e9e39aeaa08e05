// Power items, skins, and what hangs at the end of a body.
import { bytes, i8, i16, i32, list, oneKnownOf, oneOf, record, text, u8, u16, u32 } from '@/records';
import {
  ROUND_ITEM_ID as Item,
  MAX_TLV_NUM,
  TLV_TYPE as Tail,
  XERL_MAX_PLAYER_NUM,
  XERL_MAX_TOKEN_LEN,
} from './enums';

export const TLuckyNumData = record('TLuckyNumData', { LuckyNum: i8, SeatID: i8 });
export const TDoubleCastData = record('TDoubleCastData', { Point: i8 });
export const TControlCastData = record('TControlCastData', { Point: i8 });
export const TAvoidKickData = record('TAvoidKickData', { RoundNum: i8 });

/** The record of each kind of item. */
export const itemData = {
  LuckyNumData: [Item.ROUND_ITEM_LUCKY_NUM, () => TLuckyNumData],
  DoubleCastData: [Item.ROUND_ITEM_DOUBLE_CAST, () => TDoubleCastData],
  ControlCastData: [Item.ROUND_ITEM_CONTROL_CAST, () => TControlCastData],
  AvoidKickData: [Item.ROUND_ITEM_AVOID_KICK, () => TAvoidKickData],
} as const;

/** Some of a kind of item. */
export const TRoundItem = record('TRoundItem', {
  ID: i32,
  Num: i32,
  RoundItemData: oneKnownOf('ID', itemData),
});

/** Ids of the bubble and of the die that a seat wears, four bytes each. */
export const TSkinInfo = record('TSkinInfo', { SeatID: i8, InfoLen: i16, Info: bytes('InfoLen', 160) });

export const TDefaultInfo = record('TDefaultInfo', { Default: i16 });
/** A roller's wish to be able to undo this roll, or to undo the last one. */
export const TUpRecallReCast = record('TUpRecallReCast', { EnableRecall: i16, DoRecall: i16 });
export const TGMSwitch = record('TGMSwitch', { On: i8 });

export const TPrivateRoomReplayInfo = record('TPrivateRoomReplayInfo', {
  /** The room's number. */
  DateNum: i32,
  CreateUin: u32,
  CreateTime: u32,
  OwnerSeatID: i8,
  PlayMode: i8,
  OwnerColor: i8,
  OwnerUin: u32,
  Jeton: i32,
});

/** Means something else in each message. */
export const TReserveField = record('TReserveField', {
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
  Reserve5: i32,
  Reserve6: i32,
  Reserve7: i32,
});

export const TPrivateRoomReStartInfo = record('TPrivateRoomReStartInfo', {
  RoomID: i32,
  CreateUin: u32,
  CreateTime: u32,
  OwnerSeatID: i8,
  PlayMode: i8,
  OwnerColor: i8,
  LeftSecond: i16,
  OwnerUin: u32,
  Jeton: i32,
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
});

/** With its token the reward for an advertisement after the match is asked for. */
export const TSettleADInfo = record('TSettleADInfo', {
  Token: text(4, XERL_MAX_TOKEN_LEN),
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
});

export const TPlayerSKinInfo = record('TPlayerSKinInfo', {
  PlayerNum: i16,
  Skin: list(() => TSkinInfo, 'PlayerNum', XERL_MAX_PLAYER_NUM),
});

/** A kind of item that is sold during the match. */
export const TStoreItem = record('TStoreItem', {
  ID: i32,
  /** Items for one price. */
  Num: i32,
  PayType: i8,
  /** How often it can still be bought, of how often in all. */
  RemainNum: i16,
  LimitNum: i16,
  PriceLen: i16,
  /** Of the first, second, ... time. */
  PriceList: list(i32, 'PriceLen', 10),
});
export const TGameStoreInfo = record('TGameStoreInfo', {
  ItemNum: i8,
  StoreItems: list(() => TStoreItem, 'ItemNum', 8),
});

export const TPlaneStartInfo = record('TPlaneStartInfo', { PlaneID: i16, StartIndex: i16 });
export const TItemStartInfo = record('TItemStartInfo', { ItemID: i16, StartNum: i16 });
export const TPlayerStartInfo = record('TPlayerStartInfo', {
  PlaneInfoNum: i16,
  PlaneInfo: list(() => TPlaneStartInfo, 'PlaneInfoNum', 6),
  ItemInfoNum: i16,
  ItemInfo: list(() => TItemStartInfo, 'ItemInfoNum', 8),
});
/** What a match on the small board begins with, by server seat. */
export const TGameStartInfo = record('TGameStartInfo', {
  PlayerInfoNum: i16,
  PlayerInfo: list(() => TPlayerStartInfo, 'PlayerInfoNum', XERL_MAX_PLAYER_NUM),
  KickScore: i32,
  FinishScore: i32,
  WinSettleScore: i32,
  Reserve0: i32,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
});

/** Where a player stands with his undos. */
export const TDownRecallReCast = record('TDownRecallReCast', {
  RemainRecallNum: u8,
  /** In gems. */
  NextRecallPrice: u16,
  /** Seconds for which a roll can be undone. */
  WaitRecallCD: u16,
  /** 1: the roll waits for his decision. */
  EnableRecall: i16,
  /** 1: the roll is the result of an undo. */
  DoRecall: i16,
  LeftRecallSecond: i8,
});

export const TItemInfo = record('TItemInfo', { ItemID: u32, ItemNum: u32 });
/** What a player owns now. */
export const TPlayerItemInfo = record('TPlayerItemInfo', {
  ItemInfoNum: i16,
  ItemInfo: list(() => TItemInfo, 'ItemInfoNum', 8),
});

/** Readers pass over types that they do not know. */
export const TSOTLVUNIT = record('TSOTLVUNIT', {
  Type: i16,
  Len: i16,
  Value: oneOf(
    'Type',
    {
      DefaultInfo: [Tail.EM_UP_TLV_DEFAULT_KEY, () => TDefaultInfo],
      UpRecallRecast: [Tail.EM_UP_TLV_RECALL_RECAST, () => TUpRecallReCast],
      GMSwitch: [Tail.EM_DOWN_TLV_GM_SWITCH, () => TGMSwitch],
      PrivateRoomReplayInfo: [Tail.EM_DOWN_TLV_PRIVATE_ROOM_REPLAY_INFO, () => TPrivateRoomReplayInfo],
      ReserveField: [Tail.EM_DOWN_TLV_RESERVE_FIELD, () => TReserveField],
      ReStartInfo: [Tail.EM_DOWN_TLV_PRIVATE_ROOM_RESTART_INFO, () => TPrivateRoomReStartInfo],
      SettleADInfo: [Tail.EM_DOWN_TLV_SETTLE_AD_INFO, () => TSettleADInfo],
      PlayerSKinInfo: [Tail.EM_DOWN_TLV_PLAYER_SKIN_INFO, () => TPlayerSKinInfo],
      GameStoreInfo: [Tail.EM_DOWN_TLV_GAME_STORE_INFO, () => TGameStoreInfo],
      GameStartInfo: [Tail.EM_DOWN_TLV_GAME_START_INFO, () => TGameStartInfo],
      DownRecallRecast: [Tail.EM_DOWN_TLV_RECALL_RECAST, () => TDownRecallReCast],
      PlayerItemInfo: [Tail.EM_DOWN_TLV_PLAYER_ITEM_INFO, () => TPlayerItemInfo],
    },
    'Len',
  ),
});

/** The end of every body. */
export const tail = { TLVNum: i8, TLVInfo: list(() => TSOTLVUNIT, 'TLVNum', MAX_TLV_NUM) } as const;
