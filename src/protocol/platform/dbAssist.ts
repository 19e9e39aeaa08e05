// What a player owns.
import {
  bytes,
  gbk,
  i8,
  i16,
  i32,
  i64,
  list,
  message,
  pick,
  record,
  secret,
  sub,
  text,
  u32,
} from '@/records';

/**
 * Upper limits for the fields below. Many records write the same limit as a literal, such as the 8
 * in SkillID or the 32 in TAvatarBlob, so changing a constant here does not reach those places.
 */
export const MAX_TRANSPARENT_LEN = 32;
export const MAX_PET_COUNT = 32;
export const MAX_SKILL_COUNT = 8;
export const MAX_DESC_LEN = 256;
export const MAX_EXPRESS_ITEM_COUNT = 8;
export const MAX_SALE_ITEM_COUNT = 8;
export const MAX_QUERY_COUNT = 256;
export const MAX_ITEM_COUNT = 256;
export const INVALID_INDEX = -1;
export const MAX_AVATAR_COUNT = 32;
export const MAX_MSG_LEN = 30000;
export const MAX_UPDATE_AVATAR_OP_COUNT = 8;
export const MAX_YORL_RESERVED_NUM = 16;
export const MAX_PUNISH_REASON_LEN = 128;
export const DIAMOND_OP_MAX_TRANSPARENT_LEN = 32;
export const DIAMOND_OP_MAX_OPENID_STR_LEN = 1024;
export const DIAMOND_OP_MAX_OPENKEY_STR_LEN = 1024;
export const DIAMOND_OP_MAX_PFKEY_STR_LEN = 1024;
export const DIAMOND_OP_MAX_PF_STR_LEN = 1024;
export const DIAMOND_OP_MAX_PAYTOKEN_STR_LEN = 1024;
export const DIAMOND_OP_MAX_GOODNAME_STR_LEN = 128;
export const DIAMOND_OP_MAX_DIAMONDACCTYPE_STR_LEN = 128;
export const DIAMOND_OP_MAX_DISCOUNTID_STR_LEN = 128;
export const DIAMOND_OP_MAX_GIFTID_STR_LEN = 128;
export const DIAMOND_OP_MAX_BILLNO_STR_LEN = 128;
export const DIAMOND_OP_MAX_MSG_STR_LEN = 128;
export const MAX_PRESENT_BEAN_RESULT_STR_LEN = 1024;
export const MAX_PRESENT_BEAN_RESERVED_LENTH = 64;
export const MAX_ITEM_EXTEND_LEN = 8;
export const MAX_GOODS_ITEM_COUNT = 8;
export const MAX_PACKAGE_ITEM_COUNT = 256;
export const MAX_SAVE_AVATAR_COUNT = 32;
export const MAX_CHESTS_ITEM_COUNT = 16;

/**
 * The values double as branch numbers: TExpress has branches for 1 to 7 and TExpressResult for 1
 * to 6. Renumbering an entry means changing the keys of both unions.
 */
export const ExpressType = {
  EXPRESS_AVATAR_TYPE: 1,
  EXPRESS_PET_TYPE: 2,
  EXPRESS_ITEM_TYPE: 3,
  EXPRESS_ECSYS_TYPE: 4,
  EXPRESS_AVATAR_UPGRADE_EXP_TYPE: 5,
  EXPRESS_AVATAR_UPGRADE_SKILL_TYPE: 6,
  EXPRESS_GROUP_GOODS: 7,
  EXPRESS_AVATAR_EX_TYPE: 8,
  EXPRESS_AMS_GOODS: 100,
  EXPRESS_BY_GAMESO: 101,
  EXPRESS_PELM_RMB: 102,
} as const;
/**
 * Kinds of stored block, matching DataType in TBlobHead. The numbers agree with the first four of
 * ExpressType, but the two tables are separate and must not be swapped for each other.
 */
