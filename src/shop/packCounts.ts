import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { LocalManager } from '@/core/storage/LocalManager';
import { QvSafeParseJson } from '@/mirvo/util/json';

/** How often a pack has opened on each occasion, as it is kept on the device. */
type Shown = { giftID: string; Scene: { type: number; num: number }[] }[];

/** Counts how often the packs open on an occasion: by day, and by week where the player comes in rarely. */
export function packCounts(occasion: PopGiftBagSceneType) {
  const isWeekly = occasion === PopGiftBagSceneType.ShopWeek;
  const text = isWeekly ? LocalManager.getGiftBagWeek() : LocalManager.getGiftBagDay();
  const shown = shownIn(text);
  const find = (giftID: string) =>
    shown.find((pack) => pack.giftID === giftID)?.Scene.find(({ type }) => type === occasion);
  return {
    get: (giftID: string) => find(giftID)?.num ?? 0,
    add(giftID: string): void {
      const scene = find(giftID);
      if (scene) scene.num++;
      else {
        const first = { type: occasion, num: 1 };
        const pack = shown.find((pack) => pack.giftID === giftID);
        if (pack) pack.Scene.push(first);
        else shown.push({ giftID, Scene: [first] });
      }
      const changed = JSON.stringify(shown);
      if (isWeekly) LocalManager.setGiftBagWeek(changed);
      else LocalManager.setGiftBagDay(changed);
    },
  };
}

/** Damaged texts count as none. */
function shownIn(text: string | null): Shown {
  const shown = text ? QvSafeParseJson(text) : undefined;
  return Array.isArray(shown) ? shown : [];
}
