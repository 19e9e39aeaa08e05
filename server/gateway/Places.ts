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

/** Places for links: so many in all, and so many for one address, so that nobody takes all of them. */
export class Places {
  private taken = 0;
  private readonly byAddress = new Map<string, number>();

  private readonly coming: Allowances<string>;

  constructor(
    clock: Clock,
    private readonly limits: Limits,
  ) {
    const { comingPerSecond, comingAtOnce } = limits;
    this.coming = new Allowances(clock, { perSecond: comingPerSecond, burst: comingAtOnce });
  }

  /** A place, which is given back by a call; nothing when there is none. */
  take(address: string): (() => void) | undefined {
    const { most, mostPerAddress } = this.limits;
    const own = this.byAddress.get(address) ?? 0;
    if (this.taken >= most || own >= mostPerAddress || !this.coming.take(address)) return undefined;
    this.taken++;
    this.byAddress.set(address, own + 1);
    return () => {
      this.taken--;
      const left = (this.byAddress.get(address) ?? 0) - 1;
      if (left > 0) this.byAddress.set(address, left);
      else this.byAddress.delete(address);
    };
  }
}
