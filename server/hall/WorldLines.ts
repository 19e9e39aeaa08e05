import type { Clock } from '@/base/clock';
import { Allowance, Allowances, type Pace } from '../gateway/Allowance';
import { blocksOf } from '../gateway/origin';

/** Lines of one player or one home that count when there are too many, and how fast they are forgotten. */
const REMEMBERED = { perSecond: 0.1, burst: 10 };

/** Has no more lines reach everybody than anybody reads. The fewer are left, the less may a speaker have said lately. */
export class WorldLines {
  private readonly left: Allowance;
  private readonly said: Allowances<number | string>;

  constructor(clock: Clock, pace: Pace) {
    this.left = new Allowance(clock, pace);
    this.said = new Allowances(clock, REMEMBERED);
  }

  /** Whether a player may say one more, who speaks from an address. */
  take(uin: number, address: string): boolean {
    const speakers = [uin, ...blocksOf(address)];
    const said = Math.max(...speakers.map((speaker) => this.said.usedBy(speaker)));
    if (this.left.rest < 1 + said) return false;
    for (const speaker of speakers) this.said.take(speaker);
    return this.left.take();
  }
}
