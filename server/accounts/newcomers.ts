import { Goods } from '@/protocol/goods';
import type { Account } from './Account';
import { addCoins, addItem, countOf } from './items';

/** Has a newcomer begin with a first stake; the rest of what he gets waits until he has played. */
export function keepBack(account: Account, firstStake: number): void {
  const coins = account.coins - firstStake;
  const gems = countOf(account, Goods.gems);
  addCoins(account, -coins);
  addItem(account, Goods.gems, -gems);
  account.keptBack = { coins, gems };
}

/** Gives him the rest, if there is any. */
export function giveRest(account: Account): void {
  const { coins, gems } = account.keptBack;
  addCoins(account, coins);
  addItem(account, Goods.gems, gems);
  account.keptBack = { coins: 0, gems: 0 };
}
