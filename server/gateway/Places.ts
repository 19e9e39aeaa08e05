import type { Clock } from '@/base/clock';
import { Allowances } from './Allowance';

/** What an operator may set. */
interface Limits {
  most: number;
  mostPerAddress: number;
  /** New ones from one address, a second and at once. */
  comingPerSecond: number;
  comingAtOnce: number;
}

/** A link that has a place. */
interface Holder {
  end(): void;
}

/**
 * Places for links: so many in all, and so many for one address. When all are taken, the address that has most gives one
 * up to who has far fewer, so that a few can never keep all others out.
 */
export class Places {
  private taken = 0;
  /** Who has them, the last one last. */
  private readonly byAddress = new Map<string, Set<Holder>>();

  private readonly coming: Allowances<string>;

  constructor(
    clock: Clock,
    private readonly limits: Limits,
  ) {
    const { comingPerSecond, comingAtOnce } = limits;
    this.coming = new Allowances(clock, { perSecond: comingPerSecond, burst: comingAtOnce });
  }

  /** A place, which is given back by a call; nothing when there is none. Who has to give it up is ended. */
  take(address: string, end: () => void): (() => void) | undefined {
    const { most, mostPerAddress } = this.limits;
    const own = this.byAddress.get(address)?.size ?? 0;
    if (own >= mostPerAddress || !this.coming.take(address)) return undefined;
    if (this.taken >= most && !this.makeRoom(own)) return undefined;
    const holder = { end };
    const holders = this.byAddress.get(address) ?? new Set();
    this.byAddress.set(address, holders.add(holder));
    this.taken++;
    return () => this.giveBack(address, holder);
  }

  /** An address has made as much work as so many new links. */
  charge(address: string, links: number): void {
    this.coming.charge(address, links);
  }

  private giveBack(address: string, holder: Holder): void {
    const holders = this.byAddress.get(address);
    if (!holders?.delete(holder)) return;
    this.taken--;
    if (holders.size === 0) this.byAddress.delete(address);
  }

  /** For an address that has so many already. */
  private makeRoom(own: number): boolean {
    const [address, holders] = [...this.byAddress].reduce((one, other) =>
      other[1].size > one[1].size ? other : one,
    );
    const last = [...holders].at(-1);
    if (!last || holders.size <= 2 * own + 1) return false;
    this.giveBack(address, last);
    last.end();
    return true;
  }
}
