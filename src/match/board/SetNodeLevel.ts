import type { GameNode } from '@/engine';

/** Draws what stands lower on the screen in front, and `level` in front of that. It holds until the next call. */
export function SetNodeLevel(node: GameNode, level: number): void {
  node.zIndex = Math.round(500 - node.y + level);
}
