import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ServerTime } from '@/core/util/ServerTime';
import { isShowVersion } from '@/core/util/Version';
import { isIn, type Offer, type Period, priceOf } from '@/protocol/goods';

/** Something that the shop sells. */
export interface ShopItem extends Offer {
  /** Key of its name, in the group "Shop". */
  name: string;
  /** Its picture in the atlas "goods". */
  iconUrl: string;
  productID: string;
  /** Products of one group are the same thing for another time, or more of it; 0 for none. */
  groupType: number;
  /** Key of its description, in the group "Shop"; "0" for none. */
  describe: string;
  /** What the player gets. */
  goods: { id: number | string; num: number }[];
  /** The goods that it is, as a text. */
  minuteKey: string;
  /** How much of them; days of timed goods. */
  curNum: number;
  /** A value of `goodsType`. */
  type: number;
  /** The versions that sell it, and from when to when. */
  showVersion: string;
  putawayTime: Period;
}

let rows: ShopItem[] = [];

/** What offers go by, in seconds since 1970. */
export const shopTime = (): number => ServerTime.now() / 1000;

/** What the shop's table says. */
export const shopItems = {
  /** Everything, in the order of the table. */
  all: (): readonly ShopItem[] => rows,

  load(): void {
    loadTable<{ shopItem: ShopItem[] }>(ConstDefine.ConfigsType.ShopCfg, ({ shopItem }) => {
      rows = shopItem;
    });
  },

  /** What a product costs now, in coins or gems; 0 when there is none. */
  priceOf(productID: string): number {
    const row = rows.find((item) => item.productID === productID);
    return row ? priceOf(row, shopTime()) : 0;
  },

  /** What is sold now of a kind, a value of `goodsType`. */
  onSale(kind: number): ShopItem[] {
    const now = shopTime();
    const goods = DataModelManager.getModel('GoodsModel');
    return rows.filter(({ type, minuteKey, showVersion, putawayTime }) => {
      const isOpen = isIn(putawayTime, now);
      return type === kind && isOpen && isShowVersion(showVersion) && goods.getGoodsStyle(minuteKey);
    });
  },
};
