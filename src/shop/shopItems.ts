import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { isShowVersion } from '@/core/util/PublicFunction';
import { ServerTime } from '@/core/util/ServerTime';

/** Something that the shop sells. */
export interface ShopItem {
  productID: string;
  /** The goods that it is, as a text. */
  minuteKey: string;
  /** How much of them; days of timed goods. */
  curNum: number;
  /** A value of `goodsType`. */
  type: number;
  price: number;
  /** Ways to pay: values of `ShopBuyType`. */
  buyType: number[];
  /** The versions that sell it, and from when to when, in seconds since 1970. */
  showVersion: string;
  putawayTime: { begin: { time_stamp: number }; end: { time_stamp: number } };
}

let rows: ShopItem[] = [];

/** What the shop's table says. */
export const shopItems = {
  load(): void {
    loadTable<{ shopItem: ShopItem[] }>(ConstDefine.ConfigsType.ShopCfg, ({ shopItem }) => {
      rows = shopItem;
    });
  },

  /** What is sold now of a kind, a value of `goodsType`. */
  onSale(kind: number): ShopItem[] {
    const now = ServerTime.now() / 1000;
    const goods = DataModelManager.getModel('GoodsModel');
    return rows.filter(({ type, minuteKey, showVersion, putawayTime: { begin, end } }) => {
      const isOpen = begin.time_stamp <= now && now <= end.time_stamp;
      return type === kind && isOpen && isShowVersion(showVersion) && goods.getGoodsStyle(minuteKey);
    });
  },
};
