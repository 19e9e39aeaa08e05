import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { host } from '@/core/util/host';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import type { GoodsItems } from '../shop/GoodsItems';
import { StoreCfgModel } from '../shop/StoreCfgModel';
import { isInForce, type Validity } from './grant';

interface PackTable {
  /** The packs of each room; rooms that share an id are told apart by their stake. */
  enter: { id: number; deductCoin: number; base_Id?: string; discount_Id?: string }[];
  gift: { id: string; type: string; connectID: string }[];
  ctrlSwitch?: Validity;
}

/** The base pack and the discount pack; one of them may be missing. */
export type CoinPacks = readonly [base?: GoodsItems, discount?: GoodsItems];

/** A pack that is a product of the shop. */
const SHOP = '1';

/** Finds the coins that are sold to a player who cannot pay the stake of a room; none where money buys nothing. */
export function findPacks({ id, minbean }: RoomRow, found: (packs?: CoinPacks) => void): void {
  if (!host.isInstantGame()) {
    found();
    return;
  }
  const use = ({ enter, gift, ctrlSwitch = {} }: PackTable) => {
    const offer = enter.findLast((row) => row.id === id && row.deductCoin === minbean);
    const packs = [offer?.base_Id, offer?.discount_Id].map((key) => {
      const pack = gift.findLast((row) => row.id === key && row.type === SHOP);
      const item = pack && StoreCfgModel.getShopData(pack.connectID);
      return item?.moneyPrice ? item : undefined;
    });
    found(packs.some(Boolean) && isInForce(ctrlSwitch) ? [packs[0], packs[1]] : undefined);
  };
  loadTable<PackTable>(ConstDefine.ConfigsType.InsufficientCoinCfg, use, found);
}
