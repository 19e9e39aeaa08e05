import { LocalManager } from '@/core/storage/LocalManager';
import { clock } from '@/engine';

// How often a video was watched today, and when last. Stored by player and placement: never change a form.

const keyOf = (name: string, placement: string) => `${name}${LocalManager.getUin()}_${placement}`;

function today(): string {
  const now = new Date(clock.now());
  return [now.getFullYear(), now.getMonth() + 1, now.getDate()].join('.');
}

export const dailyWatches = {
  /** Watches left; a new day begins with all of them. */
  left(placement: string, all: number): number {
    const dayKey = keyOf('AppAdDateTime', placement);
    const stored = LocalManager.getString(keyOf('AppAdShowCount', placement));
    if (all < 0 || (stored !== null && LocalManager.getString(dayKey) === today())) {
      return all < 0 ? all : Number(stored) || 0;
    }
    LocalManager.setString(dayKey, today());
    LocalManager.setString(keyOf('AppAdShowCount', placement), all);
    LocalManager.removeString(keyOf('AppAdCoolCdTime', placement));
    return all;
  },

  /** Notes a watch, after which so many are left. */
  note(placement: string, left: number): void {
    LocalManager.setString(keyOf('AppAdDateTime', placement), today());
    LocalManager.setString(keyOf('AppAdShowCount', placement), left);
    LocalManager.setString(keyOf('AppAdCoolCdTime', placement), clock.now());
  },

  /** Seconds left of a wait that began with the last watch. */
  wait(placement: string, seconds: number): number {
    const key = keyOf('AppAdCoolCdTime', placement);
    const gone = Math.floor((clock.now() - Number(LocalManager.getString(key) ?? 0)) / 1000);
    if (gone >= 0) return Math.max(0, seconds - gone);
    // The device's clock was set back.
    LocalManager.setString(key, clock.now());
    return seconds;
  },
};
