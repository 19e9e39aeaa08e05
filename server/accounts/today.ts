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

/**
 * Whether the last time was so many seconds ago, or there was none. One that lies ahead was noted by a clock that was
 * wrong, and counts for nothing.
 */
export function hasRested({ last }: Readonly<Account>, what: string, seconds: number, now: number): boolean {
  return Math.abs(now - (last[what] ?? 0)) >= seconds;
}