export const BlobDataType = { BLOB_AVATAR: 1, BLOB_PET: 2, BLOB_ITEM: 3, BLOB_ECSYS: 4 } as const;
export const UpdateAvatarType = { UPDATE_AVATAR_TYPE_EXP: 1, UPDATE_AVATAR_TYPE_SKILL: 2 } as const;
/**
 * Single bits that combine with OR: allowing partial success while changing the avatar is 1 | 4 =
 * 5. Test one with AND, since comparing for equality fails once a second bit is set.
 */
export const ExpressFlagMask = {
  EXPRESS_FLAG_ALLOW_PARTLY_SUCESS: 1,
  EXPRESS_FLAG_DONT_GOTO_GAMESVR: 2,
  EXPRESS_FLAG_BTW_CHANGE_AVATAR: 4,
} as const;
/**
 * Separate bits, so one item can have several: 5 means dressed and locked at once.
 */
export const ItemExtendFlag = {
  ITEM_EXTFLAG_DRESS: 1,
  ITEM_EXTFLAG_INVALID: 2,
  ITEM_EXTFLAG_LOCK: 4,
} as const;
export const GET_RELIEF_REQ_BIT_FLAG = { GET_RELIEF_REQ_BIT_FLAG_USE_UTF8: 1 } as const;
export const GET_RELIEF_RSP_REASON = {
  GET_RELIEF_RSP_REASON_DEFAULT: 0,
  GET_RELIEF_RSP_REASON_REQ_DBASSIST: 1,
  GET_RELIEF_RSP_REASON_GAMESVR_INITUI: 2,
  GET_RELIEF_RSP_REASON_GAMESVR_GAMEEND: 3,
  GET_RELIEF_RSP_REASON_GAMESVR_LOGIN: 4,
  GET_RELIEF_RSP_REASON_GAMESVR_MONEY_CHG: 5,
} as const;
/**
 * Selects the branch in both diamond unions, so these numbers must stay in step with the keys
 * there.
 */
export const DiamondOperationType = {
  DIAMOND_QUERY_TYPE: 1,
  DIAMOND_PAY_TYPE: 2,
  DIAMOND_CANCEL_TYPE: 3,
  DIAMOND_PRESENT_TYPE: 4,
} as const;
/**
 * Plain codes, not bits: 3 and 5 both contain the bit of 1, so an AND test for a locked account
 * would also match a room or chat ban. Compare them for equality.
 */
export const UpdatePunishType = {
  UPDATE_PUNISH_TYPE_NO_PUNISH: 0,
  UPDATE_PUNISH_TYPE_LOCK_ACCOUNT: 1,
  UPDATE_PUNISH_TYPE_FORBID_ENTER_ROOM: 3,
  UPDATE_PUNISH_TYPE_FORBID_CHAT: 5,
} as const;
export const GoodsMoneyType = { MT_MONEY_BEAN: 1, MT_MONEY_DIAMOND: 2, MT_MONEY_POWER: 3 } as const;

/**
 * Opening fields of most requests that concern one player. It is spread into each of them, so
 * adding or moving a field here changes all those layouts together.
 */
const asker = {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  AppID: i32,
  ClientType: i32,
  AccountType: i32,
};
/**
 * The counterpart of asker for requests with two players, SrcUin and DstUin, as when one pays and
 * another receives.
 */
const giver = {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  SrcUin: u32(1),
  DstUin: u32(1),
  AppID: i32,
  ClientType: i32,
  AccountType: i32,
  ServiceTag: i32,
};
/**
 * Opening fields of most answers, with Result before Uin. Answers that put Uin first write their
 * fields out by hand, and replacing those with this spread would change their order.
 */
const answer = { Transparent: bytes(2, MAX_TRANSPARENT_LEN), Result: i32, Uin: u32(1) };

/**
 * Request and answer share the number 15903, as the other pairs here share theirs, so the number
 * alone does not tell which of the two a message is.
 */
export const CReqGetItemInfo = message('CReqGetItemInfo', 15903, {
  ...asker,
  ItemID: list(i32, 2, MAX_QUERY_COUNT),
});
/**
 * TItem is declared after this message, which works because the arrow function is not called while
 * this line runs.
 */
