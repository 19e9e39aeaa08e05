import type { Account } from './Account';

/** A row of the backpack. Counted goods have no end. */
export interface Item {
  seq: number;
  id: number;
  count: number;
  /** Seconds since 1970; 0 for counted goods. */
  start: number;
  end: number;
}

export function countOf(account: Account, id: number): number {
  return account.items.reduce((sum, item) => (item.id === id ? sum + item.count : sum), 0);
}

/** Adds to a counted good, or takes of it with a number below 0. There must be enough. */
export function addItem(account: Account, id: number, count: number): void {
  if (count === 0) return;
  let item = account.items.find((item) => item.id === id && item.end === 0);
  if (!item) {
    item = { seq: ++account.itemSeq, id, count: 0, start: 0, end: 0 };
    account.items.push(item);
  }
  item.count += count;
  if (item.count < 0) throw new RangeError(`player ${account.uin} has too little of ${id}`);
  if (item.count === 0) account.items.splice(account.items.indexOf(item), 1);
}

/** Adds to a balance, or takes from it; it never falls below 0. */
export function addCoins(account: Account, coins: number): void {
  if (account.coins + coins < 0) throw new RangeError(`player ${account.uin} has too few coins`);
  account.coins += coins;
}
