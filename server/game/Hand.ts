import type { House } from './House';
import type { Carried } from './match';
import type { Action } from './play';
import type { Room } from './rooms';

const FACES = 6;

/** What the server keeps of a seat beside the rules. */
export class Hand {
  /** The seat's coming rolls, the next one first. */
  readonly rolls: number[];
  /** The server plays for it. */
  isAuto = false;
  /** Its player knows of the match: something has come from him since it began. */
  isHeard = false;
  undosLeft: number;
  /** Items that it may still buy, by kind. */
  readonly store: Record<Carried, number>;
  /** What the server has last played for it. A request for the same was on its way. */
  served?: Action['type'];

  constructor(
    private readonly house: House,
    private readonly seat: number,
    room: Room,
  ) {
    const { announced, undo, store } = house.settings;
    const most = store.prices.length;
    this.store = { 2: most, 3: most, 4: most };
    this.undosLeft = room.hasUndo ? undo.prices.length : 0;
    this.rolls = Array.from({ length: announced }, () => this.throw());
  }

  /** The face of the next roll. */
  get next(): number {
    return this.rolls[0] ?? 1;
  }

  /** Uses the next roll up; gives the one that joins those to come. */
  drawNext(): number {
    const face = this.throw();
    this.rolls.shift();
    this.rolls.push(face);
    return face;
  }

  private throw(): number {
    const { switches, draw } = this.house;
    return switches.dice[this.seat]?.shift() ?? draw(1, FACES);
  }

  /** Gems for the next undo; 0 when there is none. */
  get undoPrice(): number {
    const { prices } = this.house.settings.undo;
    return this.undosLeft > 0 ? (prices[prices.length - this.undosLeft] ?? 0) : 0;
  }

  /** Cards for one more item of a kind; 0 when there is none. */
  priceOf(kind: Carried): number {
    const { prices } = this.house.settings.store;
    return this.store[kind] > 0 ? (prices[prices.length - this.store[kind]] ?? 0) : 0;
  }
}