export const CRspGetItemInfo = message('CRspGetItemInfo', 15903, {
  ...answer,
  Item: list(() => TItem, 2, MAX_ITEM_COUNT),
  ServerTime: u32,
});
/**
 * One owned item. Seq and ID are separate values, so code that means one particular entry should
 * not rely on ID alone. Item queries, stored blocks, purchases and chests all use this record, so
 * a change here reaches them all.
 */
export const TItem = record('TItem', {
  Seq: i32,
  ID: i32,
  Count: i32,
  BuyTime: i32,
  StartTime: i32,
  ValidTime: i32,
  Reserved: bytes(2, 8),
});
/**
 * Result of a relief claim. Currency is an i64 while the bean counters are i32.
 * PresentBeanResultStr is the one gbk field in this module; GBK and UTF-8 encode Chinese
 * differently, so it can't simply be switched to text.
 */
export const CRspGetReliefFunds = message('CRspGetReliefFunds', 15929, {
  ...answer,
  AppID: i32,
  Currency: i64,
  LastPresentBeanTime: i32,
  PresentBeanCount: i32,
  PresentCountPerDay: i32,
  TriggerPresentPoint: i32,
  PresentBeanAmount: i32,
  PresentBeanResultStr: gbk(2, 1024),
  Reserved: bytes(2, MAX_PRESENT_BEAN_RESERVED_LENTH),
  Reason: i16,
});

// The game neither sends nor reads what follows.

export const CReqGetReliefFunds = message('CReqGetReliefFunds', 15929, {
  ...asker,
  OpenIDLen: i16,
  OpenID: text('OpenIDLen', 128),
  ReqBitFlag: i32,
});
/**
 * Takes up to 256 avatars, where TAvatarBlob takes 32. CurrentAvatarIndex is given -1, the same
 * value as INVALID_INDEX, because 0 would point at the first entry.
 */
export const CRspGetAvatarInfo = message('CRspGetAvatarInfo', 15904, {
  ...answer,
  Face: i32,
  CurrentAvatarIndex: i32(-1),
  CurrentAvatarID: i32,
  CurrentAvatarSeqID: i32,
  Avatar: list(() => TAvatar, 2, 256),
});
/**
 * SkillID passes 1 where most lists here pass 2, and that argument is part of the field's format,
 * so it should not be made uniform.
 */
export const TAvatar = record('TAvatar', {
  ID: i32,
  SeqID: i32,
  BuyTime: i32,
  ValidTime: i32,
  Exp: i32,
  Lvl: i16(1),
  SkillID: list(i32, 1, 8),
  Reserved: bytes(2, MAX_TRANSPARENT_LEN),
});
/**
 * Close to TAvatar but not the same: Exp comes before the times and Reserved may be 64 long
 * instead of 32, so the two can't share one field block.
 */
export const TPet = record('TPet', {
  ID: i32,
  SeqID: i32,
  Exp: i32,
  BuyTime: i32,
  ValidTime: i32,
  Lvl: i16(1),
  SkillID: list(i32, 1, 8),
  Reserved: bytes(2, MAX_PRESENT_BEAN_RESERVED_LENTH),
});
/**
 * Stands first in each stored block, so code can read DataType and Uin before it knows which
 * record the rest needs.
 */
export const TBlobHead = record('TBlobHead', { DataType: i8, Uin: u32(1) });
export const TItemBlob = record('TItemBlob', {
  Head: sub(() => TBlobHead),
  BaseSeqID: i32,
  Item: list(() => TItem, 2, MAX_ITEM_COUNT),
});
/**
 * CurrentAvatarIndex is an i8 here but an i32 in CRspGetAvatarInfo. The list is capped at 32, so
 * its indexes fit the smaller type.
 */
