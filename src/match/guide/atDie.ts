import type { AutoTips, AutoTipsOptions } from '@/core/ui/AutoTips';
import { clearance } from '@/core/ui/clearPlace';
import { boxOf, type GameNode, screen, world } from '@/engine';

/** From the middle of the die to the arrow. */
const OVER_DIE = 28;
/** From a place that is taken to the one behind it. */
export const BEHIND = 66;
/** To one between a name and the tokens behind it, where only the arrow lies over the name. */
const BETWEEN = 31;
/** Least room between an arrow and the end of its bubble. */
const CORNER = 44;
/** From the sides of the screen, in units. */
const SIDE_MARGIN = 12;
/** Over the board and its tokens. */
export const FRONT = 10;

/**
 * Says something over the die (1) or under it (0), whichever comes first and covers nothing that matters now. False when
 * there is no such place: then it stands where it covers no name.
 */
export function sayAtDie(
  bubble: AutoTips,
  options: AutoTipsOptions,
  directions: readonly (0 | 1)[],
): boolean {
  const isClear = clearance(bubble.node);
  for (const further of [0, BEHIND, BETWEEN]) {
    for (const arrowDire of directions) {
      const y = (arrowDire === 1 ? 1 : -1) * (OVER_DIE + further);
      bubble.init({ ...options, pos: { x: 0, y }, arrowDire });
      standUpright(bubble.node);
      const { content } = bubble;
      // The lower buttons begin on the left.
      for (const x of [farAside(bubble), 0, -farAside(bubble)]) {
        content.x = x;
        bringForward(bubble);
        if (isClear(boxOf(content))) return true;
      }
    }
  }
  return false;
}

/** How far the body can stand aside of its arrow. */
export const farAside = ({ content }: AutoTips): number => content.width / 2 - CORNER;

/** Shows a bubble over everything of the board, and all of it on the screen. */
export function bringForward({ node, content }: AutoTips): void {
  node.zIndex = FRONT;
  const middle = world.canvas?.toWorld().x ?? 0;
  const play = (screen.width - content.width) / 2 - SIDE_MARGIN;
  const at = content.toWorld().x - middle;
  content.x += Math.min(Math.max(at, -play), play) - at;
}

/** The die of a large board is turned to its player, but not what is said over it. */
function standUpright(node: GameNode): void {
  const degrees = node.parent?.rotation ?? 0;
  const angle = (degrees * Math.PI) / 180;
  node.rotation = -degrees;
  node.setPosition(-node.y * Math.sin(angle), node.y * Math.cos(angle));
}
