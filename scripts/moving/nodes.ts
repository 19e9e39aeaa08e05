import {
  GameNode,
  moveBy,
  repeat,
  resources,
  rotateBy,
  runAction,
  Sprite,
  sequence,
  together,
  world,
} from '@/engine';

/** How many nodes the benchmarks of a frame move. */
export const MOVING_NODES = 500;

/** Fills the world with pictures that move and turn without end. */
export async function addMovingNodes(): Promise<void> {
  await resources.preloadFrame('common/card');
  for (let i = 0; i < MOVING_NODES; i++) {
    const node = new GameNode();
    node.addComponent(Sprite).frame = 'common/card';
    node.setPosition(i, i);
    world.root.addChild(node);
    const there = together(moveBy(0.5, i, 100), rotateBy(0.5, 180));
    const back = together(moveBy(0.5, -i, -100), rotateBy(0.5, -180));
    runAction(node, repeat(sequence(there, back)));
  }
}

/** Runs frames in one go and gives back the ms that each has taken. */
export function timeFrames(frame: (dt: number) => void, count = 300): number {
  const start = performance.now();
  for (let i = 0; i < count; i++) frame(1 / 60);
  return (performance.now() - start) / count;
}
