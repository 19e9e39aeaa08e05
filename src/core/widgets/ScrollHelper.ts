import { type GameNode, registerComponent } from '@/engine';
import { LoopScrow } from './LoopScrow';

const SNAP_SECONDS = 0.5;

type ShowRow = (cell: GameNode, index: number, slot: number) => void;

/**
 * A list, or pages side by side, that can come to rest on a whole row.
 * Nothing uses it: lists are `LoopScrow`s.
 */
export class ScrollHelper extends LoopScrow {
  /** Whether scrolling ends on a row. */
  isEndedMove = false;

  /** Prepares a cell before its first row. */
  OnInitFun: ShowRow = () => {};
  OnScrollFun: ShowRow = () => {};
  /** The view rests, with `isEndedMove` on the row of this index. */
  OnEndedFun: (index?: number) => void = () => {};
  /** The view begins to move to the nearest row by itself. */
  OnOffsetFun: () => void = () => {};

  override onLoad(): void {
    super.onLoad();
    this.node.on('scroll-ended', this.rest, this);
  }

  /** Shows so many rows, from the first. */
  Init(count: number): void {
    const prepared = new Set<GameNode>();
    this.initData(count, (slot, index, cell) => {
      if (!prepared.has(cell)) this.OnInitFun(cell, slot, slot);
      prepared.add(cell);
      this.OnScrollFun(cell, index, slot);
    });
  }

  private rest(): void {
    if (!this.isEndedMove) {
      this.OnEndedFun();
      return;
    }
    const index = Math.round(this.offset / this.pitch);
    const target = index * this.pitch;
    if (Math.abs(target - this.offset) <= 1) {
      this.OnEndedFun(index);
      return;
    }
    this.scrollTo(target, SNAP_SECONDS);
    this.OnOffsetFun();
  }
}

registerComponent('ScrollHelper', ScrollHelper);
