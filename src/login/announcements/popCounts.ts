import { LocalManager } from '@/core/storage/LocalManager';
import { QvSafeParseJson } from '@/mirvo/util/json';

/** How often the player has seen an announcement today. */
interface PopCount {
  announcementId: number;
  popNum: number;
}

/** What is stored; a new day empties it. Damaged texts count as none. */
function popList(): PopCount[] {
  const text = LocalManager.getAnnouncementEveryDayPop();
  const stored = text ? QvSafeParseJson<{ popList?: PopCount[] }[]>(text) : undefined;
  const list = Array.isArray(stored) ? stored[0]?.popList : undefined;
  return Array.isArray(list) ? list : [];
}

const countOf = (list: PopCount[], id: number) =>
  list.find(({ announcementId }) => Number(announcementId) === id);

export const popsToday = (id: number): number => countOf(popList(), id)?.popNum ?? 0;

export function countPop(id: number): void {
  const list = popList();
  const count = countOf(list, id);
  if (count) count.popNum++;
  else list.push({ announcementId: id, popNum: 1 });
  LocalManager.setAnnouncementEveryDayPop(JSON.stringify([{ popList: list }]));
}

/** The servers' day may begin in the middle of the device's. */
export const forgetPops = () => LocalManager.setAnnouncementEveryDayPop('');
