import { clock } from '@/engine';
import { GAME_NAME } from '@/gameName';
import { ConstDefine } from '../const/ConstDefine';
import { DataModelManager } from '../model/DataModelManager';
import { host, type Notice } from '../util/host';
import { loadTable } from './loadTable';

/** A message that calls a player back to the game. */
export interface PushRow {
  localPushID: number;
  /** 0: once, on `assignDate`; 1: `count` times, every `space_day` days from now. */
  pushType: number;
  assignDate: string;
  space_day: number;
  hours_Minutes: string;
  count: number;
  /** "**" stands for the player's name. */
  pushContent: string;
}

let rows: PushRow[] | null = null;

export const LocalPushCfgModel = {
  /** Loads the table and has the device show its messages in place of the earlier ones. */
  loadLocalPushCfg(): void {
    loadTable<{ LocalPushList?: PushRow[] }[]>(ConstDefine.ConfigsType.LocalPushCfg, ([first]) => {
      rows = first?.LocalPushList ?? [];
      host.setNotices(rows.flatMap(noticesOf));
    });
  },

  /** The rows, or null while they are being loaded. */
  GetLocalPushInfo(): PushRow[] | null {
    if (!rows) LocalPushCfgModel.loadLocalPushCfg();
    return rows;
  },
};

/** Puts the player's name into a message; who has none yet is greeted without. */
function addressed(text = ''): string {
  const { userNickName: name, defaultUerNick } = DataModelManager.getModel('SessionModel');
  return name && name !== defaultUerNick ? text.replace('**', () => name) : text.replace(/ ?\*\*/, '');
}

function noticesOf(row: PushRow): Notice[] {
  const notice = (fireTime: Date): Notice => ({
    title: GAME_NAME,
    content: addressed(row.pushContent),
    fireTime: fireTime.getTime(),
  });
  if (row.pushType === 0) {
    const [year, month, day] = numbersOf(row.assignDate, '/', [1907, 1, 1]);
    const [hour, minute] = numbersOf(row.hours_Minutes, ':', [0, 0]);
    return [notice(new Date(year, month - 1, day, hour, minute))];
  }
  if (row.pushType !== 1) return [];
  const [hour, minute] = numbersOf(row.hours_Minutes, ':', [1, 1]);
  const today = new Date(clock.now());
  return Array.from({ length: row.count }, (_, k) => {
    const day = today.getDate() + (k + 1) * row.space_day;
    return notice(new Date(today.getFullYear(), today.getMonth(), day, hour, minute));
  });
}

/** The numbers of a text such as "20:00", or the given ones when it has another form. */
function numbersOf<Numbers extends number[]>(text: string, separator: string, otherwise: Numbers): Numbers {
  const parts = String(text).split(separator);
  const wellFormed = parts.length === otherwise.length && parts.every((part) => /^\d+$/.test(part));
  return wellFormed ? (parts.map(Number) as Numbers) : otherwise;
}
