import { Component, type GameNode } from '@/engine';

/** Shares its node's length out to the children: the gaps between them and at both ends are the same. */
export class Spread extends Component {
  direction: 'horizontal' | 'vertical' = 'vertical';
  /** Gaps are no smaller than this; the children are, where the node is too short. */
  least = 0;
  /** A child that is only shown where there is room for it, too. */
  spare: GameNode | null = null;

  private working = false;

  override onLoad(): void {
    this.node.on('size', this.place, this);
    this.node.on('children', this.place, this);
    this.place();
  }

  private place(): void {
    if (this.working) return;
    this.working = true;
    const { node, spare, direction, least } = this;
    const across = direction === 'horizontal';
    const length = (child: GameNode) => (across ? child.width : child.height);
    const needed = (children: GameNode[]) =>
      children.reduce((sum, child) => sum + length(child) + least, least);
    const all = node.children.filter((child) => child.active || child === spare);
    if (spare) spare.active = needed(all) <= length(node);
    const shown = all.filter((child) => child.active);
    const scale = Math.min(1, length(node) / needed(shown));
    const content = shown.reduce((sum, child) => sum + length(child) * scale, 0);
    const gap = (length(node) - content) / (shown.length + 1);
    let at = gap - length(node) / 2;
    for (const child of shown) {
      const size = length(child) * scale;
      child.scale = scale;
      if (across) child.x = at + size / 2;
      else child.y = -at - size / 2;
      at += size + gap;
    }
    this.working = false;
  }
}