export const TAvatarBlob = record('TAvatarBlob', {
  Head: sub(() => TBlobHead),
  CurrentAvatarIndex: i8(-1),
  Face: i32,
  CurrentAvatarID: i32,
  CurrentAvatarSeqID: i32,
  CurrentAvatarExp: i32,
  CurrentAvatarLvl: i16(1),
  Flag: i32,
  BaseSeqID: i32,
  Avatar: list(() => TAvatar, 2, 32),
});
export const TPetBlob = record('TPetBlob', {
  Head: sub(() => TBlobHead),
  CurrentPetIndex: i32(-1),
  CurrentPetID: i32,
  CurrentPetSeqID: i32,
  CurrentPetLvl: i16(1),
  Flag: i32,
  BaseSeqID: i32(1),
  Pet: list(() => TPet, 2, 32),
});
export const TFightBlob = record('TFightBlob', {
  Head: sub(() => TBlobHead),
  WinCount: i32,
  LastWin: i32,
  LastGameTime: i32,
  HeartSkillValue: i32,
  FinishGameCount: i32,
  LastWinCount: i32,
});
/**
 * One delivery whose shape depends on its type number: 2 selects TExpressPet and 7 selects
 * TExpressGroupGoods. Code must check the type before reading fields, since the branches do not
 * have the same ones.
 */
export const TExpress = record('TExpress', {
  union: pick(2, ExpressType.EXPRESS_ITEM_TYPE, {
    1: () => TExpressAvatar,
    2: () => TExpressPet,
    3: () => TExpressItem,
    4: () => TExpressEcSysItem,
    5: () => TAvatarExpUpgradeItem,
    6: () => TAvatarSkillUpgradeItem,
    7: () => TExpressGroupGoods,
  }),
});
/**
 * Uses the same type numbers as TExpress. Each branch begins with its own Result, so success is
 * judged for each delivery as well as for the whole message.
 */
export const TExpressResult = record('TExpressResult', {
  union: pick(2, ExpressType.EXPRESS_ITEM_TYPE, {
    1: () => TExpressAvatarResult,
    2: () => TExpressPetResult,
    3: () => TExpressItemResult,
    4: () => TExpressEcSysItemResult,
    5: () => TAvatarExpUpgradeItemResult,
    6: () => TAvatarSkillUpgradeItemResult,
  }),
});
export const TSaleItem = record('TSaleItem', { ID: i32, Count: i32, SeqID: i32 });
/**
 * Up to 8 deliveries of mixed types in one request. ExpressFlag takes the ExpressFlagMask bits,
 * and it applies to the request as a whole and not to a single delivery.
 */
export const CReqExpressItem = message('CReqExpressItem', 15901, {
  ...giver,
  Item: list(() => TExpress, 2, 8),
  ExpressFlag: i32,
  OpenID: text(2, 128),
  YORLReason: i32,
  YORLSubReason: i32,
  YorlReserved: list(i32, 2, 16),
});
/**
 * Can't spread answer, because it names two players. The outer Result covers the request, while
 * the outcome of each delivery is inside Item.
 */
export const CRspExpressItem = message('CRspExpressItem', 15901, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Result: i32,
  SrcUin: u32(1),
  DstUin: u32(1),
  Item: list(() => TExpressResult, 2, 8),
});
export const CReqGetAvatarInfo = message('CReqGetAvatarInfo', 15904, {
  ...asker,
  AvatarID: list(i32, 2, MAX_QUERY_COUNT),
});
export const CReqGetPetInfo = message('CReqGetPetInfo', 15905, {
  ...asker,
  PetID: list(i32, 2, MAX_QUERY_COUNT),
});
export const CRspGetPetInfo = message('CRspGetPetInfo', 15905, {
  ...answer,
  CurrentPetIndex: i32(-1),
  CurrentPetID: i32,
  CurrentPetSeqID: i32,
  Pet: list(() => TPet, 2, 256),
});
export const CReqChangeAvatar = message('CReqChangeAvatar', 15906, {
  ...asker,
  ServiceTag: i32,
  AvatarID: i32,
  AvatarSeqID: i32,
});
/**
 * After the opening fields this repeats the TAvatar fields in the same order and types, under the
 * names AvatarID and AvatarSeqID. A change to TAvatar probably has to be made here too.
 */
