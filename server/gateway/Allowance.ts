import type { Clock } from '@/base/clock';

/** So much a second, and an amount at once after a rest. */
export interface Pace {
  readonly perSecond: number;
  readonly burst: number;
}

export const perDay = (count: number): Pace => ({ perSecond: count / 86_400, burst: count });

/** Lets somebody do a thing at a pace. */
export class Allowance {
  private left: number;
  private last: number;

  constructor(
    private readonly clock: Clock,
    private readonly pace: Pace,
  ) {
    this.left = pace.burst;
    this.last = clock.elapsed();
  }

  /** Whether it may be done once more; what is dear counts more than once. */
  take(cost = 1): boolean {
    this.left = this.rested;
    this.last = this.clock.elapsed();
    if (this.left < cost) return false;
    this.left -= cost;
    return true;
  }

  /** What is left. */
  get rest(): number {
    return this.rested;
  }

  /** Counts what has turned out to be dear. Who has had more than there was waits for longer. */
  charge(cost: number): void {
    this.left = this.rested - cost;
    this.last = this.clock.elapsed();
  }

  /** How much was taken lately. */
  get used(): number {
    return this.pace.burst - this.rested;
  }

  /** Whether it has been left alone long enough to be as good as new. */
  get isFull(): boolean {
    return this.rested >= this.pace.burst;
  }

  private get rested(): number {
    const { perSecond, burst } = this.pace;
    return Math.min(burst, this.left + ((this.clock.elapsed() - this.last) / 1000) * perSecond);
  }
}

const FEW = 100;

/** An allowance for each player, or for each address: who goes and comes again has no more than before. */
export class Allowances<Owner> {
  private readonly byOwner = new Map<Owner, Allowance>();
  /** With so many owners it is time to forget those that have rested. */
  private many = FEW;

  constructor(
    private readonly clock: Clock,
    private readonly pace: Pace,
  ) {}

  /** Whether somebody may do it once more. */
  take(owner: Owner, cost?: number): boolean {
    return this.of(owner).take(cost);
  }

  /** What somebody has done was dearer than expected. */
  charge(owner: Owner, cost: number): void {
    if (cost > 0) this.of(owner).charge(cost);
  }

  /** How much somebody has taken lately. */
  usedBy(owner: Owner): number {
    return this.byOwner.get(owner)?.used ?? 0;
  }

  /** What somebody may still take. */
  restOf(owner: Owner): number {
    return this.byOwner.get(owner)?.rest ?? this.pace.burst;
  }

  private of(owner: Owner): Allowance {
    const known = this.byOwner.get(owner);
    if (known) return known;
    this.forgetRested();
    const allowance = new Allowance(this.clock, this.pace);
    this.byOwner.set(owner, allowance);
    return allowance;
  }

  private forgetRested(): void {
    if (this.byOwner.size < this.many) return;
    for (const [owner, allowance] of this.byOwner) if (allowance.isFull) this.byOwner.delete(owner);
    this.many = Math.max(FEW, 2 * this.byOwner.size);
  }
}
