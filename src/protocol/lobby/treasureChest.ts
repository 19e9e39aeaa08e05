/*
 * Describes three exchanges with the chest server: asking for a chest, listing the chests a player
 * has, and opening one. A `TreasureID` from either of the first two answers names the chest in the
 * third request. Requests share `head`, and requests and answers alike end with `tail`. Each
 * answer also brings `ServerTime`, against which the times of a chest can be read.
 */
import { bytes, i16, i32, list, message, record, str, sub, u32, u64 } from '@/records';
import { request } from '../request';
import { reserves } from './reserves';

// Chests that are given for staying. They open after a while.

/** The kind of server that keeps them. */
export const TreasureChestSurID = 381;

export const TARVO_TC_MAX_TRANS_LEN = 128;
export const TARVO_TC_MAX_OPENID_LEN = 256;
export const TARVO_TC_MAX_REWARD_NUM = 32;
export const TARVO_TC_MAX_TREASURE_NUM = 32;

export const MSGID_C2S_TARVO_DISPATCH_TREASURE_BOX = 38101;
export const MSGID_C2S_TARVO_FETCH_TREASURE_BOX = 38102;
export const MSGID_C2S_TARVO_OPEN_TREASURE = 38103;

export const E_TARVO_TREASURE_CHEST_TYPE = {
  E_ANY_TRESURE_CHEST: 0,
  E_PLAY_INFO_TRESURE_CHEST: 1,
} as const;

const server = TreasureChestSurID;

const head = {
  Uin: u32,
  OpenID: str(TARVO_TC_MAX_OPENID_LEN),
  AccountType: i32,
  ClientType: i32,
  GameID: i32,
  /** A value of `E_TARVO_TREASURE_CHEST_TYPE`. */
  TreasureChestType: i32,
};
/**
 * `TransparentLen` gives the length of `Transparent`, so they stay together. The spare words come
 * from `reserves`, numbered 0 to 3; `TTreasureInfo` numbers its own from 1 to 4, so the two sets
 * are not interchangeable.
 */
const tail = {
  ...reserves,
  TransparentLen: i16,
  Transparent: bytes('TransparentLen', TARVO_TC_MAX_TRANS_LEN),
};

/**
 * `shareHelp.ts` exports another record of this name with other fields, so mind which one is
 * imported.
 */
export const TRewardInfo = record('TRewardInfo', { ItemID: i32, ItemType: i32, ItemCount: i32 });

/**
 * The count travels with its list, so every record that spreads this group also has the field the
 * list names.
 */
const rewards = {
  RewardInfoNum: i32,
  RewardInfoList: list(() => TRewardInfo, 'RewardInfoNum', TARVO_TC_MAX_REWARD_NUM),
};

/** Times are seconds on the server's clock. */
export const TTreasureInfo = record('TTreasureInfo', {
  TreasureChestType: i32,
  TreasureID: u64,
  StartTime: i32,
  OpenTime: i32,
  ExpireTime: i32,
  ...rewards,
  Reserve1: i32,
  Reserve2: i32,
  Reserve3: i32,
  Reserve4: i32,
});

export const CRspDispatchTreasureMsgPara = record('CRspDispatchTreasureMsgPara', {
  ResultID: i16,
  TreasureInfo: sub(() => TTreasureInfo),
  ServerTime: i32,
  ...tail,
});

/** Asks for a chest. */
export const CReqDispatchTreasureMsgPara = request(
  message('CReqDispatchTreasureMsgPara', MSGID_C2S_TARVO_DISPATCH_TREASURE_BOX, { ...head, ...tail }),
  { server, answer: CRspDispatchTreasureMsgPara },
);

/**
 * One answer holds at most 32 chests, while `TreasureTotalNum` may be higher. A player with 40
 * needs at least two fetches, the second with a later `StartIndex`.
 */
export const CRspFetchTreasureMsgPara = record('CRspFetchTreasureMsgPara', {
  ResultID: i16,
  StartIndex: i32,
  TreasureInfoNum: i16,
  TreasureInfos: list(() => TTreasureInfo, 'TreasureInfoNum', TARVO_TC_MAX_TREASURE_NUM),
  /** All that the player has. */
  TreasureTotalNum: i32,
  ServerTime: i32,
  ...tail,
});

export const CReqFetchTreasureMsgPara = request(
  message('CReqFetchTreasureMsgPara', MSGID_C2S_TARVO_FETCH_TREASURE_BOX, {
    ...head,
    StartIndex: i32,
    FetcNum: i32,
    ...tail,
  }),
  { server, answer: CRspFetchTreasureMsgPara },
);

/**
 * Does not repeat the `TreasureID`; which chest was opened is known only from the request.
 */
export const CRspOpenTreasureMsgPara = record('CRspOpenTreasureMsgPara', {
  ResultID: i16,
  ...rewards,
  ServerTime: i32,
  ...tail,
});

export const CReqOpenTreasureMsgPara = request(
  message('CReqOpenTreasureMsgPara', MSGID_C2S_TARVO_OPEN_TREASURE, { ...head, TreasureID: u64, ...tail }),
  { server, answer: CRspOpenTreasureMsgPara },
);