export const CRspChangeAvatar = message('CRspChangeAvatar', 15906, {
  ...answer,
  AvatarID: i32,
  AvatarSeqID: i32,
  BuyTime: i32,
  ValidTime: i32,
  Exp: i32,
  Lvl: i16(1),
  SkillID: list(i32, 1, 8),
  Reserved: bytes(2, MAX_TRANSPARENT_LEN),
});
/**
 * UpdateType, with 1 for experience and 2 for skill, tells how the numbers in Op are meant. The
 * list itself is plain i32 values and does not show which case applies.
 */
export const CReqLevelUpAvatar = message('CReqLevelUpAvatar', 15908, {
  ...asker,
  ServiceTag: i32,
  AvatarID: i32,
  AvatarSeqID: i32,
  UpdateType: i32,
  Op: list(i32, 2, 8),
});
export const CRspLevelUpAvatar = message('CRspLevelUpAvatar', 15908, {
  ...answer,
  AvatarID: i32,
  AvatarSeqID: i32,
  UpdateType: i32,
  RetVal: list(i32, 2, 8),
});
/**
 * DeltaLvl is a change in level, while Lvl in the answer is the level itself: going from 3 to 5 is
 * sent as 2.
 */
export const CReqLevelUpPet = message('CReqLevelUpPet', 15909, {
  ...asker,
  ServiceTag: i32,
  PetID: i32,
  PetSeqID: i32,
  DeltaLvl: i32,
});
export const CRspLevelUpPet = message('CRspLevelUpPet', 15909, {
  ...answer,
  PetID: i32,
  PetSeqID: i32,
  Lvl: i32,
});
export const CReqCarryPet = message('CReqCarryPet', 15910, {
  ...asker,
  ServiceTag: i32,
  PetID: i32,
  PetSeqID: i32,
});
export const CRspCarryPet = message('CRspCarryPet', 15910, { ...answer, PetID: i32, PetSeqID: i32 });
/**
 * This list passes 4 where the others in this module pass 2 or 1. It belongs to the message
 * format, so copying the usual 2 would break it.
 */
export const CReqSaleItem = message('CReqSaleItem', 15911, {
  ...asker,
  ServiceTag: i32,
  SaleItem: list(() => TSaleItem, 4, 8),
});
/**
 * The shared fields are the whole answer. A sale of up to 8 items therefore gets one Result, with
 * nothing to say how a single item fared.
 */
export const CRspSaleItem = message('CRspSaleItem', 15911, answer);
export const CReqSaveAvatar = message('CReqSaveAvatar', 15923, { ...asker, AvatarInfo: list(i32, 2, 32) });
/**
 * Written out by hand because Uin comes before Result here, the reverse of answer.
 */
export const CRspSaveAvatar = message('CRspSaveAvatar', 15923, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  Result: i32,
  AvatarInfo: list(i32, 2, 32),
});
export const TExpressAvatar = record('TExpressAvatar', { ID: i32, Count: i32, Lvl: i16 });
export const TExpressPet = record('TExpressPet', { ID: i32, Count: i32, Lvl: i16 });
export const TExpressItem = record('TExpressItem', { ID: i32, Count: i32 });
/**
 * Count is an i64, unlike the i32 Count of the other deliveries, and FinalCount in its result is
 * an i64 to match.
 */
export const TExpressEcSysItem = record('TExpressEcSysItem', { ID: i32, Count: i64 });
/**
 * Acts on an avatar the player already has, so it names both AvatarID and AvatarSeqID where
 * TExpressAvatar gives just an ID and a Count.
 */
export const TAvatarExpUpgradeItem = record('TAvatarExpUpgradeItem', {
  AvatarID: i32,
  AvatarSeqID: i32,
  Exp: i32,
});
export const TAvatarSkillUpgradeItem = record('TAvatarSkillUpgradeItem', {
  AvatarID: i32,
  AvatarSeqID: i32,
  OldSkillID: i32,
  NewSkillID: i32,
});
export const TExpressGroupGoods = record('TExpressGroupGoods', { ID: i32, Count: i32 });
/**
 * Avatars and pets report a delivery with identical fields. If one of them needs a new field,
 * split this block first, or the other's layout changes as well.
 */
