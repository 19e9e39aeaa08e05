import { assign } from '@/base/assign';
import { UIManager } from '@/core/ui/UIManager';
import { currentMatch } from './currentMatch';
import type { Course } from './Match';
import type { Own } from './own';

// The player's way into a room, to a seat, through a match and to the next one. It changes here alone.

/**
 * Where the player is on his way: he comes into a room, waits for the others because he wants to play, sits at a table
 * that has not asked him yet, plays, or rests there after the match.
 */
export type Stage = 'none' | 'comes' | 'waits' | 'sits' | 'plays' | 'rests';

type Way = Own<Course, 'stage' | 'isAgain' | 'isTableFree'>;

const course = () => currentMatch().course;
const go = (way: Partial<Way>) => assign<Way>(course(), way);

/** The player is on his way into a room. */
export function setOut(): void {
  go({ stage: 'comes', isAgain: false, isTableFree: false });
}

/** The room has let him in, where he may have a seat already. Who waits goes on waiting. */
export function enter(hasSeat: boolean): void {
  const isWaiting = course().stage === 'waits';
  go({ stage: hasSeat ? 'sits' : isWaiting ? 'waits' : 'comes' });
}

/** He wants to play as soon as the others are there. */
export function awaitOthers(): void {
  go({ stage: 'waits' });
}

/** His question for a seat is answered: he has one, or not. */
export function sit(hasSeat: boolean): void {
  go({ stage: hasSeat ? 'sits' : 'comes' });
}

/** The match has begun: what he was asked while he waited holds no longer. */
export function play(): void {
  go({ stage: 'plays', isAgain: false, isTableFree: false });
  UIManager.getInstance().moveOn();
}

/** The match is over for everybody at the table. Who waits for another one already goes on waiting. */
export function rest(): void {
  const isWaiting = course().stage === 'waits';
  go({ stage: isWaiting ? 'waits' : 'rests', isTableFree: true });
}

/** He wants another match, without going back to the lobby. */
export function lookForAnother(): void {
  go({ stage: 'comes', isAgain: true });
}
