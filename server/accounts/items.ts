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

/** Whether a player has some of a good at a time, in seconds since 1970. */
export const hasItem = (account: Readonly<Account>, id: number, now: number): boolean =>
  account.items.some((item) => item.id === id && item.count > 0 && (item.end === 0 || item.end > now));

/** Whether this can be an amount of coins or goods, which are never parted. */
export const isAmount = (value: unknown): boolean => Number.isSafeInteger(value) && Number(value) >= 0;

/** A text would be put behind the other digits, and a part of a coin stay for ever. */
function checkWhole(count: number): void {
  if (!Number.isSafeInteger(count)) throw new TypeError(`${JSON.stringify(count)} is no whole number`);
}

/** Adds to a counted good, or takes of it with a number below 0. There must be enough. */
export function addItem(account: Account, id: number, count: number): void {
  checkWhole(count);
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
  checkWhole(coins);
  if (account.coins + coins < 0) throw new RangeError(`player ${account.uin} has too few coins`);
  account.coins += coins;
}
