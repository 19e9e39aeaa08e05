/*
 * Turns up to four margins into the node's place and, where two opposite ones are set, its size.
 * Before the component is live a margin is only stored; enabling it aligns the node and follows
 * the parent's 'size' event.
 */
import { Component } from './Component';

/** Keeps its node at the edges of its parent's box, whatever the window's size. Margins are in units. */
export class EdgeAlign extends Component {
  /**
   * An absent margin leaves its edge free, while 0 holds the node right at it.
   */
  private margins: { top?: number; bottom?: number; left?: number; right?: number } = {};

  get top(): number | undefined {
    return this.margins.top;
  }
  set top(value: number | undefined) {
    this.set('top', value);
  }

  get bottom(): number | undefined {
    return this.margins.bottom;
  }
  set bottom(value: number | undefined) {
    this.set('bottom', value);
  }

  get left(): number | undefined {
    return this.margins.left;
  }
  set left(value: number | undefined) {
    this.set('left', value);
  }

  get right(): number | undefined {
    return this.margins.right;
  }
  set right(value: number | undefined) {
    this.set('right', value);
  }

  override onEnable(): void {
    this.node.parent?.on('size', this.align, this);
    this.align();
  }

  override onDisable(): void {
    this.node.parent?.off('size', this.align, this);
  }

  private set(edge: keyof EdgeAlign['margins'], value: number | undefined): void {
    this.margins[edge] = value;
    if (this.live) this.align();
  }

  /** Places the node anew; two opposite margins also stretch it. */
  align(): void {
    const { node } = this;
    const { parent } = node;
    if (!parent) return;
    const { top, bottom, left, right } = this.margins;
    // Sizes come before places, since x and y below depend on them.
    if (left !== undefined && right !== undefined) node.width = parent.width - left - right;
    if (top !== undefined && bottom !== undefined) node.height = parent.height - top - bottom;
    // The parent's bottom edge, and next its left one, measured from its origin: 400 wide with
    // anchorX 0.5, `near` is -200.
    const low = -parent.height * parent.anchorY;
    const near = -parent.width * parent.anchorX;
    // There, left 10 puts a node 100 wide with anchorX 0.5 at -200 + 10 + 50 = -140.
    if (left !== undefined) node.x = near + left + node.width * node.anchorX;
    else if (right !== undefined) node.x = near + parent.width - right - node.width * (1 - node.anchorX);
    if (bottom !== undefined) node.y = low + bottom + node.height * node.anchorY;
    else if (top !== undefined) node.y = low + parent.height - top - node.height * (1 - node.anchorY);
  }
}
