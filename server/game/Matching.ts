import type { TimerId } from '@/base/clock';
import type { Guest } from './Guest';
import type { House } from './House';
import type { Room } from './rooms';

/** Players who sit down together: one, or the two of a team. */
export type Party = readonly Guest[];

interface Queue {
  room: Room;
  parties: Party[];
  filling?: TimerId;
}

/** Brings players of one room together. */
export class Matching {
  private readonly queues = new Map<Room, Queue>();

  constructor(
    private readonly house: House,
    /** Seats a full table. */
    private readonly seat: (room: Room, parties: readonly Party[]) => void,
    /** Somebody who joins this company. */
    private readonly computer: (room: Room, company: readonly Guest[]) => Guest,
  ) {}

  add(room: Room, party: Party): void {
    const queue = this.queues.get(room) ?? { room, parties: [] };
    this.queues.set(room, queue);
    queue.parties.push(party);
    const found = this.fit(queue);
    if (found.flat().length === room.players) this.take(queue, found);
    else if (!queue.filling && this.house.settings.areComputersOn) this.fillLater(queue);
  }

  /** A party that waits no longer. */
  remove(guest: Guest): void {
    for (const queue of this.queues.values()) {
      queue.parties = queue.parties.filter((party) => !party.includes(guest));
      if (queue.parties.length === 0) this.stop(queue);
    }
  }

  isWaiting(guest: Guest): boolean {
    return [...this.queues.values()].some(({ parties }) => parties.some((party) => party.includes(guest)));
  }

  /** Somebody who waits alone, for a free seat at a table that stands. */
  takeOne(room: Room): Guest | undefined {
    const queue = this.queues.get(room);
    const party = queue?.parties.find(({ length }) => length === 1);
    const [guest] = party ?? [];
    if (guest) this.remove(guest);
    return guest;
  }

  /** The parties, the oldest first, that fit at one table. */
  private fit({ room, parties }: Queue): Party[] {
    let free = room.players;
    return parties.filter(({ length }) => {
      if (length > free) return false;
      free -= length;
      return true;
    });
  }

  private fillLater(queue: Queue): void {
    const { clock, settings } = this.house;
    queue.filling = clock.setTimeout(() => {
      queue.filling = undefined;
      const found = this.fit(queue);
      const company = found.flat();
      while (company.length < queue.room.players) {
        const computer = this.computer(queue.room, company);
        company.push(computer);
        found.push([computer]);
      }
      this.take(queue, found);
    }, settings.computersJoinAfter);
  }

  private take(queue: Queue, found: readonly Party[]): void {
    queue.parties = queue.parties.filter((party) => !found.includes(party));
    this.stop(queue);
    if (queue.parties.length > 0 && this.house.settings.areComputersOn) this.fillLater(queue);
    this.seat(queue.room, found);
  }

  private stop(queue: Queue): void {
    this.house.clock.clearTimeout(queue.filling);
    queue.filling = undefined;
  }
}
