import {
  BUY_TYPE,
  consumeType,
  extraOf,
  GIFT_DAYS,
  Goods,
  isForVideos,
  isIn,
  type Offer,
  type Period,
} from '@/protocol/goods';
import type { Account } from '../accounts/Account';
import { addCoins, addItem, isAmount } from '../accounts/items';
import type { Servers } from '../Servers';
import { secondsOf } from '../times';

const DAY = 86_400;
/** Seconds that a payment with real money may take. What an offer added when it began is still added. */
export const PAYING = 3600;
/** The type of the chat's gifts. */
const GIFT = 10;

export interface Amount {
  id: number;
  num: number;
}

/** A row of the shop. */
export interface ShopItem extends Offer {
  productID: string;
  goods: Amount[];
  putawayTime: Period;
}

interface GoodsStyle {
  id: number;
  type: number | string;
  consumeType: number;
  /** Of a gift that the chat sells, in gems. */
  price?: number;
}

interface GoodsGroup {
  itemStyle: { style: GoodsStyle[] };
}

/** Several goods that are sold together. */
interface GiftPack {
  GiftID: string;
  LimitID: number;
  Reward: { ItemID: string; ItemCount: string }[];
}

const packKey = ({ GiftID }: GiftPack) => `pack/${GiftID}`;

/** What the game sells and gives, by its tables. */
export class Catalogue {
  private readonly shop: () => ReadonlyMap<string, ShopItem>;
  private readonly styles: () => ReadonlyMap<number, GoodsStyle>;
  private readonly packs: () => readonly GiftPack[];

  constructor(private readonly servers: Servers) {
    const { tables } = servers;
    this.packs = tables.view((read) => {
      const { Gift } = read<{ Gift: GiftPack[] }>('PopGiftBagCfg');
      const wrong = Gift.find(({ Reward }) => !Reward.every(({ ItemCount }) => isAmount(Number(ItemCount))));
      if (wrong) throw new Error(`"${wrong.GiftID}" has an amount that is no whole number`);
      return Gift;
    });
    this.shop = tables.view((read) => {
      const { shopItem } = read<{ shopItem: ShopItem[] }>('ShopCfg');
      const wrong = shopItem.find(
        ({ price, goods }) => ![price, ...goods.map(({ num }) => num)].every(isAmount),
      );
      if (wrong) throw new Error(`"${wrong.productID}" has a price or an amount that is no whole number`);
      const paying = shopItem.find(({ labelNum }) => labelNum < 0);
      if (paying) throw new Error(`the label of "${paying.productID}" has a number below 0`);
      const unpaid = shopItem.find(({ buyType }) => !Array.isArray(buyType));
      if (unpaid) throw new Error(`nobody knows how to pay for "${unpaid.productID}"`);
      return new Map(shopItem.map((item) => [item.productID, item]));
    });
    this.styles = tables.view((read) => {
      const styles = read<GoodsGroup[]>('GoodsCfg').flatMap(({ itemStyle }) => itemStyle.style);
      const paying = styles.find(({ price = 0 }) => price < 0);
      if (paying) throw new Error(`the price of ${paying.id} is below 0`);
      return new Map(styles.map((style) => [style.id, style]));
    });
  }

  /** A product that is on sale now. */
  find(productId: string): ShopItem | undefined {
    const item = this.shop().get(productId);
    return item && isIn(item.putawayTime, secondsOf(this.servers.clock)) ? item : undefined;
  }

  /**
   * What a payment with real money brings; nothing for what is never sold so. Whoever has paid gets it, also when it is
   * not on sale any more.
   */
  paid(productId: string): ((account: Account) => void) | undefined {
    const item = this.shop().get(productId);
    if (item?.buyType.includes(BUY_TYPE.BUY_TYPE_MONEY)) {
      return (account) => {
        this.deliver(account, item, PAYING);
        if (item.goods.some(({ id }) => id === Goods.itemCards)) account.once['item card'] = true;
      };
    }
    const pack = this.packs().find(({ GiftID }) => GiftID === productId);
    return (
      pack &&
      ((account) => {
        for (const { ItemID, ItemCount } of pack.Reward)
          this.give(account, Number(ItemID), Number(ItemCount));
        account.once[packKey(pack)] = true;
        account.once.bought = true;
      })
    );
  }

  /** Whether a player has bought the gift pack that has this limit. */
  hasPack({ once }: Readonly<Account>, limitId: number): boolean {
    return this.packs().some((pack) => pack.LimitID === limitId && once[packKey(pack)]);
  }

  /** What a gift of the chat costs in gems, when it is sold. */
  giftPrice(id: number): number | undefined {
    return this.styles().get(id)?.price || undefined;
  }

  /** Products that are paid by watching ads. */
  get forAds(): ShopItem[] {
    return [...this.shop().values()].filter(isForVideos);
  }

  /** Hands out a product, with what an offer adds to it, or has added so many seconds ago. */
  deliver(account: Account, item: ShopItem, ago = 0): void {
    account.once.bought = true;
    const now = secondsOf(this.servers.clock);
    for (const { id, num } of item.goods) {
      const extra = Math.max(extraOf(item, num, now), extraOf(item, num, now - ago));
      this.give(account, id, num + extra);
    }
  }

  /** Gives coins, counted goods, days of a good that runs out, or gifts, which are counted and run out. */
  give(account: Account, id: number, count: number): void {
    const style = this.styles().get(id);
    if (id === Goods.coins) addCoins(account, count);
    else if (style?.consumeType !== consumeType.Time) addItem(account, id, count);
    else {
      const now = secondsOf(this.servers.clock);
      let item = account.items.find((item) => item.id === id);
      if (!item) {
        item = { seq: ++account.itemSeq, id, count: 1, start: now, end: now };
        account.items.push(item);
      }
      if (Number(style.type) === GIFT) {
        item.count = count + (item.end > now ? item.count : 0);
        item.end = now + GIFT_DAYS * DAY;
      } else item.end = Math.max(item.end, now) + count * DAY;
    }
  }
}
