import { Component, type GameNode, instantiate, type Prefab, registerComponent, ScrollView } from '@/engine';
import { ConstDefine } from '../const/ConstDefine';

/** Room below the last row on show as long as more follow, so that the player can scroll to them. */
const MORE_BELOW = 130;

/**
 * Shows a data row. It sets the row's height before it returns; without `bind` the row is only measured, and all
 * else may be left out.
 */
export type RenderRow<Row extends Component> = (slot: number, index: number, row: Row, bind: boolean) => void;

interface Item<Row> {
  obj: Row;
  /** The data row that it shows; -1 for none. */
  realIndex: number;
}

/**
 * A list of rows of different heights, such as a chat: it opens at its newest row, the last one. What is to be seen
 * is made of a few nodes, whatever the list's length.
 */
export class LoopScrollView<Row extends Component = Component> extends Component {
  origiItem!: Prefab;
  /** Row nodes; together they have to be higher than the view by more than one row. */
  itemCount = 0;

  /** From top to bottom. */
  readonly items: Item<Row>[] = [];
  private dataCount = 0;
  private lastOffset = 0;
  private onRenderItem: RenderRow<Row> = () => {};

  get scrowView(): ScrollView {
    return this.node.part(ScrollView);
  }

  /** Makes the rows; `row` is the name of the component that the owner fills them by. */
  initObj(row: string): void {
    this.content.anchorY = 1;
    while (this.items.length < this.itemCount) {
      const node = instantiate(this.origiItem);
      this.content.addChild(node);
      this.items.push({ obj: node.part<Row>(row), realIndex: -1 });
    }
    this.layOut(0);
    this.node.on('scrolling', this.recycle, this);
  }

  /** Shows so many data rows, the last one at the bottom. With `DontScroll` the view stays where it is. */
  initData(count: number, render: RenderRow<Row>, scroll: number): void {
    this.onRenderItem = render;
    if (scroll === ConstDefine.ChatScrollType.DontScroll) {
      this.updateCount(count);
      return;
    }
    this.layOut(count);
    this.scrowView.scrollToBottom();
  }

  /** Shows the new last row. */
  addData(count: number): void {
    this.updateCount(count);
    while (this.isMoreBelow) this.showNext();
    this.scrowView.scrollToBottom();
  }

  /** More rows have come at the end; the player scrolls to them. */
  updateCount(count: number): void {
    const isFull = this.last.realIndex >= 0;
    if (isFull && count > this.last.realIndex) {
      this.dataCount = count;
      this.fitContent();
    } else {
      this.layOut(count);
      this.showBefore();
    }
  }

  private get content(): GameNode {
    return this.scrowView.content as GameNode;
  }
  private get first(): Item<Row> {
    return this.items[0] as Item<Row>;
  }
  private get last(): Item<Row> {
    return this.items.at(-1) as Item<Row>;
  }
  private get isMoreBelow(): boolean {
    return this.last.realIndex >= 0 && this.last.realIndex < this.dataCount - 1;
  }
  /** The upper edge of what is to be seen, in the content's space. */
  private get viewTop(): number {
    return -this.scrowView.getScrollOffset().y;
  }

  /** Places all rows. Those before the last few lend one node to be measured. */
  private layOut(count: number): void {
    this.dataCount = count;
    const start = Math.max(0, count - this.items.length);
    let y = 0;
    for (let index = 0; index < count; index++) {
      const slot = Math.max(0, index - start);
      y -= this.show(slot, index, index >= start);
      setBottom(this.nodeOf(slot), y);
    }
    for (const item of this.items.slice(count)) {
      item.obj.node.active = false;
      item.realIndex = -1;
    }
    this.content.height = -y;
  }

  /** Fills a row, and gives its height. */
  private show(slot: number, index: number, bind = true): number {
    const item = this.items[slot] as Item<Row>;
    item.obj.node.active = true;
    item.realIndex = index;
    this.onRenderItem(slot, index, item.obj, bind);
    return item.obj.node.height;
  }

  private nodeOf(slot: number): GameNode {
    return (this.items[slot] as Item<Row>).obj.node;
  }

  /** Brings the rows that the player scrolls to. */
  private recycle(): void {
    const { y } = this.scrowView.getScrollOffset();
    const isDown = y > this.lastOffset;
    this.lastOffset = y;
    if (!isDown) {
      this.showBefore();
      return;
    }
    const { height } = this.scrowView.view ?? this.node;
    while (this.isMoreBelow && topOf(this.last.obj.node) > this.viewTop - height) this.showNext();
  }

  private showBefore(): void {
    while (this.first.realIndex > 0 && bottomOf(this.first.obj.node) < this.viewTop) this.showPrevious();
  }

  /** The top row becomes the one after the last. */
  private showNext(): void {
    const { realIndex, obj } = this.last;
    this.items.push(this.items.shift() as Item<Row>);
    const height = this.show(this.items.length - 1, realIndex + 1);
    setBottom(this.last.obj.node, bottomOf(obj.node) - height);
    this.fitContent();
  }

  /** The bottom row becomes the one before the first. */
  private showPrevious(): void {
    const { realIndex, obj } = this.first;
    this.items.unshift(this.items.pop() as Item<Row>);
    this.show(0, realIndex - 1);
    setBottom(this.first.obj.node, topOf(obj.node));
  }

  private fitContent(): void {
    const end = -bottomOf(this.last.obj.node);
    this.content.height = this.isMoreBelow ? Math.max(this.content.height, end + MORE_BELOW) : end;
  }
}

const bottomOf = (node: GameNode) => node.y - node.height * node.anchorY;
const topOf = (node: GameNode) => bottomOf(node) + node.height;
const setBottom = (node: GameNode, y: number) => {
  node.y = y + node.height * node.anchorY;
};

registerComponent('LoopScrollView', LoopScrollView);
