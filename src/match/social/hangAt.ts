import type { GameNode } from '@/engine';

/** Puts the anchor of a hint, which lies in front of everything, at the upper (1) or lower (-1) edge of a node. */
export function hangAt(anchor: GameNode, node: GameNode, edge: 1 | -1): void {
  const { x, y } = node.middle;
  const middle = anchor.parent?.toLocal(x, y) ?? { x: 0, y: 0 };
  anchor.setPosition(middle.x, middle.y + (edge * node.height) / 2);
}
