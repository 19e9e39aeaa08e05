// Quick start: which server and room to enter for a scene, and whether the player is still held in a match.
import { bytes, i8, i16, i32, list, QvBuffer, record, sub, tlv, u8, u16, u32 } from '@/records';

/**
 * Bounds the opaque bytes that each scene message opens with, and the reserve of TRoomGenInfo.
 * relation.ts exports a constant of the same name for its own records, so a module that imports
 * both needs an alias for one.
 */
export const MAX_TRANS_LEN = 256;
export const MAX_SCENE_NAME_LEN = 128;
export const MAX_SCENE_DESC_LEN = 128;
/**
 * Bounds the scenes in an answer and also the IDs in SceneIDList of CReqRoomInfoFrmScene.
 */
export const MAX_SCENE_NUM = 64;
export const APPQUICK_MAX_EXT_BUF_LEN = 256;
export const MAX_ROOM_NUM_IN_SCENE = 512;

export const RECOMMAND_TYPE = {
  EM_SIMPLE_RECOMMAND: 1,
  EM_PREFER_PREV_RECOMMAND: 2,
  EM_FIXSCENE_RECOMMAND: 3,
  EM_FIXNODE_RECOMMAND: 4,
  EM_DYNSCENE_RECOMMAND: 5,
  EM_TABLENUM_RECOMMAND: 6,
} as const;

export const SearchErrCode = {
  SEARCHSUCCESS: 0,
  ERR_NULL_MsgPara: -1,
  ERR_NULL_APPGAME: -2,
  ERR_NULL_ISPCHAIN: -3,
  /** Also the answer to the question for a lock when there is none. */
  ERR_SYSTEM: -4,
  ERR_NULL_NODEBOX: -5,
  SPECIALSEARCH: 1,
} as const;

export const QvQuickExtBufType = { LIFE_STYLE: 1, SCENE_ID: 2, IN_GAME: 3, CLIENT_TYPE: 4 } as const;
/**
 * Each flag is the bit 1 << (type - 1) of the type with the same name: IN_GAME is type 3, so its
 * flag is 1 << 2 = 4. Both tables must stay in step with the order of extItems, from which the
 * code derives types and bits.
 */
export const QvQuickExtBufFlag = { LIFE_STYLE: 1, SCENE_ID: 2, IN_GAME: 4, CLIENT_TYPE: 8 } as const;

export const TSearchCondition = record('TSearchCondition', {
  /** 4294967295 asks where the player is held. */
  SceneID: u32,
  ExpectAppID: i32,
  SvrID: i16,
  RoomID: i16,
});

export const TSearchByNode = record('TSearchByNode', {
  NodeID: u32,
  ExpectAppID: i32,
  ExpectGameID: i16,
  Reserver: i32,
});

/**
 * Picks the record behind the selector of the union: types 1, 2, 3 and 6 search by scene, server
 * and room, types 4 and 5 by node. A type outside 1 to 6 has no record and gives undefined, so a
 * new type needs a branch here as well as an entry in RECOMMAND_TYPE.
 */
function conditionOf(type: number) {
  if ((type >= 1 && type <= 3) || type === RECOMMAND_TYPE.EM_TABLENUM_RECOMMAND) return TSearchCondition;
  return type === 4 || type === 5 ? TSearchByNode : undefined;
}

export const USearchTypeDefinedCondition = record('USearchTypeDefinedCondition', {
  union: tlv(4, 1, RECOMMAND_TYPE.EM_SIMPLE_RECOMMAND, conditionOf),
});

export const TSearchInfo = record('TSearchInfo', {
  ClientVersion: i32,
  ClientType: i32(-1),
  AppID: i32,
  GameID: i16,
  MiniOnlinePercent: i8,
  MaxOnlinePercent: i8(100),
  SearchTypeDefinedCondition: sub(() => USearchTypeDefinedCondition),
});

export const TSearchResultInfo = record('TSearchResultInfo', {
  ResultID: i32,
  ResultString: bytes(2, 256),
  SceneID: u32,
  AppID: i32,
  SvrID: i16,
  RoomID: i16(-1),
  Online: i16,
});

/** The items of an extension buffer, at the index of their type less one. */
const extItems = ['LifeStyle', 'SceneID', 'InGame', 'ClientType'] as const;

/**
 * On the wire a list of typed items behind its length: only those whose flag is set are written, and readers
 * pass over those that they do not know.
 */
