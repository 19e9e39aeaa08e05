import { showsCare } from './computers';
import type { House } from './House';
import type { Message } from './Message';
import type { Carried, Match } from './match';
import type { Action } from './play';
import type { Room } from './rooms';

const FACES = 6;

/** What the server keeps of a seat beside the rules. */
export class Hand {
  /** The face of the next roll. */
  next: number;
  /** Its player knows it. */
  isNextTold = false;
  /** The server plays for it. */
  isAuto = false;
  /** Its player knows of the match: something has come from him since it began. */
  isHeard = false;
  /** What he is told as soon as that is so. */
  readonly untold: Message[] = [];
  undosLeft: number;
  /** Items that it may still buy, by kind. */
  readonly store: Record<Carried, number>;
  /** How careful its choices are, the last ones most: from 0 to 1. */
  care = 0.5;
  /** Items that it has used. */
  itemsUsed = 0;
  /** What the server has last played for it. A request for the same was on its way. */
  served?: Action['type'];

  constructor(
    private readonly house: House,
    private readonly seat: number,
    room: Room,
  ) {
    const { undo, store } = house.settings;
    const most = store.prices.length;
    this.store = { 2: most, 3: most, 4: most };
    this.undosLeft = room.hasUndo ? undo.prices.length : 0;
    this.next = this.throw();
  }

  /** It has played that, and shown how well it plays. */
  see(match: Match, action: Action): void {
    if (action.type === 'shield' || (action.type === 'roll' && action.item)) this.itemsUsed++;
    const isCareful =
      action.type === 'move' || action.type === 'launch' ? showsCare(match, action) : undefined;
    if (isCareful !== undefined) this.care = (this.care + Number(isCareful)) / 2;
  }

  /** The next roll has been thrown. */
  useNext(): void {
    this.next = this.throw();
    this.isNextTold = false;
  }

  private throw(): number {
    const { switches, draw } = this.house;
    return switches.dice[this.seat]?.shift() ?? draw(1, FACES);
  }

  /** It takes back what it would roll. */
  undo(): void {
    this.undosLeft--;
    this.useNext();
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