const creatureResult = {
  Result: i32,
  ID: i32,
  SeqID: i32,
  Lvl: i16,
  BuyTime: i32(1),
  ValidTime: i32(1),
};
export const TExpressAvatarResult = record('TExpressAvatarResult', creatureResult);
export const TExpressPetResult = record('TExpressPetResult', creatureResult);
export const TExpressItemResult = record('TExpressItemResult', {
  Result: i32,
  ID: i32,
  FinalCount: i32(1),
  ValidTime: i32,
  Seq: i32,
});
export const TExpressEcSysItemResult = record('TExpressEcSysItemResult', {
  Result: i32,
  ID: i32,
  FinalCount: i64(1),
});
/**
 * The key is lvl in lower case, unlike Lvl elsewhere, and reading Lvl from this result gives
 * undefined.
 */
export const TAvatarExpUpgradeItemResult = record('TAvatarExpUpgradeItemResult', {
  Result: i32,
  AvatarID: i32,
  AvatarSeqID: i32,
  lvl: i32,
  Exp: i32,
});
export const TAvatarSkillUpgradeItemResult = record('TAvatarSkillUpgradeItemResult', {
  Result: i32,
  AvatarID: i32,
  AvatarSeqID: i32,
  OldSkillID: i32,
  NewSkillID: i32,
});
/**
 * Account data shared by diamond operations and purchases. OpenKey, PfKey and PayToken are wrapped
 * in secret(), and a new credential added here needs the same wrapper.
 */
export const TCommonDiamondReqInfo = record('TCommonDiamondReqInfo', {
  OpenId: text(2, 1024),
  OpenKey: secret(text(2, 1024)),
  PfKey: secret(text(2, 1024)),
  Pf: text(2, 1024),
  PayToken: secret(text(2, 1024)),
  ServiceTag: i32,
});
export const TPayDiamondOpReq = record('TPayDiamondOpReq', {
  Amt: i32,
  DiamondAccType: bytes(2, 128),
  GoodName: bytes(2, 128),
});
/**
 * BillNo has the same type as in TPayDiamondOpRsp, so the bill number returned by a payment can be
 * handed back unchanged to cancel it.
 */
export const TCancelDiamondOpReq = record('TCancelDiamondOpReq', {
  Amt: i32,
  DiamondAccType: bytes(2, 128),
  BillNo: bytes(2, 128),
});
export const TPresentDiamondOpReq = record('TPresentDiamondOpReq', {
  PresentTimes: i32,
  DiscountId: bytes(2, 128),
  GiftId: bytes(2, 128),
});
export const TQueryDiamondOpRsp = record('TQueryDiamondOpRsp', {
  FirstSave: i32,
  Diamond: i32,
  GenDiamond: i32,
  SaveAmt: i32,
  GenExpire: i32,
});
export const TPayDiamondOpRsp = record('TPayDiamondOpRsp', { LeftDiamond: i32, BillNo: bytes(2, 128) });
export const TPresentDiamondOpRsp = record('TPresentDiamondOpRsp', { LeftDiamond: i32 });
export const TCancelDiamondOpRsp = record('TCancelDiamondOpRsp', { Reserved: i32 });
/**
 * The keys are DiamondOperationType values, with branches for 2, 3 and 4: a payment is 2 and uses
 * TPayDiamondOpReq.
 */
export const TDiamondOperationReq = record('TDiamondOperationReq', {
  union: pick(2, DiamondOperationType.DIAMOND_PAY_TYPE, {
    2: () => TPayDiamondOpReq,
    3: () => TCancelDiamondOpReq,
    4: () => TPresentDiamondOpReq,
  }),
});
/**
 * Has a branch for each of the four operation types. LeftDiamond exists only in the pay and
 * present branches, so check the type before reading a balance.
 */
export const TDiamondOperationRsp = record('TDiamondOperationRsp', {
  union: pick(2, DiamondOperationType.DIAMOND_QUERY_TYPE, {
    1: () => TQueryDiamondOpRsp,
    2: () => TPayDiamondOpRsp,
    3: () => TCancelDiamondOpRsp,
    4: () => TPresentDiamondOpRsp,
  }),
});
/**
 * Does not spread asker, because the order and names differ: AccType comes before ClientType, and
 * GameId takes the place of AppID. ReqInfo says who pays, ReqOper what is to be done.
 */
