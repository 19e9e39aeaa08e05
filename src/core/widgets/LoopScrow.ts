import { Component, type GameNode, instantiate, type Prefab, registerComponent, ScrollView } from '@/engine';

/** Shows a data row in a cell. */
export type RenderCell = (slot: number, index: number, cell: GameNode) => void;

interface Slot {
  cell: GameNode;
  /** The data row that the cell shows; -1 for none. */
  index: number;
}

/**
 * A list of equal cells on a `ScrollView`, whatever its length made of no more cells than can be seen at once.
 * It may be filled before it is first shown.
 */
export class LoopScrow extends Component {
  origiItem!: Prefab;
  /** From one cell to the next, in units. */
  cellWidth = 0;
  cellHeight = 0;
  /** Cells side by side across the way that the list scrolls. */
  maxPerLine = 1;

  private readonly slots: Slot[] = [];
  private dataCount = 0;
  private onRenderItem: RenderCell = () => {};

  /** The cells, in the order of their slots. */
  get items(): GameNode[] {
    return this.slots.map(({ cell }) => cell);
  }
  get itemCount(): number {
    return this.slots.length;
  }
  get scrowView(): ScrollView {
    return this.node.part(ScrollView);
  }

  override onLoad(): void {
    this.node.on('scrolling', this.refresh, this);
    this.node.on('size', this.refresh, this);
  }

  /** Shows so many data rows, from the first. */
  initData(count: number, render: RenderCell): void {
    this.onRenderItem = render;
    for (const slot of this.slots) slot.index = -1;
    this.content.anchorX = this.sideways ? 0 : 0.5;
    this.content.anchorY = this.sideways ? 0.5 : 1;
    this.setCount(count);
    this.scrollTo(0);
    this.refresh();
  }

  /** The data has grown or shrunk; the rows that are to be seen stay where they are. */
  updateCount(count: number): void {
    this.setCount(count);
    this.refresh();
  }

  private get content(): GameNode {
    return this.scrowView.content as GameNode;
  }
  private get sideways(): boolean {
    return this.scrowView.horizontal;
  }

  /** From one line to the next. */
  get pitch(): number {
    return this.sideways ? this.cellWidth : this.cellHeight;
  }

  /** How far the list is scrolled from its beginning. */
  get offset(): number {
    const { x, y } = this.scrowView.getScrollOffset();
    return this.sideways ? -x : y;
  }

  /** Scrolls to a distance from the beginning, at once or in `seconds`. */
  scrollTo(offset: number, seconds = 0): void {
    this.scrowView.scrollToOffset(this.sideways ? offset : 0, this.sideways ? 0 : offset, seconds);
  }

  private setCount(count: number): void {
    this.dataCount = count;
    const length = Math.ceil(count / this.maxPerLine) * this.pitch;
    if (this.sideways) this.content.width = length;
    else this.content.height = length;
  }

  /** Gives every line that is to be seen its cells; a cell whose row stays is left alone. */
  private refresh(): void {
    this.makeSlots();
    const count = this.slots.length;
    const first = Math.max(0, Math.floor(this.offset / this.pitch)) * this.maxPerLine;
    for (const [place, slot] of this.slots.entries()) {
      // Each slot has one row in `count`: exactly one of them follows from the first line on.
      const index = first + ((place - (first % count) + count) % count);
      const isRow = index < this.dataCount;
      if (isRow && index !== slot.index) {
        this.put(slot.cell, index);
        this.onRenderItem(place, index, slot.cell);
      }
      slot.index = isRow ? index : -1;
      slot.cell.active = isRow;
    }
  }

  private makeSlots(): void {
    const view = this.scrowView.view ?? this.node;
    const lines = Math.ceil((this.sideways ? view.width : view.height) / this.pitch) + 1;
    while (this.slots.length < lines * this.maxPerLine) {
      const cell = instantiate(this.origiItem);
      this.content.addChild(cell);
      this.slots.push({ cell, index: -1 });
    }
  }

  /** Lines follow each other from the content's beginning; across them the cells stand in the middle. */
  private put(cell: GameNode, index: number): void {
    const { cellWidth, cellHeight, maxPerLine } = this;
    const line = Math.floor(index / maxPerLine);
    const across = (index % maxPerLine) - (maxPerLine - 1) / 2;
    const [x, y] = this.sideways
      ? [(line + 0.5) * cellWidth, -across * cellHeight]
      : [across * cellWidth, -(line + 0.5) * cellHeight];
    cell.setPosition(x + (cell.anchorX - 0.5) * cell.width, y + (cell.anchorY - 0.5) * cell.height);
  }
}

registerComponent('LoopScrow', LoopScrow);
