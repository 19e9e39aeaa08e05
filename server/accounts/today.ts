import type { Account } from './Account';

/** How often the player did something today. */
export function countToday(account: Readonly<Account>, what: string, today: number): number {
  return account.day === today ? (account.today[what] ?? 0) : 0;
}

/** Counts it once more, unless it was done `most` times today. */
export function useToday(account: Account, what: string, most: number, today: number): boolean {
  const count = countToday(account, what, today);
  if (count >= most) return false;
  if (account.day !== today) {
    account.day = today;
    account.today = {};
  }
  account.today[what] = count + 1;
  return true;
}
