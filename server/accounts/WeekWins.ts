import type { Calendar } from '../times';
import type { Account } from './Account';
import type { Accounts } from './Accounts';
import { thisWeek } from './statistics';

/** A player, and how many matches he has won this week. */
export interface Place {
  uin: number;
  wins: number;
}

/** Who has won more stands before who has won less. */
export const inOrder = (a: Place, b: Place): number => b.wins - a.wins || a.uin - b.uin;

/** Everybody who has won this week, in order. It is kept with each win: to look through all players takes seconds. */
export class WeekWins {
  private readonly winsByUin = new Map<number, number>();
  private readonly places: Place[] = [];
  private week = 0;

  constructor(
    accounts: Accounts,
    private readonly calendar: Calendar,
  ) {
    this.beginWeek();
    for (const uin of accounts.activeIn(this.week)) {
      const wins = this.winsIn(accounts.get(uin));
      if (wins === 0) continue;
      this.places.push({ uin, wins });
      this.winsByUin.set(uin, wins);
    }
    this.places.sort(inOrder);
    accounts.changed = (uin, account) => this.set(uin, this.winsIn(account));
  }

  of(uin: number): number {
    this.beginWeek();
    return this.winsByUin.get(uin) ?? 0;
  }

  /** The first places. */
  first(count: number): Place[] {
    this.beginWeek();
    return this.places.slice(0, count);
  }

  private winsIn(account: Readonly<Account> | undefined): number {
    return account ? thisWeek(account, this.calendar.week).weekWins : 0;
  }

  private beginWeek(): void {
    const { week } = this.calendar;
    if (week === this.week) return;
    this.week = week;
    this.winsByUin.clear();
    this.places.length = 0;
  }

  private set(uin: number, wins: number): void {
    const former = this.of(uin);
    if (wins === former) return;
    if (former > 0) this.places.splice(this.countBefore({ uin, wins: former }), 1);
    if (wins > 0) this.places.splice(this.countBefore({ uin, wins }), 0, { uin, wins });
    if (wins > 0) this.winsByUin.set(uin, wins);
    else this.winsByUin.delete(uin);
  }

  private countBefore(place: Place): number {
    let [low, high] = [0, this.places.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (inOrder(this.places[middle] as Place, place) < 0) low = middle + 1;
      else high = middle;
    }
    return low;
  }
}
