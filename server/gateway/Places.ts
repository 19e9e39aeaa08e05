import type { Clock } from '@/base/clock';
import { HomeAllowances } from './HomeAllowances';
import { blocksOf } from './origin';

/** What an operator may set. */
interface Limits {
  most: number;
  mostPerAddress: number;
  /** New ones from one address, a second and at once. */
  comingPerSecond: number;
  comingAtOnce: number;
}

/** Ends who has a place; false when he keeps it. */
type Leave = () => boolean;

/** A block of addresses, or a home in it, with the places that it has. */
class Block {
  taken = 0;
  private readonly parts = new Map<string, Block>();
  /** Ends who has a place, the last one last. */
  private readonly holders = new Set<Leave>();

  add(end: Leave, [name, ...rest]: readonly string[]): void {
    this.taken++;
    if (name === undefined) {
      this.holders.add(end);
      return;
    }
    const part = this.parts.get(name) ?? new Block();
    this.parts.set(name, part);
    part.add(end, rest);
  }

  /** False when he had none any more. */
  remove(end: Leave, [name, ...rest]: readonly string[]): boolean {
    const part = name === undefined ? undefined : this.parts.get(name);
    if (!(part ? part.remove(end, rest) : this.holders.delete(end))) return false;
    this.taken--;
    if (part?.taken === 0) this.parts.delete(name as string);
    return true;
  }

  takenBy([name, ...rest]: readonly string[]): number {
    return name === undefined ? this.taken : (this.parts.get(name)?.takenBy(rest) ?? 0);
  }

  /** Ends the last one where most are taken, if the newcomer's have far fewer; false when nobody gives his place up. */
  makeRoom([name, ...rest]: readonly string[]): boolean {
    const own = this.parts.get(name as string);
    const larger = this.partsWithMoreThan(2 * (own?.taken ?? 0) + 1);
    return larger.some((part) => part.endLast()) || (own?.makeRoom(rest) ?? false);
  }

  /** The largest first; where everybody keeps his place, the next one is asked. */
  private partsWithMoreThan(places: number): Block[] {
    return [...this.parts.values()].filter(({ taken }) => taken > places).sort((a, b) => b.taken - a.taken);
  }

  private endLast(): boolean {
    const parts = this.partsWithMoreThan(0);
    return parts.some((part) => part.endLast()) || [...this.holders].reverse().some((leave) => leave());
  }
}

/**
 * Places for links: so many in all, and so many for one address. When all are taken, who has most gives one up to who has
 * far fewer, so that a few can never keep all others out. A block of addresses counts as one, and so do those in it.
 */
export class Places {
  private readonly all = new Block();
  private readonly coming: HomeAllowances;

  constructor(
    clock: Clock,
    private readonly limits: Limits,
  ) {
    const { comingPerSecond, comingAtOnce } = limits;
    this.coming = new HomeAllowances(clock, { perSecond: comingPerSecond, burst: comingAtOnce });
  }

  /**
   * A place, which is given back by a call; nothing when there is none. Who has to give it up is ended. As long as he
   * `isBound` he always has one, and keeps it.
   */
  take(address: string, end: () => void, isBound = () => false): (() => void) | undefined {
    const { most, mostPerAddress } = this.limits;
    const blocks = blocksOf(address);
    const isFree = !isBound();
    if ((isFree && this.all.takenBy(blocks) >= mostPerAddress) || !this.coming.take(address))
      return undefined;
    if (isFree && this.all.taken >= most && !this.all.makeRoom(blocks)) return undefined;
    const giveBack = () => void this.all.remove(leave, blocks);
    const leave = () => {
      if (isBound()) return false;
      giveBack();
      end();
      return true;
    };
    this.all.add(leave, blocks);
    return giveBack;
  }

  /** An address has made as much work as so many new links. */
  charge(address: string, links: number): void {
    this.coming.charge(address, links);
  }
}
