import { DataModelManager } from '@/core/model/DataModelManager';
import {
  BoundComponent,
  call,
  delay,
  easeInOut,
  type GameNode,
  moveTo,
  type Point,
  registerComponent,
  sequence,
} from '@/engine';
import type { GiftStep } from '@/rewards/activities/EndlessGiftModel';
import { GiftItem } from './GiftItem';

const LEAVE_SECONDS = 0.2;
const MOVE_SECONDS = 0.3;

const gifts = () => DataModelManager.getModel('EndlessGiftModel').getEndlessGiftInfo();

/** The next gifts on their way to the player: each moves up when the first has been taken. */
export class GiftChain extends BoundComponent {
  /** Where the gifts stand, the current one first, and where new ones come from. */
  slots: readonly Point[] = [];
  entry: Point = { x: 0, y: 0 };

  /** The arrows that lead from each slot to the next one. */
  _Arrows!: GameNode;

  /** In the order of the slots. */
  private items: GiftItem[] = [];

  /** The player wants a gift. */
  set chosen(chosen: (gift: GiftStep) => void) {
    this.items = this.node.getComponentsInChildren(GiftItem);
    for (const item of this.items) item.chosen = chosen;
  }

  get first(): GiftItem | undefined {
    return this.items[0];
  }

  /** Shows the gifts that are left. */
  fill(): void {
    this.node.stopAllActions();
    for (const [slot, item] of this.items.entries()) {
      const gift = gifts()[slot];
      const place = this.slots[slot];
      item.node.stopAllActions();
      item.node.active = gift !== undefined;
      if (place) item.node.position = place;
      if (gift) item.show(gift, slot === 0);
    }
    this.showArrows(gifts().length);
  }

  /** The first gift has been taken: it leaves, and all others move up. */
  advance(done: () => void): void {
    const [taken, ...others] = this.items;
    if (!taken) return;
    this.showArrows(0);
    taken.leave(LEAVE_SECONDS);
    const moveUp = () => {
      this.items = [...others, taken];
      taken.node.position = this.entry;
      for (const [slot, item] of this.items.entries()) {
        const gift = gifts()[slot];
        const place = this.slots[slot];
        item.node.active = gift !== undefined;
        if (!gift || !place) continue;
        item.show(gift, slot === 0);
        item.node.runAction(moveTo(MOVE_SECONDS, place.x, place.y, easeInOut));
      }
    };
    const arrive = () => {
      this.fill();
      if (gifts().length > 0) this.first?.shine();
      done();
    };
    this.node.runAction(sequence(delay(LEAVE_SECONDS), call(moveUp), delay(MOVE_SECONDS), call(arrive)));
  }

  private showArrows(count: number): void {
    for (const [index, arrow] of this._Arrows.children.entries()) arrow.active = index + 1 < count;
  }
}
registerComponent('GiftChain', GiftChain);
