import type { Clock } from '@/base/clock';
import { Allowances, type Pace } from './Allowance';
import { blocksOf } from './origin';

/** A block of addresses has as much as so many of its homes, however many it has: others live there, too. */
const HOMES = 4;

/** An allowance for each home, and for the blocks that it lies in. */
export class HomeAllowances {
  private readonly homes: Allowances<string>;
  private readonly blocks: Allowances<string>;

  constructor(clock: Clock, { perSecond, burst }: Pace) {
    this.homes = new Allowances(clock, { perSecond, burst });
    this.blocks = new Allowances(clock, { perSecond: HOMES * perSecond, burst: HOMES * burst });
  }

  /** Whether somebody from an address may do it once more. */
  take(address: string, cost?: number): boolean {
    return this.ownersOf(address).every(([allowances, owner]) => allowances.take(owner, cost));
  }

  /** What somebody has done was dearer than expected. */
  charge(address: string, cost: number): void {
    for (const [allowances, owner] of this.ownersOf(address)) allowances.charge(owner, cost);
  }

  /** Whether `take` would allow it. */
  has(address: string): boolean {
    return this.ownersOf(address).every(([allowances, owner]) => allowances.restOf(owner) >= 1);
  }

  /** The home first: what it may not do counts for no neighbour. */
  private ownersOf(address: string): [Allowances<string>, string][] {
    const [home = address, ...blocks] = blocksOf(address).reverse();
    return [[this.homes, home], ...blocks.map((block): [Allowances<string>, string] => [this.blocks, block])];
  }
}
