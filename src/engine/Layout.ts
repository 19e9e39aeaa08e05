import { Component } from './Component';
import type { GameNode } from './GameNode';
import { Label } from './Label';
import { runsToTheLeft } from './text/layout';

/**
 * Places its node's children one after the other and gives the node the length that they need.
 * Hidden children take no room. It works at once when a child comes, goes or is switched.
 */
export class Layout extends Component {
  direction: 'horizontal' | 'vertical' = 'vertical';
  /** The first child stands at the left or on top; reversed, at the right or at the bottom. */
  reversed = false;
  /** A row that reads as its first text does: from the right in Arabic. */
  asRead = false;
  gap = 0;
  /** Room before the first and after the last child. */
  padding = 0;
  /** More than one makes a grid: so many cells side by side (one above the other when horizontal). */
  lines = 1;
  /** Distance between the lines of a grid. */
  lineGap = 0;
  /** Whether the node takes the length of its content; else the content is centred in the node. */
  fits = true;

  private working = false;

  override onLoad(): void {
    this.node.on('children', this.refresh, this);
    this.updateLayout();
  }

  private refresh(): void {
    if (this.live) this.updateLayout();
  }

  override onEnable(): void {
    this.updateLayout();
  }

  /** Places the children now. */
  updateLayout(): void {
    if (this.working) return;
    this.working = true;
    const across = this.direction === 'horizontal';
    const shown = this.node.children.filter((child) => child.active);
    const rows: GameNode[][] = [];
    for (let i = 0; i < shown.length; i += this.lines) rows.push(shown.slice(i, i + this.lines));
    const length = (node: GameNode) =>
      across ? node.width * Math.abs(node.scaleX) : node.height * Math.abs(node.scaleY);
    const lengths = rows.map((row) => Math.max(...row.map(length)));
    const content = lengths.reduce((sum, one) => sum + one, 0) + this.gap * Math.max(0, rows.length - 1);
    const total = content + 2 * this.padding;
    if (this.fits) {
      if (across) this.node.width = total;
      else this.node.height = total;
    }
    const size = across ? this.node.width : this.node.height;
    const anchor = across ? this.node.anchorX : 1 - this.node.anchorY;
    const reversed = this.reversed !== (this.asRead && this.readsFromRight);
    // Counted from the side where the first child stands, towards the last.
    let at = (size - content) / 2 - size * (reversed ? 1 - anchor : anchor);
    const sign = (across ? 1 : -1) * (reversed ? -1 : 1);
    rows.forEach((row, index) => {
      const depth = lengths[index] as number;
      for (const [place, child] of row.entries())
        this.place(child, sign * (at + depth / 2), this.linePlace(place, child));
      at += depth + this.gap;
    });
    this.working = false;
  }

  private get readsFromRight(): boolean {
    const [first] = this.node.getComponentsInChildren(Label);
    return first !== undefined && runsToTheLeft(first.text);
  }

  /** Where a cell stands across its line; absent for a single line, which leaves the child where it is. */
  private linePlace(place: number, child: GameNode): number | undefined {
    if (this.lines === 1) return undefined;
    const cell = (this.direction === 'horizontal' ? child.height : child.width) + this.lineGap;
    const fromMiddle = (place - (this.lines - 1) / 2) * cell;
    return this.direction === 'horizontal' ? -fromMiddle : fromMiddle;
  }

  private place(child: GameNode, along: number, line: number | undefined): void {
    const offX = (child.anchorX - 0.5) * child.width * child.scaleX;
    const offY = (child.anchorY - 0.5) * child.height * child.scaleY;
    if (this.direction === 'horizontal')
      child.setPosition(along + offX, line === undefined ? child.y : line + offY);
    else child.setPosition(line === undefined ? child.x : line + offX, along + offY);
  }
}
