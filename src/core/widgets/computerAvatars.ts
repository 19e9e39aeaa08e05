import { LocalManager } from '../storage/LocalManager';

/** Pictures of computer players: "img_avatar_ai_0" to "img_avatar_ai_118". */
const COUNT = 119;
/** How many of them a newcomer may choose from. */
const CHOICES = 10;

/**
 * The picture of a computer player, which he keeps on this device. A newcomer takes one that no other wears, if
 * he finds it; else the name is that of no picture.
 */
export function computerAvatar(uin: number): string {
  const worn = { ...LocalManager.getJson<Record<string, string>>('AiHeadUrlData') };
  const own = `AI${uin}`;
  if (!worn[own]) {
    const taken = new Set(Object.values(worn).map(Number));
    const choices = Array.from({ length: CHOICES }, (_, step) => (uin + step) % COUNT);
    worn[own] = String(choices.find((index) => !taken.has(index)) ?? '');
    LocalManager.setSaveAIUrlData(JSON.stringify(worn));
  }
  return `img_avatar_ai_${worn[own]}`;
}
