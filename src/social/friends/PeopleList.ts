import { letBeSeen } from '@/core/ui/Windows';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { Component, type GameNode } from '@/engine';
import { TARVO_MAX_FETCH_PLAYER_NUM } from '@/protocol/lobby/friends';
import { PersonItem } from './PersonItem';

/** Shows a person in a row; portraits of passing rows wait. */
type DrawPerson = (row: GameNode, index: number, withPortrait: boolean) => void;

/**
 * A list of people of any length, on the node of a `LoopScrow`. Near its end it asks for the next page, and it loads
 * portraits where it rests.
 */
export class PeopleList extends Component {
  draw: DrawPerson = () => {};
  /** Asks for the page that begins at a place. */
  fetch: (start: number) => void = () => {};
  /** Whether a list of so many people may go on: the last page of all is a short one. */
  mayGoOn: (length: number) => boolean = (length) => length % TARVO_MAX_FETCH_PLAYER_NUM === 0;

  private length = 0;
  /** How long the list was when it asked for a page. */
  private asked = 0;
  private isResting = true;

  override onLoad(): void {
    this.node.on('scrolling', this.onScrolling, this);
    this.node.on('scroll-ended', this.onScrollEnded, this);
  }

  /** Pages may be asked for from the beginning again. */
  reset(): void {
    this.asked = 0;
  }

  /** Shows so many people: from the first, unless a further page has made the list longer. */
  show(length: number): void {
    // Rows come to life with their window, which draws them when it opens.
    if (!this.node.activeInTree) return;
    const hasGrown = this.length > 0 && length > this.length && this.mayGoOn(this.length);
    if (length < this.asked) this.reset();
    this.length = length;
    if (hasGrown) {
      this.list.updateCount(length);
      return;
    }
    this.isResting = true;
    this.list.initData(length, (_slot, index, row) => this.render(row, index));
  }

  /** Shows the same people as they are now, some more or some less; the list stays where it is. */
  renew(length: number): void {
    if (!this.node.activeInTree) return;
    this.length = length;
    this.list.updateCount(length);
    for (const row of this.rows) {
      const former = row.person?.uin;
      this.draw(row.node, row.index, this.isResting);
      if (row.person?.uin !== former) letBeSeen(row.node);
    }
  }

  private get list(): LoopScrow {
    return this.node.part(LoopScrow);
  }

  private get rows(): PersonItem[] {
    const cells = this.list.items.filter((cell) => cell.active);
    return cells.flatMap((cell) => cell.getComponent(PersonItem) ?? []);
  }

  private render(row: GameNode, index: number): void {
    const { length } = this;
    if (length !== this.asked && length - index < this.list.itemCount && this.mayGoOn(length)) {
      this.asked = length;
      this.fetch(length);
    }
    this.draw(row, index, this.isResting);
  }

  private onScrolling(): void {
    this.isResting = false;
  }

  private onScrollEnded(): void {
    this.isResting = true;
    for (const row of this.rows) row.setHead();
  }
}
