import { MessageCenter } from '@/core/event/MessageCenter';
import { clock } from '@/engine';

/** For so long nobody is asked again by another player whom he has just rejected, in ms. */
const QUIET = 120_000;

/** Whom the player has rejected, and when, in ms of the running clock. */
const rejected = new Map<number, number>();
MessageCenter.addListen(rejected, () => rejected.clear(), 'LoggedOut');

/** The player has rejected an invitation, or the wish to be his friend. */
export function noteRejected(uin: number): void {
  rejected.set(uin, clock.elapsed());
}

/** Whether the player has just told somebody that he does not want to. */
export const isRejected = (uin: number): boolean =>
  clock.elapsed() < (rejected.get(uin) ?? Number.NEGATIVE_INFINITY) + QUIET;
