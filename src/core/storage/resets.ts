import { clock, storage } from '@/engine';
import { getList, getString, getUin, removeString, setString } from './playerStore';

/** Counters that end with the day; under each name stands the list of the keys that were written. */
export type DailyCounter = 'AdConfirmAlertCount' | 'AdGameCount' | 'AdShowCount';
const dailyCounters: DailyCounter[] = ['AdConfirmAlertCount', 'AdGameCount', 'AdShowCount'];

/** Followed by the player's id: when his counters were last forgotten. */
const DAY_KEY = 'SaveCurrentDayTiem_';

let sameDay = true;

/** False as soon as this run has found a new day. */
export function isToDay(): boolean {
  return sameDay;
}

/** At each login: forgets yesterday's counters and once-a-day marks. */
export function removeEveryDay(): void {
  const key = DAY_KEY + getUin();
  const last = storedDate(key);
  const now = new Date(clock.now());
  if (last?.toDateString() === now.toDateString()) return;
  setString(key, now.toISOString());
  if (!last) return;
  sameDay = false;
  clearDayString();
}

/** What the daily reset forgets: this player's own counters. */
export function clearDayString(): void {
  removeString(`AutoShowSpinOnlyOne${getUin()}`);
  const players = storage.keys().flatMap((key) => (key.startsWith(DAY_KEY) ? key.slice(DAY_KEY.length) : []));
  for (const listKey of dailyCounters) {
    for (const key of getList(listKey)) if (ownerOf(key, players) === String(getUin())) removeString(key);
  }
  removeString('luckPanelState');
  removeString('luckSevenDiceNum');
  for (const key of ['GiftBagDay2', 'AddFriendActivityEveryDayPopup', 'AnnouncementEveryDayPopup']) {
    removeString(key, true);
  }
}

/** A counter's key ends with its player's id; of those that fit, the longest is meant. */
function ownerOf(key: string, players: string[]): string {
  const fitting = [...players, String(getUin())].filter((player) => key.endsWith(player));
  return fitting.reduce((one, other) => (other.length > one.length ? other : one), '');
}

/**
 * At each login: forgets the weekly offers that were shown, to whichever account. Weeks begin on Sunday. A date in
 * the future, from a device that was set wrong, counts as passed.
 */
export function removeEveryWeek(): void {
  const key = 'SaveCurrentWeekTiem';
  const last = storedDate(key);
  const now = new Date(clock.now());
  if (last && last <= now && sundayBefore(now) === sundayBefore(last)) return;
  setString(key, now.toISOString());
  if (!last) return;
  for (const stored of storage.keys()) if (/^GiftBagWeek2\d*$/.test(stored)) removeString(stored);
}

function storedDate(key: string): Date | null {
  const date = new Date(getString(key) ?? '');
  return Number.isNaN(date.getTime()) ? null : date;
}

/** The midnight at which the date's week began. */
function sundayBefore(date: Date): number {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() - date.getDay()).getTime();
}
