import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { ServerTime } from '@/core/util/ServerTime';
import { ownLevel } from '@/player/ownLevel';
import { textOf } from '@/text';

/** Hours of the day, by the clock of this device. */
interface HourRange {
  BeginHour: string;
  EndHour: string;
}

/** One grand prix: a room that is open for some hours a day. Times are seconds since 1970. */
export interface GrandPrixRow {
  BeginTime: number;
  EndTime: number;
  /** The lowest level that may enter. */
  LeveLimit: number;
  /** Its row in the room table. */
  SceneID: number;
  /** None: it is open all day. */
  HourRange: HourRange[];
}

let table: GrandPrixRow[] = [];

/** When the grand prix is open, and for whom. */
export const GrandPrixCfgModel = {
  loadGrandPrixSetting(done?: () => void): void {
    loadTable<{ GrandPrix: GrandPrixRow[] }>(ConstDefine.ConfigsType.GrandPrixCfg, ({ GrandPrix }) => {
      table = GrandPrix;
      done?.();
    });
  },

  /** The one that runs or comes next. One that will not open again is over. */
  getGrandPrixCfgData(): GrandPrixRow | undefined {
    const row = table.find(({ EndTime }) => EndTime * 1000 > ServerTime.now());
    return row && nextOpening(row) < row.EndTime * 1000 ? row : undefined;
  },

  isLevel: ({ LeveLimit }: GrandPrixRow): boolean => ownLevel() >= LeveLimit,

  /** Whether it is open now, and the ms until it closes or opens. */
  getState(row: GrandPrixRow): { isOpen: boolean; left: number } {
    const now = ServerTime.now();
    const opening = nextOpening(row);
    const isOpen = opening <= now;
    return { isOpen, left: (isOpen ? nextClosing(row, now) : opening) - now };
  },
};

/** The time of an hour on the day of another time. */
const atHour = (time: number, hour: string) => new Date(time).setHours(Number(hour), 0, 0, 0);

/** The opening hours that a time lies in or before; absent when those of its day are over. */
const rangeOf = ({ HourRange }: GrandPrixRow, time: number) =>
  HourRange.find(({ EndHour }) => time < atHour(time, EndHour));

/** When it opens; while it is open, when it did. */
function nextOpening(row: GrandPrixRow): number {
  const begin = row.BeginTime * 1000;
  const [first] = row.HourRange;
  if (!first) return begin;
  const from = Math.max(begin, ServerTime.now());
  const range = rangeOf(row, from);
  if (range) return Math.max(begin, atHour(from, range.BeginHour));
  const tomorrow = new Date(from);
  tomorrow.setDate(tomorrow.getDate() + 1);
  return atHour(tomorrow.getTime(), first.BeginHour);
}

function nextClosing(row: GrandPrixRow, now: number): number {
  const end = row.EndTime * 1000;
  const range = rangeOf(row, now);
  return range ? Math.min(end, atHour(now, range.EndHour)) : end;
}

const unit = (name: string) => textOf(`label_text.Item_Duration_${name}`);
const units = [
  [86_400, 'Day'],
  [3600, 'Hour'],
  [60, 'Min'],
  [1, 'S'],
] as const;
/** Index of the greatest unit to tell some seconds in: a whole minute is still 60 seconds. */
const unitOf = (seconds: number) => {
  const index = units.findIndex(([length]) => seconds > length);
  return index < 0 ? units.length - 1 : index;
};

/** A duration in ms in its two greatest units, as in "1 d 1 h". */
export function getTimeDelayNum(ms: number): string {
  const seconds = Math.round(Math.abs(ms) / 1000);
  const index = unitOf(seconds);
  const [length, name] = units[index] ?? units[3];
  const first = `${Math.floor(seconds / length)} ${unit(name)}`;
  if (length === 1) return first;
  const rest = seconds % length;
  const [restLength, restName] = units.slice(index + 1).find(([smaller]) => rest >= smaller) ?? units[3];
  return `${first} ${Math.floor(rest / restLength)} ${unit(restName)}`;
}

/** The same in one unit, as in "12min". */
export function getTimeDelayIcon(ms: number): string {
  const seconds = Math.round(Math.abs(ms) / 1000);
  const [length, name] = units[unitOf(seconds)] ?? units[3];
  return length === 1 ? `${seconds} ${unit(name)}` : `${Math.floor(seconds / length)}${unit(name)}`;
}