export const CReqDiamondOperation = message('CReqDiamondOperation', 15916, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  AccType: i32,
  ClientType: i32,
  GameId: i32,
  ReqInfo: sub(() => TCommonDiamondReqInfo),
  ReqOper: sub(() => TDiamondOperationReq),
  YORLReason: i32,
  YORLSubReason: i32,
  YorlReserved: list(i32, 2, 16),
});
/**
 * Result and Msg sit outside the union, so failure can be handled without looking at the branch.
 * Msg is raw bytes and has to be decoded before it is shown.
 */
export const CRspDiamondOperation = message('CRspDiamondOperation', 15916, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  Result: i32,
  Msg: bytes(2, 128),
  OperRsp: sub(() => TDiamondOperationRsp),
});
export const CReqChangeFace = message('CReqChangeFace', 15907, { ...asker, ServiceTag: i32, FaceID: i32 });
export const CRspChangeFace = message('CRspChangeFace', 15907, { ...answer, FaceID: i32 });
export const CReqGetPowerInfo = message('CReqGetPowerInfo', 15912, asker);
export const CRspGetPowerInfo = message('CRspGetPowerInfo', 15912, { ...answer, Power: i32, NeedTime: i32 });
export const CReqClearFightInfo = message('CReqClearFightInfo', 15913, { ...asker, ServiceTag: i32 });
export const CRspClearFightInfo = message('CRspClearFightInfo', 15913, answer);
/**
 * The punishment and its period travel as separate fields, and nothing here checks that
 * PunishBegTime comes before PunishEndTime.
 */
export const CReqUpdatePunishInfo = message('CReqUpdatePunishInfo', 15914, {
  ...asker,
  ServiceTag: i32,
  PunishFlag: i32,
  PunishBegTime: i32,
  PunishEndTime: i32,
  Reason: bytes(2, 128),
});
export const CRspUpdatePunishInfo = message('CRspUpdatePunishInfo', 15914, answer);
export const CReqExpressCharm = message('CReqExpressCharm', 15915, {
  ...asker,
  ServiceTag: i32,
  ExpressCharm: i32,
  IsResetTodayCharmBeforeExpress: i32,
});
/**
 * ActualExpressCharm is reported apart from the amount requested, so a caller should show this
 * value: asking for 100 does not prove that 100 was added. The last two fields give what may still
 * be added or taken today.
 */
export const CRspExpressCharm = message('CRspExpressCharm', 15915, {
  ...answer,
  ActualExpressCharm: i32,
  CharmAfterExpress: i32,
  HistoryMaxCharmAfterExpress: i32,
  TodayCharmAfterExpress: i32,
  TodayCanAddCharmLimit: i32,
  TodayCanReduceCharmLimit: i32,
});
export const CReqGetEcSysInfoFromDBAssist = message('CReqGetEcSysInfoFromDBAssist', 15920, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  SrcUin: u32(1),
  DstUin: u32(1),
  AccType: i32,
  ClientType: i32,
  GameID: i32,
  ServiceTag: i32,
});
/**
 * Currency, its month and day totals and HistoryCurrency are i64, while times and counters are
 * i32. The four bean fields at the end have the same names and order as in CRspGetReliefFunds.
 */
export const CRspGetEcSysInfoFromDBAssist = message('CRspGetEcSysInfoFromDBAssist', 15920, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  Result: i32,
  Currency: i64,
  MonthInc: i64,
  MonthDec: i64,
  DayInc: i64,
  DayDec: i64,
  LastChangeTime: i32,
  LastPresentBeanTime: i32,
  CreateTime: i32,
  UnusedRewardTime: i32,
  RewardCount: i32,
  LastUpdateTime: i32,
  HistoryCurrency: i64,
  PresentBeanCount: i32,
  PresentCountPerDay: i32,
  TriggerPresentPoint: i32,
  PresentBeanAmount: i32,
});
export const TGoodsItem = record('TGoodsItem', { GoodsID: i32, MoneyType: i32, Count: i32 });
/**
 * Not TGoodsItem with a Result in front: MoneyType and GoodsID change places and Count is gone, so
 * neither record can be built by spreading the other.
 */
