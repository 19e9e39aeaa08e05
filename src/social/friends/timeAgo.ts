import { clock } from '@/engine';
import { textOf } from '@/text';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const YEAR = 365 * DAY;

const units = [
  [YEAR, 'FriendSystem.Friend_gametime-year'],
  [DAY, 'FriendSystem.Friend_gametime-day'],
  [HOUR, 'FriendSystem.Friend_gametime-hour'],
  [0, 'FriendSystem.Friend_gametime-minitue'],
] as const;

/** How long ago a moment was, in seconds since 1970; empty when it is still to come. */
export function timeAgo(seconds: number): string {
  const gone = clock.now() - seconds * 1000;
  const [unit, text] = units.find(([length]) => gone >= length) ?? [];
  if (unit === undefined || !text) return '';
  return textOf(text, { num: Math.floor(gone / (unit || MINUTE)) });
}