export const QvQuickExtBuf = record(
  'QvQuickExtBuf',
  { DecodeFlag: i32, LifeStyle: i32, SceneID: i32, InGame: u8, ClientType: i32 },
  {
    // Counts two bytes for the length, two for the number of items, and for each flagged item four
    // bytes of type and length before its value. With DecodeFlag 5, LifeStyle and InGame are
    // present: 4 + (4 + 4) + (4 + 1) = 17. Without any known flag only the length remains, which
    // makes 2.
    getCurrentSize() {
      const items = extItems.filter((_, i) => this.DecodeFlag.tvalue & (1 << i));
      if (items.length === 0) return 2;
      return items.reduce((size, name) => size + 4 + this[name].getCurrentSize(), 4);
    },
    encodeToBuffer(buffer, position) {
      const size = this.getCurrentSize();
      // The length does not count its own two bytes: a size of 17 is written as 15. An empty list
      // is a bare 0 without a number of items, which decodeFromBuffer expects too.
      let at = buffer.qvSetInt16(position, size - 2);
      if (size === 2) return at;
      // The index is kept beside the name because the type is derived from it. Numbering the
      // filtered items anew would give InGame type 2 instead of 3 whenever SceneID is absent.
      const present = extItems.flatMap((name, i) => (this.DecodeFlag.tvalue & (1 << i) ? [{ name, i }] : []));
      at = buffer.qvSetInt16(at, present.length);
      for (const { name, i } of present) {
        at = buffer.qvSetInt16(at, i + 1);
        at = buffer.qvSetInt16(at, this[name].getCurrentSize());
        at = this[name].encodeToBuffer(buffer, at);
      }
      return at;
    },
    decodeFromBuffer(buffer, position) {
      // Flags are only ever added below, so without the reset an item from an earlier decoding
      // would still count as present.
      this.qvReset();
      const length = buffer.qvGetInt16(position);
      // The position to go on from depends on the length alone, so bytes left over behind the last
      // item do not shift what follows the list.
      const end = position + 2 + length;
      if (length === 0) return end;
      // The items are read from a buffer of their own, so that none reaches beyond the list.
      const items = QvBuffer.fromUint8Array(buffer.getToUint8Array(position + 2, length));
      const count = items.qvGetInt16(0);
      let at = 2;
      for (let i = 0; i < count; i++) {
        const type = items.qvGetInt16(at);
        const name = extItems[type - 1];
        // Shift counts wrap at 32, so without the upper bound type 33 would set bit 0 and pass for
        // LifeStyle. Types 5 to 32 have no name here: their bit is kept in DecodeFlag, but their
        // value is dropped and encodeToBuffer does not write them.
        if (type >= 1 && type <= 32) this.DecodeFlag.tvalue |= 1 << (type - 1);
        if (name) this[name].decodeFromBuffer(items, at + 4);
        const itemLength = items.qvGetInt16(at + 2);
        // A negative length would move the position back onto bytes that were already read.
        if (itemLength < 0) throw new RangeError(`an item of type ${type} is ${itemLength} bytes long`);
        // The step follows the length that was sent, not the size of the value, which is how
        // unknown items are passed over. A LifeStyle at 2 with length 4 puts the next item at 10.
        at += 4 + itemLength;
      }
      return end;
    },
  },
);

export const CReqRecommandRoom = record('CReqRecommandRoom', {
  TransplatomBuffer: bytes(1, 128),
  SearchInfo: sub(() => TSearchInfo),
});

export const CRspRecommandRoom = record('CRspRecommandRoom', {
  TransplatomBuffer: bytes(1, 128),
  SearchInfo: sub(() => TSearchInfo),
  SearchResultInfo: sub(() => TSearchResultInfo),
  ExtBuf: sub(() => QvQuickExtBuf),
  IsLocked: u8,
  LockType: i16,
  LockSvrID: i16,
  LockRoomID: i16,
});

// Scenes. The game neither sends nor reads them.

const transparent = { Transparent: bytes(2, MAX_TRANS_LEN) };

export const TSceneInfo = record('TSceneInfo', {
  LastLoginTime: u32,
  Name: bytes(2, MAX_SCENE_NAME_LEN),
  Desc: bytes(2, MAX_SCENE_DESC_LEN),
  OnlineNum: u32,
  ShowType: i16,
});
export const TSceneAuxID = record('TSceneAuxID', { SvrID: u32, RoomID: u32 });
export const TScene = record('TScene', { ID: u32, Info: sub(() => TSceneInfo) });
export const TAppKey = record('TAppKey', { GameID: u32, AppID: u32 });

/**
 * Shared by three requests, the update adding its SceneAuxID at the end; a field added here enters
 * all of them.
 */
const sceneQuery = { ...transparent, AppKey: sub(() => TAppKey), ClientType: u16 };
const sceneList = {
  ...transparent,
  ResultID: i32,
  AppKey: sub(() => TAppKey),
  Scene: list(() => TScene, 2, MAX_SCENE_NUM),
};

export const CReqFetchScene = record('CReqFetchScene', sceneQuery);
export const CRspFetchScene = record('CRspFetchScene', sceneList);
export const CReqUpdateScene = record('CReqUpdateScene', {
  ...sceneQuery,
  SceneAuxID: sub(() => TSceneAuxID),
});
export const CRspUpdateScene = record('CRspUpdateScene', { ...transparent, ResultID: i32 });
export const CReqRecommendScene = record('CReqRecommendScene', sceneQuery);
export const CRspRecommendScene = record('CRspRecommendScene', sceneList);
/**
 * Spells its fields out instead of spreading sceneQuery, because SceneID stands between AppKey and
 * ClientType. The count of its list takes four bytes, where the other lists of this file take two.
 */
export const CReqRoomInfoFrmScene = record('CReqRoomInfoFrmScene', {
  ...transparent,
  AppKey: sub(() => TAppKey),
  SceneID: i32,
  ClientType: u16,
  Operator: i32,
  SceneIDList: list(i32, 4, MAX_SCENE_NUM),
});
export const TRoomGenInfo = record('TRoomGenInfo', {
  SvrID: i16,
  RoomID: i16(-1),
  Online: u32,
  Reserver: bytes(2, MAX_TRANS_LEN),
});
export const CRspRoomInfoFrmScene = record('CRspRoomInfoFrmScene', {
  ...transparent,
  RoomInfo: list(() => TRoomGenInfo, 2, MAX_ROOM_NUM_IN_SCENE),
});
