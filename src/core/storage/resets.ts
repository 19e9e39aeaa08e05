import { clock, storage } from '@/engine';
import { getList, getString, getUin, removeString, setString } from './playerStore';

/** Counters that end with the day; under each name stands the list of the keys that were written. */
export type DailyCounter = 'AdConfirmAlertCount' | 'AdGameCount' | 'AdShowCount';
const dailyCounters: DailyCounter[] = ['AdConfirmAlertCount', 'AdGameCount', 'AdShowCount'];

let sameDay = true;

/** False as soon as this run has found a new day. */
export function isToDay(): boolean {
  return sameDay;
}

/** At each login: forgets yesterday's counters and once-a-day marks. */
export function removeEveryDay(): void {
  const key = `SaveCurrentDayTiem_${getUin()}`;
  const last = storedDate(key);
  const now = new Date(clock.now());
  if (last?.toDateString() === now.toDateString()) return;
  setString(key, now.toISOString());
  if (!last) return;
  sameDay = false;
  clearDayString();
}

/** What the daily reset forgets. */
export function clearDayString(): void {
  const wheelCounter = getString('AutoShowSpinOnlyOne');
  if (wheelCounter) removeString(wheelCounter);
  for (const listKey of dailyCounters) for (const key of getList(listKey)) removeString(key);
  removeString('luckPanelState');
  removeString('luckSevenDiceNum');
  for (const key of ['GiftBagDay2', 'AddFriendActivityEveryDayPopup', 'AnnouncementEveryDayPopup']) {
    removeString(key, true);
  }
}

/** At each login: forgets the weekly offers that were shown, to whichever account. Weeks begin on Sunday. */
export function removeEveryWeek(): void {
  const key = 'SaveCurrentWeekTiem';
  const last = storedDate(key);
  const now = new Date(clock.now());
  if (last && sundayBefore(now) <= sundayBefore(last)) return;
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
