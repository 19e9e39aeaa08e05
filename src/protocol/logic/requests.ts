// What a player asks for during a match.
import { i8, i16, i32, list, oneOf, record, sub } from '@/records';
import { MAX_TLV_NUM, TARVO_MSG_REQUEST_TYPE as Request } from './enums';
import { TRoundItem, TSkinInfo, TSOTLVUNIT, tail } from './items';

/**
 * Holds a reserved number and the extension units. TLVNum has to stand before TLVInfo, because a
 * reader needs the count before it can read the list; MAX_TLV_NUM bounds it.
 */
export const TCMD_REQUEST_BASE_INFO = record('TCMD_REQUEST_BASE_INFO', {
  nReserved: i32,
  TLVNum: i16,
  TLVInfo: list(() => TSOTLVUNIT, 'TLVNum', MAX_TLV_NUM),
});

/**
 * ItemNum counts the items played with the roll, six at most. With two items the order is ItemNum
 * 2, two TRoundItem records, then the shared tail.
 */
export const TCMD_REQUEST_CAST = record('TCMD_REQUEST_CAST', {
  /** The face that the testers' tool wants. */
  Reserve: i8,
  /** Announced rolls that the player still holds after this one. */
  LeftPreCastNum: i8,
  ItemNum: i8,
  RoundItem: list(() => TRoundItem, 'ItemNum', 6),
  ...tail,
});

/**
 * Reserve takes four bytes here but one byte in the cast and start requests. Narrowing it would
 * shift the tail by three bytes.
 */
export const TCMD_REQUEST_RECAST = record('TCMD_REQUEST_RECAST', { Reserve: i32, ...tail });
/**
 * Laid out exactly like the move request below, so the bytes alone do not tell the two apart; the
 * Type of SoReqMsgTV does.
 */
export const TCMD_REQUEST_TAKE_OFF = record('TCMD_REQUEST_TAKE_OFF', { PlaneID: i8, ...tail });
export const TCMD_REQUEST_MOVE = record('TCMD_REQUEST_MOVE', { PlaneID: i8, ...tail });
/** Automatic play, on or off. */
export const TCMD_REQUEST_TRUST = record('TCMD_REQUEST_TRUST', { Trust: i8, ...tail });
/**
 * Exactly one item, embedded without a count, unlike the list in a cast. The store request has the
 * same layout and differs by its Type.
 */
export const TCMD_REQUEST_USE_ROUND_ITEM = record('TCMD_REQUEST_USE_ROUND_ITEM', {
  RoundItem: sub(() => TRoundItem),
  ...tail,
});
export const TCMD_REQUEST_START_GAME = record('TCMD_REQUEST_START_GAME', { Reserve: i8, ...tail });
/** The items for sharing the game. */
export const TCMD_REQUEST_PRESENT_ITEM = record('TCMD_REQUEST_PRESENT_ITEM', { Reserve: i8, ...tail });
/**
 * UpdateType, ItemID and ItemCount take 1 + 4 + 4 = 9 bytes before the tail.
 */
export const TCMD_REQUEST_UPDATE_DATA = record('TCMD_REQUEST_UPDATE_DATA', {
  UpdateType: i8,
  ItemID: i32,
  ItemCount: i32,
  ...tail,
});
/**
 * The skin is a nested record in front of the tail, so a change to TSkinInfo moves the tail too.
 */
export const TCMD_REQUEST_UPDATE_SKIN_INFO = record('TCMD_REQUEST_UPDATE_SKIN_INFO', {
  Skin: sub(() => TSkinInfo),
  ...tail,
});
export const TCMD_REQUEST_BUY_ITEM_IN_STORE = record('TCMD_REQUEST_BUY_ITEM_IN_STORE', {
  RoundItem: sub(() => TRoundItem),
  ...tail,
});

/** A request, as it travels inside a play request. */
export const SoReqMsgTV = record('SoReqMsgTV', {
  Type: i32,
  Eno: i32,
  Value: oneOf('Type', {
    REQUEST_BASE_INFO: [Request.CMD_REQUEST_BASE_INFO, () => TCMD_REQUEST_BASE_INFO],
    REQUEST_CAST: [Request.CMD_REQUEST_CAST, () => TCMD_REQUEST_CAST],
    REQUEST_RECAST: [Request.CMD_REQUEST_RECAST, () => TCMD_REQUEST_RECAST],
    REQUEST_TAKE_OFF: [Request.CMD_REQUEST_TAKE_OFF, () => TCMD_REQUEST_TAKE_OFF],
    REQUEST_MOVE: [Request.CMD_REQUEST_MOVE, () => TCMD_REQUEST_MOVE],
    REQUEST_TRUST: [Request.CMD_REQUEST_TRUST, () => TCMD_REQUEST_TRUST],
    REQUEST_USE_ROUND_ITEM: [Request.CMD_REQUEST_USE_ROUND_ITEM, () => TCMD_REQUEST_USE_ROUND_ITEM],
    REQUEST_START_GAME: [Request.CMD_REQUEST_START_GAME, () => TCMD_REQUEST_START_GAME],
    REQUEST_PRESENT_ITEM: [Request.CMD_REQUEST_PRESENT_ITEM, () => TCMD_REQUEST_PRESENT_ITEM],
    REQUEST_UPDATE_DATA: [Request.CMD_REQUEST_UPDATE_DATA, () => TCMD_REQUEST_UPDATE_DATA],
    REQUEST_UPDATE_SKIN_INFO: [Request.CMD_REQUEST_UPDATE_SKIN_INFO, () => TCMD_REQUEST_UPDATE_SKIN_INFO],
    REQUEST_BUY_ITEM_IN_STORE: [Request.CMD_REQUEST_BUY_ITEM_IN_STORE, () => TCMD_REQUEST_BUY_ITEM_IN_STORE],
  }),
});
