import { MessageCenter } from '@/core/event/MessageCenter';
import { clock } from '@/engine';

/** For so long nobody is asked again by a friend whom he has just rejected, in ms. */
const QUIET = 120_000;

/** Friends whose invitation the player has rejected, and when, in ms of the running clock. */
const rejected = new Map<number, number>();
MessageCenter.addListen(rejected, () => rejected.clear(), 'LoggedOut');

/** The player has rejected the invitation of a friend. */
export function noteRejected(uin: number): void {
  rejected.set(uin, clock.elapsed());
}

/** Whether the player has just told a friend that he does not want to play. */
export const isRejected = (uin: number): boolean =>
  clock.elapsed() < (rejected.get(uin) ?? Number.NEGATIVE_INFINITY) + QUIET;
