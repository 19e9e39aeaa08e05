import type { TimerId } from '@/base/clock';
import { events, roomNotice, seated } from './cards';
import type { Guest } from './Guest';
import type { House } from './House';
import type { Variant } from './match';
import * as notices from './notices';
import type { Room } from './rooms';
import { Table } from './Table';

/** A table at which strangers play for a stake. It has always been full, and may be again. */
export class StakeTable extends Table {
  /** Until its end the players can ask for another match. */
  private staying: TimerId | undefined;
  private replacing: TimerId | undefined;

  constructor(
    id: number,
    room: Room,
    variant: Variant,
    house: House,
    onClosed: (table: Table) => void,
    /** Somebody for a free seat. */
    private readonly newcomer: () => Guest | undefined,
  ) {
    super(id, room, variant, house, onClosed);
  }

  /** The first match. */
  open(): void {
    this.begin((guest) => [seated(this, guest)]);
  }

  protected rest(): void {
    const { clock, settings } = this.house;
    this.staying = clock.setTimeout(() => this.dismiss(), settings.again.stay);
  }

  ready(guest: Guest): void {
    const { clock, settings, draw, isClosing, rooms } = this.house;
    if (this.live || guest.isReady) return;
    // His game may show another stake by now: it asks for a seat with that.
    const isFormer = rooms.now(this.room) !== this.room;
    if (isClosing || isFormer) {
      this.dismissGuest(guest);
      return;
    }
    guest.isReady = true;
    this.tellAll(notices.ready(guest.seat));
    clock.clearTimeout(this.staying);
    if (!this.replacing) {
      this.replacing = clock.setTimeout(() => this.fillUp(), settings.again.wait);
      for (const other of this.guests) {
        if (!other?.isComputer) continue;
        clock.setTimeout(() => {
          if (other.table === this) this.ready(other);
        }, draw(1, 3) * settings.thinking);
      }
    }
    if (this.guests.every((each) => each?.isReady)) this.fillUp();
  }

  /** Another match begins, with somebody else for each who is missing, or has spent his stake. */
  private fillUp(): void {
    this.stopWaiting();
    for (const guest of this.people) {
      if (this.holdings(guest).coins < this.room.stake) guest.isReady = false;
    }
    if (this.house.isClosing || !this.people.some(({ isReady }) => isReady)) {
      this.dismiss();
      return;
    }
    const newcomers: Guest[] = [];
    for (const [seat, guest] of this.guests.entries()) {
      if (guest?.isReady) continue;
      if (guest) this.dismissGuest(guest);
      const next = this.newcomer();
      // Without anybody for the seat the others wait on.
      if (!next) {
        this.dismiss();
        return;
      }
      this.tellAll(notices.replaced(seat));
      this.seat(next, seat);
      newcomers.push(next);
    }
    const arrivals = newcomers.map((next) => roomNotice(events.sits(this, next)));
    for (const guest of this.guests) if (guest && !newcomers.includes(guest)) guest.send(...arrivals);
    this.begin((guest) => (newcomers.includes(guest) ? [seated(this, guest)] : []));
  }

  protected dismiss(): void {
    for (const guest of this.people) this.dismissGuest(guest);
    this.close();
  }

  private stopWaiting(): void {
    const { clock } = this.house;
    clock.clearTimeout(this.staying);
    clock.clearTimeout(this.replacing);
    this.staying = undefined;
    this.replacing = undefined;
  }

  protected afterLeaving(): void {}

  override close(): void {
    this.stopWaiting();
    super.close();
  }
}
