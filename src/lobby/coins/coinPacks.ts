import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import type { PopGiftBagModel } from '@/shop/PopGiftBagModel';
import { VantryFbModel } from '@/shop/VantryFbModel';
import { ShopBuyMode } from '../shop/ShopBuyMode';
import { StoreCfgModel } from '../shop/StoreCfgModel';
import { isInForce, type Validity } from './grant';

/** A product of the shop, or a gift pack. */
export const BuyType = { SHOP: '1', POP_GIFT_BAG: '2' } as const;

interface PackTable {
  /** The packs of each room; rooms that share an id are told apart by their stake. */
  enter: { id: number; deductCoin: number; base_Id?: string; discount_Id?: string }[];
  gift: { id: string; type: string; connectID: string }[];
  ctrlSwitch?: Validity;
}

/** Coins that are sold for money. */
export interface CoinPack {
  coins: number;
  price: string;
  /** A picture of the atlas "goods". */
  picture: string;
  /** It shows by itself what was in it. */
  isGift: boolean;
  buy(paid: () => void, failed: () => void): void;
}

/** The base pack and the discount pack; one of them may be missing. */
export type CoinPacks = readonly [base?: CoinPack, discount?: CoinPack];

function shopPack(product: string): CoinPack | undefined {
  const item = StoreCfgModel.getShopData(product);
  if (!item?.moneyPrice) return undefined;
  return {
    coins: item.row.goods[0]?.num ?? 0,
    price: item.moneyPrice,
    picture: `goods/${item.row.iconUrl}`,
    isGift: false,
    buy: (paid, failed) => ShopBuyMode.moneyPay(item.row.productID, paid, failed),
  };
}

function giftPack(shop: typeof PopGiftBagModel, id: string): CoinPack | undefined {
  const pack = shop.GetCurWindowInfo(id);
  const price = pack && shop.ToShowPrice(pack);
  if (!pack || !price) return undefined;
  const goods = DataModelManager.getModel('GoodsModel');
  const reward = pack.Reward.find(({ ItemID }) => goods.isGoodsType(ItemID, GoodsCfgId.Gold));
  const coins = Number(reward?.ItemCount ?? 0);
  return {
    coins,
    price,
    picture: `goods/${goods.CountGetStyle(GoodsCfgId.Gold, coins)?.localUrl}`,
    isGift: true,
    buy: (paid, failed) => shop.CheckCountToBuy(pack, paid, failed),
  };
}

/** Finds the coins that are sold to a player who cannot pay the stake of a room; none where they have no price, or nobody takes money. */
export function findPacks({ id, minbean }: RoomRow, found: (packs?: CoinPacks) => void): void {
  if (!VantryFbModel.canPay()) {
    found();
    return;
  }
  const use = ({ enter, gift, ctrlSwitch = {} }: PackTable) => {
    const offer = enter.findLast((row) => row.id === id && row.deductCoin === minbean);
    const rows = [offer?.base_Id, offer?.discount_Id].map((key) => gift.findLast((row) => row.id === key));
    const tell = (gifts?: typeof PopGiftBagModel) => {
      const [base, discount] = rows.map((row) => {
        if (row?.type === BuyType.SHOP) return shopPack(row.connectID);
        return row && gifts && giftPack(gifts, row.connectID);
      });
      found((base || discount) && isInForce(ctrlSwitch) ? [base, discount] : undefined);
    };
    if (rows.some((row) => row?.type === BuyType.POP_GIFT_BAG))
      import('@/shop/PopGiftBagModel').then(
        (loaded) => tell(loaded.PopGiftBagModel),
        () => found(),
      );
    else tell();
  };
  loadTable<PackTable>(ConstDefine.ConfigsType.InsufficientCoinCfg, use, found);
}
