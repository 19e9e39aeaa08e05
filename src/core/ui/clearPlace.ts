import { type Box, boxOf, type GameNode, overlap, reachable, screen, world } from '@/engine';
import { ToSee } from './ToSee';
import { UIManager } from './UIManager';

/** What takes touches on more of the screen than this is a ground, not a button. */
const GROUND = 0.3;
/** Least room at the sides of the screen, in units. */
const MARGIN = 8;

/**
 * Tells of places whether something can stand there: on the screen, and over nothing that can be touched now or has to be
 * seen, but for what gives way to it.
 */
export function clearance(...yielding: (GameNode | undefined)[]): (place: Box) => boolean {
  const most = GROUND * screen.width * screen.height;
  const isYielding = (node: GameNode | null): boolean =>
    node !== null && (yielding.includes(node) || isYielding(node.parent));
  const taken = reachable(true)
    .filter((node) => !isYielding(node))
    .map((node) => boxOf(node))
    .filter(({ left, right, bottom, top }) => (right - left) * (top - bottom) < most);
  for (const { node, box } of world.canvas?.getComponentsInChildren(ToSee) ?? []) {
    if (node.activeInTree && !isYielding(node) && !UIManager.getInstance().isCovered(node, yielding))
      taken.push(box);
  }
  const { x, y } = world.canvas?.toWorld() ?? { x: 0, y: 0 };
  const [width, height] = [screen.width / 2 - MARGIN, screen.height / 2 - MARGIN];
  return (place) =>
    place.left >= x - width &&
    place.right <= x + width &&
    place.bottom >= y - height &&
    place.top <= y + height &&
    !taken.some((box) => overlap(place, box));
}