export const TGoodsItemResult = record('TGoodsItemResult', { Result: i32, MoneyType: i32, GoodsID: i32 });
/**
 * One DiamondReqInfo covers the whole purchase, while each item states its own MoneyType, so a
 * single request can mix beans and diamonds.
 */
export const CReqBuyGoods = message('CReqBuyGoods', 15922, {
  ...giver,
  DiamondReqInfo: sub(() => TCommonDiamondReqInfo),
  GoodsItem: list(() => TGoodsItem, 2, 8),
});
/**
 * GoodsItem gives the outcome for each of up to 8 goods and ItemInfo lists up to 256 items. Each
 * list has its own count, so they must not be matched by index. LeftBean is an i64, LeftDiamond an
 * i32.
 */
export const CRspBuyGoods = message('CRspBuyGoods', 15922, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Result: i32,
  SrcUin: u32(1),
  DstUin: u32(1),
  GoodsItem: list(() => TGoodsItemResult, 2, 8),
  ItemInfo: list(() => TItem, 2, MAX_ITEM_COUNT),
  LeftDiamond: i32,
  LeftBean: i64,
});
export const TChestInfo = record('TChestInfo', { ItemID: i32, Count: i32, ValidTime: i32 });
export const CReqOpenChest = message('CReqOpenChest', 15924, { ...asker, ItemID: i32, ChestCount: i32(1) });
/**
 * ChestItemInfo and ItemInfo are independent lists with limits of 16 and 256. Entries of the first
 * have no Seq, so a particular owned item can be identified only through the second.
 */
export const CRspOpenChest = message('CRspOpenChest', 15924, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32(1),
  Result: i32,
  ItemID: i32,
  ChestCount: i32(1),
  ChestItemInfo: list(() => TChestInfo, 2, 16),
  ItemInfo: list(() => TItem, 2, MAX_ITEM_COUNT),
});
/**
 * GameID, AccountType and ClientType come in a different order and partly under other names than
 * in asker, so the fields are listed here and the shared block must not replace them.
 */
export const CReqUpdateUsingFace = message('CReqUpdateUsingFace', 15925, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  TryUsingFaceItemID: i32,
  Reserver: i32,
});
/**
 * Both this constant and the name given to message() are spelled CRsq, so a search for CRsp misses
 * the two face answers.
 */
export const CRsqUpdateUsingFace = message('CRsqUpdateUsingFace', 15925, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32,
  Result: i32,
  UsingFaceItemID: i32,
});
export const CReqGetUsingFace = message('CReqGetUsingFace', 15926, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32,
  GameID: i32,
  AccountType: i32,
  ClientType: i32,
  Reserver: i32,
});
export const CRsqGetUsingFace = message('CRsqGetUsingFace', 15926, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Uin: u32,
  Result: i32,
  UsingFaceItemID: i32,
});
export const CReqGetCharmInfo = message('CReqGetCharmInfo', 15927, asker);
/**
 * Has the order of answer, but Uin is a plain u32 here and not u32(1), so spreading answer would
 * not give the same definition.
 */
export const CRspGetCharmInfo = message('CRspGetCharmInfo', 15927, {
  Transparent: bytes(2, MAX_TRANSPARENT_LEN),
  Result: i32,
  Uin: u32,
  CharmValue: i32,
  HisCharmValue: i32,
  TodayCharm: i32,
  TodayCanAddCharmLimit: i32,
  TodayCanReduceCharmLimit: i32,
});
/**
 * IsAward is an i32 and not a boolean, so the caller has to supply a number.
 */
export const CReqFundsCardAward = message('CReqFundsCardAward', 15928, {
  ...asker,
  ItemID: i32,
  IsAward: i32,
});
export const CRspFundsCardAward = message('CRspFundsCardAward', 15928, { ...answer, ItemID: i32 });
