import { type GameNode, instantiate, type Prefab } from '@/engine';

/**
 * Has a node show each of these things in a child of its own. Children are made from the prefab when there are too few
 * (`made` sets them up), and hidden when there are too many.
 */
export function showEach<Thing>(
  parent: GameNode,
  prefab: Prefab,
  things: readonly Thing[],
  show: (child: GameNode, thing: Thing, index: number) => void,
  made?: (child: GameNode, index: number) => void,
): void {
  for (let index = parent.children.length; index < things.length; index++) {
    const child = instantiate(prefab);
    parent.addChild(child);
    made?.(child, index);
  }
  for (const [index, child] of parent.children.entries()) {
    child.active = index < things.length;
    if (child.active) show(child, things[index] as Thing, index);
  }
}
