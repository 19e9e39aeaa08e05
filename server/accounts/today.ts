import { dayOf } from '../times';
import type { Account } from './Account';

/** How often the player did something today. */
export function countToday(account: Readonly<Account>, what: string, seconds: number): number {
  return account.day === dayOf(seconds) ? (account.today[what] ?? 0) : 0;
}

/** Counts it once more, unless it was done `most` times today. */
export function useToday(account: Account, what: string, most: number, seconds: number): boolean {
  const count = countToday(account, what, seconds);
  if (count >= most) return false;
  if (account.day !== dayOf(seconds)) {
    account.day = dayOf(seconds);
    account.today = {};
  }
  account.today[what] = count + 1;
  return true;
}
