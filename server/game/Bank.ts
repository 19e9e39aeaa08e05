import { Goods } from '@/protocol/goods';
import type { Account } from '../accounts/Account';
import type { Accounts } from '../accounts/Accounts';
import { addCoins, addItem, countOf } from '../accounts/items';
import { giveRest } from '../accounts/newcomers';
import { countMatch, type MatchKind } from '../accounts/statistics';
import { countToday, useToday } from '../accounts/today';
import { issueVoucher, MATCH_VIDEO } from '../accounts/vouchers';
import type { Calendar } from '../times';

/** What a player owns, as far as tables are concerned. */
export interface Holdings {
  coins: number;
  gems: number;
  /** They pay for items in a match. */
  cards: number;
  experience: number;
  /** Matches won in a row. */
  streak: number;
  /** Matches against others, all his life. */
  matches: number;
  /** Those won without a contest, which are not among them. */
  walkovers: number;
}

/** What is added to them. */
export interface Change {
  coins?: number;
  gems?: number;
  cards?: number;
  /** Coins staked in a running match; a server that starts gives them back. */
  held?: number;
}

const holdingsOf = (account: Account): Holdings => ({
  coins: account.coins,
  gems: countOf(account, Goods.gems),
  cards: countOf(account, Goods.itemCards),
  experience: account.experience,
  streak: account.streak,
  matches: account.statistics.kinds.slice(1).reduce((sum, { won, lost }) => sum + won + lost, 0),
  walkovers: account.walkovers,
});

export const nothing: Holdings = {
  coins: 0,
  gems: 0,
  cards: 0,
  experience: 0,
  streak: 0,
  matches: 0,
  walkovers: 0,
};

/** How a match has ended for a player. */
export interface Ending {
  uin: number;
  prize: number;
  /** What he had staked. */
  held: number;
  experience: number;
  hasWon: boolean;
  /** Both sides have moved; otherwise it is nobody's victory. */
  isContest: boolean;
  /** He has stayed until somebody had won by playing. */
  isPlayedOut: boolean;
  kind: MatchKind;
  mode: number;
  opponents: readonly number[];
  /** The right to coins for a video, once. */
  video?: { token: string; coins: number };
}

/** What has been excused to a player today: matches that he has left unheard. */
const EXCUSES = 'unheard matches';

/** So many opponents are remembered. */
const MEMORY = 20;

function end(account: Account, ending: Ending, seconds: number, week: number): void {
  const { prize, video, mode, opponents } = ending;
  addCoins(account, prize);
  account.held -= ending.held;
  account.experience += ending.experience;
  if (ending.isContest || !ending.hasWon) countMatch(account, ending.kind, ending.hasWon, week, prize);
  else account.walkovers++;
  if (ending.isPlayedOut) giveRest(account);
  const met = opponents.map((uin) => ({ uin, time: seconds, mode }));
  const earlier = account.opponents.filter(({ uin }) => !opponents.includes(uin));
  account.opponents = [...met, ...earlier].slice(0, MEMORY);
  if (video) {
    issueVoucher(account, { purpose: MATCH_VIDEO, id: Goods.coins, count: video.coins }, video.token);
  }
}

/** The accounts as tables use them. */
export class Bank {
  constructor(
    private readonly accounts: Accounts,
    private readonly calendar: Calendar,
  ) {}

  of(uin: number): Holdings {
    const account = this.accounts.get(uin);
    return account ? holdingsOf(account) : nothing;
  }

  /** One whole change of a player; false, and nothing has changed, when he has too little. */
  change(uin: number, change: Change): boolean {
    return this.changeAll(new Map([[uin, change]]));
  }

  /** One whole change of several players. Who has had himself forgotten has nothing any more. */
  changeAll(changes: ReadonlyMap<number, Change>): boolean {
    if (![...changes.keys()].every((uin) => this.accounts.get(uin))) return false;
    try {
      this.accounts.change([...changes.keys()], (...drafts) => {
        for (const account of drafts) apply(account, changes.get(account.uin) ?? {});
      });
      return true;
    } catch (error) {
      if (error instanceof RangeError) return false;
      throw error;
    }
  }

  /** How many matches a player has left today without loss, though they had begun. */
  excusesOf(uin: number): number {
    const account = this.accounts.get(uin);
    return account ? countToday(account, EXCUSES, this.calendar.today) : 0;
  }

  /** Counts one more of them. */
  countExcuse(uin: number): void {
    if (!this.accounts.has(uin)) return;
    this.accounts.change([uin], (account) => {
      useToday(account, EXCUSES, Number.POSITIVE_INFINITY, this.calendar.today);
    });
  }

  /**
   * Ends a match for several players, and lowers the stakes that others would have back, in one whole change. Gives the
   * endings of those that there still are.
   */
  settle(endings: readonly Ending[], lowered: ReadonlyMap<number, number>, seconds: number): Ending[] {
    const known = endings.filter(({ uin }) => this.accounts.has(uin));
    const byPlayer = new Map(known.map((ending) => [ending.uin, ending]));
    const others = [...lowered.keys()].filter((uin) => this.accounts.has(uin));
    this.accounts.change([...byPlayer.keys(), ...others], (...drafts) => {
      for (const account of drafts) {
        const ending = byPlayer.get(account.uin);
        if (ending) end(account, ending, seconds, this.calendar.week);
        account.held -= lowered.get(account.uin) ?? 0;
      }
    });
    return known;
  }

  /** What was staked in matches that a stopped server has taken with it. */
  returnStakes(): void {
    for (const uin of this.accounts.activeIn(this.calendar.week)) {
      const held = this.accounts.get(uin)?.held ?? 0;
      if (held !== 0) this.change(uin, { coins: held, held: -held });
    }
  }
}

function apply(account: Account, change: Change): void {
  addCoins(account, change.coins ?? 0);
  addItem(account, Goods.gems, change.gems ?? 0);
  addItem(account, Goods.itemCards, change.cards ?? 0);
  account.held += change.held ?? 0;
}
