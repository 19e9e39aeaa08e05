import { ServerTime } from '@/core/util/ServerTime';
import { textOf } from '@/text';

/** Units of a duration, in seconds, from the longest down. */
const UNITS = [
  [31_536_000, 'Year'],
  [86_400, 'Day'],
  [3600, 'Hour'],
  [60, 'Min'],
  [1, 'S'],
] as const;

const FOREVER = -1;
/** What stands there when the time is over. */
export const OVER = '0 s';

/** Whether a time has come, in seconds since 1970. */
export const isOver = (until: number): boolean => until !== FOREVER && until * 1000 <= ServerTime.now();

/** How long something still lasts. */
export function timeLeft(until: number): string {
  if (until === FOREVER) return textOf('label_text.Item_Duration_Permanent');
  const left = until - ServerTime.now() / 1000;
  return left < 0 ? OVER : durationText(left);
}

/**
 * A duration in seconds, in the player's language: the two longest units, of years only these, and never one with 0:
 * "2d 3h", "30 d". None is below 0.
 */
export function durationText(seconds: number): string {
  const left = Math.max(0, Math.floor(seconds));
  const first = Math.max(
    0,
    UNITS.findIndex(([unit]) => left >= unit),
  );
  const shown = left === 0 ? UNITS.slice(-1) : UNITS.slice(first, first === 0 ? 1 : first + 2);
  let rest = left;
  const parts = shown.map(([unit, name]) => {
    const count = Math.floor(rest / unit);
    rest %= unit;
    return { count, name: textOf(`label_text.Item_Duration_${name}`) };
  });
  const filled = parts.filter(({ count }, index) => index === 0 || count > 0);
  return filled.map(({ count, name }) => `${count}${filled.length > 1 ? '' : ' '}${name}`).join(' ');
}

/** Days that something can be used for, written beside its name: "7d". */
export const daysText = (days: number): string => `${days}${textOf('label_text.Item_Duration_Day')}`;
