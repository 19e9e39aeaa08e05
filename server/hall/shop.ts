import { BUY_TYPE, Goods, isForVideos, priceOf } from '@/protocol/goods';
import {
  CReqBuyItemMsgPara,
  CReqGetAdItemInfoMsgPara,
  FOR_NOTHING,
  FOR_VIDEO,
  SHOP_RESULT,
} from '@/protocol/lobby/shop';
import { CReqGetItemInfo, CRspGetItemInfo } from '@/protocol/platform/dbAssist';
import type { Account } from '../accounts/Account';
import { addCoins, addItem, countOf } from '../accounts/items';
import { countToday, hasRested, useToday } from '../accounts/today';
import type { Servers } from '../Servers';
import { LAST_MOMENT, secondsOf } from '../times';
import type { ShopItem } from './goods';

const UNKNOWN_ITEM = -1;
const adKey = (productId: string) => `ad/${productId}`;

/** What a player owns, and what he can buy with coins, gems and time. */
export function serveShop(servers: Servers): void {
  const { hall, accounts, catalogue, clock, calendar, settings } = servers;

  hall.serve(CReqGetItemInfo.MsgID, CReqGetItemInfo, ({ ItemID }, { uin }) => {
    const now = secondsOf(clock);
    const wanted = ItemID.tvalue;
    const items = accounts.get(uin)?.items ?? [];
    const valid = items.filter(
      ({ id, end }) => (end === 0 || end > now) && (!wanted.length || wanted.includes(id)),
    );
    return new CRspGetItemInfo().fill({
      Uin: uin,
      Item: valid.map(({ seq, id, count, start, end }) => ({
        Seq: seq,
        ID: id,
        Count: count,
        BuyTime: start,
        StartTime: start,
        // Many days can be bought one after the other.
        ValidTime: Math.min(end, LAST_MOMENT),
      })),
      ServerTime: now,
    });
  });

  hall.answer(CReqGetAdItemInfoMsgPara, (_ask, { uin }) => {
    const account = accounts.get(uin);
    const looked = catalogue.forAds.map(({ productID }) =>
      account ? countToday(account, adKey(productID), calendar.today) : 0,
    );
    return {
      Result: 0,
      LookGapSecond: settings.shop.adGaps,
      AdItemID: catalogue.forAds.map(({ productID }) => productID),
      LookedNum: looked,
      LeftLookNum: looked.map((count) => settings.shop.adsPerDay - count),
      Reserve0: account?.once['item card'] ? 1 : 0,
    };
  });

  /** Watched ads pay as long as there are some left today; nothing for what is never paid so, or not any more. */
  const payWithAd = (account: Account, item: ShopItem, now: number) => {
    const { adsPerDay, adGaps } = settings.shop;
    const key = adKey(item.productID);
    const looked = countToday(account, key, calendar.today);
    if (!isForVideos(item) || looked >= adsPerDay) return undefined;
    const gap = adGaps[Math.min(looked, adGaps.length - 1)] ?? 0;
    if (!hasRested(account, key, gap, now)) return SHOP_RESULT.NO_ADS_LEFT_TODAY;
    useToday(account, key, adsPerDay, calendar.today);
    account.last[key] = now;
    return 0;
  };

  const payWithCoins = (account: Account, { buyType }: ShopItem, price: number) => {
    if (buyType.includes(BUY_TYPE.BUY_TYPE_BEAN)) {
      if (account.coins < price) return SHOP_RESULT.NOT_ENOUGH_COINS;
      addCoins(account, -price);
      return 0;
    }
    return buyType.includes(BUY_TYPE.BUY_TYPE_AD) ? SHOP_RESULT.NO_ADS_LEFT_TODAY : UNKNOWN_ITEM;
  };

  hall.answer(CReqBuyItemMsgPara, ({ BuyType, ShopItemID, Reserve0 }, { uin }) => {
    const item = catalogue.find(ShopItemID.tvalue);
    if (!item) return { Result: UNKNOWN_ITEM };
    const now = secondsOf(clock);
    const price = priceOf(item, now);
    const shown = Reserve0.tvalue;
    const isPriceNamed = shown > 0 || shown === FOR_NOTHING;
    if (isPriceNamed && Math.max(0, shown) !== price)
      return { Result: SHOP_RESULT.OTHER_PRICE, Reserve0: price };
    const Result = accounts.change([uin], (account) => {
      if (BuyType.tvalue === BUY_TYPE.BUY_TYPE_GEMSTONE) {
        if (!item.buyType.includes(BUY_TYPE.BUY_TYPE_GEMSTONE)) return UNKNOWN_ITEM;
        if (countOf(account, Goods.gems) < price) return SHOP_RESULT.NOT_ENOUGH_COINS;
        addItem(account, Goods.gems, -price);
      } else {
        const withAd = isPriceNamed ? undefined : payWithAd(account, item, now);
        const result =
          withAd ??
          (shown === FOR_VIDEO ? SHOP_RESULT.NO_ADS_LEFT_TODAY : payWithCoins(account, item, price));
        if (result !== 0) return result;
      }
      catalogue.deliver(account, item);
      return 0;
    });
    if (Result === 0) hall.tellAll(uin);
    return { Result };
  });
}
