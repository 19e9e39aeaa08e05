import { looselyEqual } from '@/core/util/SelfMap';
import { clock } from '@/engine';

const [MINUTE, HOUR, DAY, YEAR] = [60, 3600, 86_400, 31_536_000] as const;
export const twoDigits = (value: number) => String(value).padStart(2, '0');

/** Minutes and seconds of a cool-down, as in "01:15"; empty when none runs. */
export function getCoolingTimeStr(seconds: number): string {
  if (typeof seconds !== 'number' || !(seconds > 0)) return '';
  return `${twoDigits(Math.floor(seconds / MINUTE))}:${twoDigits(Math.floor(seconds % MINUTE))}`;
}

/** Local date and time, as in "2024:05:06 07:08:09"; ten digits are seconds since 1970, others milliseconds. */
export function formatTimestamp(time: number | string = clock.now(), between = ' ', inside = ':'): string {
  const date = new Date(Number(time) * (String(time).length === 10 ? 1000 : 1));
  const join = (...values: number[]) => values.map(twoDigits).join(inside);
  const day = join(date.getFullYear(), date.getMonth() + 1, date.getDate());
  return day + between + join(date.getHours(), date.getMinutes(), date.getSeconds());
}

/** The two units of each way to tell a duration, in seconds. */
const MODES = [
  [YEAR, 'y', DAY, 'd'],
  [DAY, 'd', HOUR, 'h'],
  [HOUR, 'h', MINUTE, 'm'],
  [MINUTE, 'm', 1, 's'],
] as const;

/** A duration in ms: -1 as "26:00:05", 0 to 3 in two units from years and days down, as in "2d 3h", 4 in seconds. */
export function fromatTime(ms = 0, mode = -1): string | undefined {
  const seconds = Math.floor(ms / 1000);
  if (mode === -1) {
    const parts = [seconds / HOUR, (seconds % HOUR) / MINUTE, seconds % MINUTE];
    return parts.map((part) => twoDigits(Math.floor(part))).join(':');
  }
  if (mode === 4) return `${seconds} s`;
  const units = MODES[mode];
  if (!units) return undefined;
  const [long, longName, short, shortName] = units;
  const first = Math.floor(seconds / long);
  const second = Math.floor((seconds % long) / short);
  if (first > 0 === second > 0) return `${first}${longName} ${second}${shortName}`;
  return first > 0 ? `${first} ${longName}` : `${second} ${shortName}`;
}

/** The time left, in the units that suit it. */
export function fromatLeftTime(ms: number): string {
  const shortest = [DAY, HOUR, MINUTE].findIndex((unit) => ms >= unit * 1000);
  return fromatTime(ms, shortest < 0 ? 4 : shortest + 1) as string;
}

/** Whether now lies in a window: 0 never, 1 always, "begin-end" or only a begin, in seconds since 1970. */
export function isOpenTime(window: string | number): boolean {
  if (looselyEqual(window, 0) || looselyEqual(window, 1)) return looselyEqual(window, 1);
  const now = Math.round(clock.now() / 1000);
  const [begin, end] = String(window).split('-');
  const isOver = end !== undefined && !(now <= Number.parseInt(end, 10));
  return Number.parseInt(begin ?? '', 10) <= now && !isOver;
}

/** Local date and time of seconds since 1970, as in "2024-03-5 7:4:0". */
export function timestampToTime(seconds: number): string {
  const date = new Date(seconds * 1000);
  const month = String(date.getMonth() + 1).padStart(2, '0');
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].join(':');
  return `${date.getFullYear()}-${month}-${date.getDate()} ${time}`;
}
