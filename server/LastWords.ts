import type { Clock } from '@/base/clock';

/** So many lines of a player are remembered, and so many players: who complains about words has just read them. */
const [LINES, SPEAKERS] = [10, 5000];

/** What each player has last said to all. Nothing of it is written down unless somebody complains about him. */
export class LastWords {
  private readonly lines = new Map<number, string[]>();

  constructor(private readonly clock: Clock) {}

  note(uin: number, text: string): void {
    const line = `${new Date(this.clock.now()).toISOString()} ${text}`;
    const lines = [...this.of(uin), line].slice(-LINES);
    this.lines.delete(uin); // the last to speak is the last to be forgotten
    this.lines.set(uin, lines);
    const [first = uin] = this.lines.keys();
    if (this.lines.size > SPEAKERS) this.lines.delete(first);
  }

  of(uin: number): readonly string[] {
    return this.lines.get(uin) ?? [];
  }

  forget(uin: number): void {
    this.lines.delete(uin);
  }
}
