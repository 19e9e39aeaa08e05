// What is sold and given, and what it costs: the game shows it, and the servers decide by it.

/** Goods that the rules know by themselves. */
export const Goods = {
  coins: 40000001,
  luckyBox: 452041000,
  itemCards: 452041002,
  gems: 452042001,
} as const;

/** How a row of the shop is paid. */
export const BUY_TYPE = {
  BUY_TYPE_MONEY: 1,
  BUY_TYPE_BEAN: 2,
  BUY_TYPE_AD: 3,
  BUY_TYPE_AD_BEAN: 4,
  BUY_TYPE_GEMSTONE: 5,
} as const;

/** How a good is used up: by count, by time, never. */
export const consumeType = { Number: 1, Time: 2, Perpetual: 3 } as const;

/** Days for which a gift of the chat can be kept. */
export const GIFT_DAYS = 14;

/** Labels of shop rows. */
export const labelType = {
  None: 0,
  Sale: 1,
  Hot: 2,
  New: 3,
  ExtarNum: 4,
  BestDeal: 5,
  ExtarRatio: 6,
} as const;

/** From when to when, in seconds since 1970. */
export interface Period {
  begin: { time_stamp: number };
  end: { time_stamp: number };
}

/** Whether a time, in seconds since 1970, lies in a period; nothing lies in an absent one. */
export const isIn = (period: Period | undefined, time: number): boolean =>
  period !== undefined && period.begin.time_stamp <= time && time <= period.end.time_stamp;

/** What a row of the shop tells of its price. */
export interface Offer {
  /** Ways to pay: values of `BUY_TYPE`. */
  buyType: number[];
  /** The placement of the video that it is given for; "0" for none. */
  adId: string;
  price: number;
  /** A value of `labelType`, and what it tells: a part of the price, or an extra amount. */
  labelType: number;
  labelNum: number;
  discountTime?: Period;
  extraTime?: Period;
}

export const isDiscounted = (offer: Offer, time: number): boolean =>
  offer.labelType === labelType.Sale && isIn(offer.discountTime, time);

/** What something costs at a time, in coins or gems: these are never parted. */
export const priceOf = (offer: Offer, time: number): number =>
  Math.round(offer.price * ((isDiscounted(offer, time) && offer.labelNum) || 1));

/** Whether something is given for watched videos. */
export const isForVideos = ({ buyType, adId }: Offer): boolean =>
  buyType.includes(BUY_TYPE.BUY_TYPE_AD) && adId !== '0';

/** Whether a buyer gets more than the row names. */
export const hasExtra = (offer: Offer, time: number): boolean =>
  (offer.labelType === labelType.ExtarNum || offer.labelType === labelType.ExtarRatio) &&
  isIn(offer.extraTime, time);

/** What a buyer gets at a time on top of an amount. */
export function extraOf(offer: Offer, amount: number, time: number): number {
  if (!hasExtra(offer, time)) return 0;
  return offer.labelType === labelType.ExtarNum ? offer.labelNum : Math.floor(amount * offer.labelNum);
}

const gemGift = (number: number, giftCount = 1) => ({
  id: 452010000 + number,
  NewGiftId: 452011000 + number,
  giftCount,
});

/** What players throw at each other for gems: its id for one, that for several, and how many it is. */
export const gemGifts = [gemGift(13), gemGift(14), gemGift(15), gemGift(16, 10)] as const;
