import { FriendsRoom, wishOf } from './FriendsRoom';
import type { House } from './House';
import { Mode } from './rooms';
import type { Table } from './Table';

/** The friends' rooms that are open, by the numbers that friends type in. */
export class FriendsRooms {
  private readonly open = new Map<number, FriendsRoom>();

  constructor(
    private readonly house: House,
    private readonly nextId: () => number | undefined,
    private readonly onClosed: (table: Table) => void,
  ) {}

  /** The room that a player knows the number of. Who has named many wrong ones finds none but his own. */
  find(number: number, uin: number): FriendsRoom | undefined {
    const { wrongNumbers } = this.house;
    const found = this.open.get(number);
    if (found?.wish.owner === uin) return found;
    if (!wrongNumbers.mayTry(uin)) return undefined;
    if (!found) wrongNumbers.note(uin);
    return found;
  }

  /** Opens a room as its owner's game has written it; nothing when there is none like that. */
  create(owner: number, nickname: string, scene: number, options: Uint8Array): FriendsRoom | undefined {
    const wish = wishOf(owner, nickname, options);
    const room = this.house.rooms.of(scene, wish.stake);
    if (room?.mode !== Mode.friends || room.stake !== wish.stake) return undefined;
    this.closeUnused(owner);
    const id = this.nextId();
    if (id === undefined) return undefined;
    const number = this.freeNumber();
    const table = new FriendsRoom(id, room, wish, number, this.house, () => {
      this.open.delete(number);
      this.onClosed(table);
    });
    this.open.set(number, table);
    return table;
  }

  /** An owner has one room that nobody has come to. */
  private closeUnused(owner: number): void {
    for (const table of this.open.values()) {
      if (table.wish.owner === owner && table.people.length === 0) table.close();
    }
  }

  private freeNumber(): number {
    let number: number;
    do number = this.house.draw(100_000, 999_999);
    while (this.open.has(number));
    return number;
  }
}
