import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ServerTime } from '@/core/util/ServerTime';
import { isShowVersion } from '@/core/util/Version';

/** From when to when, in seconds since 1970. */
export interface Period {
  begin: { time_stamp: number };
  end: { time_stamp: number };
}

/** Something that the shop sells. */
export interface ShopItem {
  /** Key of its name, in the group "Shop". */
  name: string;
  /** Its picture in the atlas "goods". */
  iconUrl: string;
  productID: string;
  /** Products of one group are the same thing for another time, or more of it; 0 for none. */
  groupType: number;
  /** A value of `labelType`, and what it tells: a part of the price, or an extra amount. */
  labelType: number;
  labelNum: number;
  /** Key of its description, in the group "Shop"; "0" for none. */
  describe: string;
  /** The placement of the video that it is given for; "0" for none. */
  adId: string;
  /** What the player gets. */
  goods: { id: number | string; num: number }[];
  discountTime?: Period;
  extraTime?: Period;
  /** The goods that it is, as a text. */
  minuteKey: string;
  /** How much of them; days of timed goods. */
  curNum: number;
  /** A value of `goodsType`. */
  type: number;
  price: number;
  /** Ways to pay: values of `ShopBuyType`. */
  buyType: number[];
  /** The versions that sell it, and from when to when. */
  showVersion: string;
  putawayTime: Period;
}

let rows: ShopItem[] = [];

/** What the shop's table says. */
export const shopItems = {
  /** Everything, in the order of the table. */
  all: (): readonly ShopItem[] => rows,

  load(): void {
    loadTable<{ shopItem: ShopItem[] }>(ConstDefine.ConfigsType.ShopCfg, ({ shopItem }) => {
      rows = shopItem;
    });
  },

  /** What is sold now of a kind, a value of `goodsType`. */
  onSale(kind: number): ShopItem[] {
    const now = ServerTime.now() / 1000;
    const goods = DataModelManager.getModel('GoodsModel');
    return rows.filter(({ type, minuteKey, showVersion, putawayTime }) => {
      const isOpen = isIn(putawayTime, now);
      return type === kind && isOpen && isShowVersion(showVersion) && goods.getGoodsStyle(minuteKey);
    });
  },
};

export const twoDigits = (value: number) => Math.round(value * 100) / 100;

export function isDiscounted({ labelType, discountTime }: ShopItem): boolean {
  return labelType === ConstDefine.labelType.Sale && isIn(discountTime, ServerTime.now() / 1000);
}

/** What something costs now, in coins or gems. */
export function priceOf(item: ShopItem): number {
  return isDiscounted(item) ? twoDigits(item.price * (item.labelNum || 1)) : item.price;
}

/** Whether a time, in seconds since 1970, lies in a period; nothing lies in an absent one. */
export function isIn(period: Period | undefined, time: number): boolean {
  return period !== undefined && period.begin.time_stamp <= time && time <= period.end.time_stamp;
}
