import type { Clock } from '@/base/clock';
import type { Message } from './Message';

/** For so long, in ms, somebody who was away can learn how his match has ended. */
const KEPT = 1_800_000;

/** How the last match of each player has ended, until his next one begins. */
export class Endings {
  private readonly notes = new Map<number, Message>();

  constructor(private readonly clock: Clock) {}

  of(uin: number): Message | undefined {
    return this.notes.get(uin);
  }

  note(uin: number, ending: Message): void {
    this.notes.set(uin, ending);
    this.clock.setTimeout(() => {
      if (this.notes.get(uin) === ending) this.notes.delete(uin);
    }, KEPT);
  }

  forget(uin: number): void {
    this.notes.delete(uin);
  }
}
