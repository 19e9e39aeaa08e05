import { i16, i32, list, message, record, str, u32 } from '@/records';
import { request } from '../request';
import { reserves } from './reserves';

// The shop: purchases, and the items that are paid by watching ads.

export const SVRID_TARVO_SHOP = 373;
export const TARVO_MAX_ITEM_INFO_NUM = 256;
export const TARVO_MAX_LOOK_NUM_PER_DAY = 64;

export const MSGID_C2S_TARVO_SHOP_GET_AD_ITEM_INFO = 37301;
export const MSGID_C2S_TARVO_SHOP_BUY_ITEM = 37302;

/** Why a purchase fails. */
export const SHOP_RESULT = {
  NO_ADS_LEFT_TODAY: -10007,
  /** Or gems, where these are the price. */
  NOT_ENOUGH_COINS: -10012,
  /** It will arrive later. */
  NOT_DELIVERED_YET: -10015,
  /** It has another price than the player was shown. */
  OTHER_PRICE: -10016,
} as const;

/** What a request for something that a video was watched for names as its price. */
export const FOR_VIDEO = -1;

/** What it names for a price of 0. */
export const FOR_NOTHING = -2;

const server = SVRID_TARVO_SHOP;
const identity = { Uin: u32, GameID: i16, AccountType: i16, ClientType: i16 };

export const CRspAdItemInfoMsgPara = record('CRspAdItemInfoMsgPara', {
  Result: i32,
  MaxLookGapNum: i16,
  /** Seconds to wait after so many ads; the last one holds for all that follow. */
  LookGapSecond: list(i16, 'MaxLookGapNum', TARVO_MAX_LOOK_NUM_PER_DAY),
  AdItemNum: i16,
  AdItemID: list(str(16), 'AdItemNum', TARVO_MAX_ITEM_INFO_NUM),
  LookedNum: list(i16, 'AdItemNum', TARVO_MAX_ITEM_INFO_NUM),
  LeftLookNum: list(i16, 'AdItemNum', TARVO_MAX_ITEM_INFO_NUM),
  ...reserves,
  /** 1 when the player has bought the item card. */
  Reserve0: i32,
});

export const CReqGetAdItemInfoMsgPara = request(
  message('CReqGetAdItemInfoMsgPara', MSGID_C2S_TARVO_SHOP_GET_AD_ITEM_INFO, { ...identity, ...reserves }),
  { server, answer: CRspAdItemInfoMsgPara },
);

export const CRspBuyItemMsgPara = record('CRspBuyItemMsgPara', {
  /** 0, or a value of `SHOP_RESULT`. */
  Result: i32,
  ...reserves,
  /** The price now, when it is another one. */
  Reserve0: i32,
});

export const CReqBuyItemMsgPara = request(
  message('CReqBuyItemMsgPara', MSGID_C2S_TARVO_SHOP_BUY_ITEM, {
    ...identity,
    /** `BUY_TYPE_GEMSTONE` when it is paid with gems, else 0. */
    BuyType: i16,
    ShopItemID: str(16),
    ...reserves,
    /** The price that the player was shown, `FOR_NOTHING` or `FOR_VIDEO`; older games name none. */
    Reserve0: i32,
  }),
  { server, answer: CRspBuyItemMsgPara },
);
