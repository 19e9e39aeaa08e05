import type { Clock } from '@/base/clock';
import type { Session } from '../gateway/Session';

/** Ms that a message may be under way. */
const LONGEST_WAY = 5000;

/**
 * What has gone out over links, until it is known to have arrived: when a link is heard that much later. One that is dead
 * already, and only not known to be, never is.
 */
export class Arrivals<Item> {
  private readonly underWay = new WeakMap<Session, { since: number; item: Item }[]>();

  constructor(
    private readonly clock: Clock,
    /** So many are remembered for each link, the latest ones. */
    private readonly most: number,
    private readonly arrived: (session: Session, items: readonly Item[]) => void,
  ) {}

  note(session: Session, item: Item): void {
    const items = this.underWay.get(session) ?? [];
    if (items.push({ since: this.clock.elapsed(), item }) > this.most) items.shift();
    this.underWay.set(session, items);
  }

  hear(session: Session): void {
    const items = this.underWay.get(session);
    const latest = this.clock.elapsed() - LONGEST_WAY;
    if (!items?.[0] || items[0].since > latest) return;
    const later = items.findIndex(({ since }) => since > latest);
    const come = items.splice(0, later < 0 ? items.length : later);
    this.arrived(
      session,
      come.map(({ item }) => item),
    );
  }
}
