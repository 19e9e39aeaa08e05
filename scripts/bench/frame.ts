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
import { nodeAssets } from '@/engine/node/assets';
import { type Figure, medianOf } from '../figures';

const NODES = 500;
const FRAMES = 300;

/** What the engine itself needs for a frame, with nothing drawn. */
export default async function measureFrame(): Promise<Figure[]> {
  resources.open(nodeAssets());
  await resources.preloadFrame('common/card');
  for (let i = 0; i < NODES; i++) {
    const node = new GameNode();
    node.addComponent(Sprite).frame = 'common/card';
    world.root.addChild(node);
    const there = together(moveBy(0.5, i, 100), rotateBy(0.5, 180));
    const back = together(moveBy(0.5, -i, -100), rotateBy(0.5, -180));
    runAction(node, repeat(sequence(there, back)));
  }
  const value = await medianOf(9, () => {
    const start = performance.now();
    for (let frame = 0; frame < FRAMES; frame++) world.frame(1 / 60);
    return (performance.now() - start) / FRAMES;
  });
  return [{ name: `ms of a frame with ${NODES} moving nodes, headless`, value }];
}
