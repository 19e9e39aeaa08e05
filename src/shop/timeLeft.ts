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

/** How long something still lasts, as "1d 0h". */
export function timeLeft(until: number): string {
  if (until === FOREVER) return textOf('label_text.Item_Duration_Permanent');
  const left = until - ServerTime.now() / 1000;
  return left < 0
    ? OVER
    : partsOf(left)
        .map(({ count, name }) => `${count}${name}`)
        .join(' ');
}

/** The two longest units of a duration in seconds, in the player's language; of years only these. None is below 0. */
function partsOf(seconds: number): { count: number; name: string }[] {
  const left = Math.max(0, Math.floor(seconds));
  const first = left === 0 ? UNITS.length - 1 : UNITS.findIndex(([unit]) => left >= unit);
  let rest = left;
  return UNITS.slice(first, first === 0 ? 1 : first + 2).map(([unit, name]) => {
    const count = Math.floor(rest / unit);
    rest %= unit;
    return { count, name: textOf(`label_text.Item_Duration_${name}`) };
  });
}

/** A duration in seconds without units of which there are none: "2d 3h", "30 d". */
export function durationText(seconds: number): string {
  const filled = partsOf(seconds).filter(({ count }, index) => index === 0 || count > 0);
  return filled.map(({ count, name }) => `${count}${filled.length > 1 ? '' : ' '}${name}`).join(' ');
}

/** Days that something can be used for, written beside its name: "7d". */
export const daysText = (days: number): string => `${days}${textOf('label_text.Item_Duration_Day')}`;
