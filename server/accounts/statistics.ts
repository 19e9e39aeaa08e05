import { STATIS_KINDS } from '@/protocol/lobby/personalInfo';
import type { Account } from './Account';

export type MatchKind = (typeof STATIS_KINDS)[number];

export interface Statistics {
  /** In the order of `STATIS_KINDS`. */
  kinds: { won: number; lost: number }[];
  /** This week's matches against other players. */
  week: number;
  weekMatches: number;
  weekWins: number;
  weekCoins: number;
}

export function emptyStatistics(): Statistics {
  const kinds = STATIS_KINDS.map(() => ({ won: 0, lost: 0 }));
  return { kinds, week: 0, weekMatches: 0, weekWins: 0, weekCoins: 0 };
}

/** Counts a match that is over. `coins` is what the player won in it. */
export function countMatch(account: Account, kind: MatchKind, isWon: boolean, week: number, coins = 0): void {
  const entry = account.statistics.kinds[STATIS_KINDS.indexOf(kind)];
  if (entry) entry[isWon ? 'won' : 'lost']++;
  if (kind === 'Computer') return;
  const counts = thisWeek(account, week);
  counts.weekMatches++;
  if (isWon) counts.weekWins++;
  counts.weekCoins += Math.max(0, coins);
  account.streak = isWon ? account.streak + 1 : 0;
  account.losses = isWon ? 0 : account.losses + 1;
}

/** The statistics, with the counts of a former week back at 0. */
export function thisWeek(account: Readonly<Account>, week: number): Statistics {
  const { statistics } = account;
  if (statistics.week !== week)
    Object.assign(statistics, { week, weekMatches: 0, weekWins: 0, weekCoins: 0 });
  return statistics;
}
