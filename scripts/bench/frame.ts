import { resources, world } from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { type Figure, medianOf } from '../figures';
import { addMovingNodes, MOVING_NODES, timeFrames } from '../moving/nodes';

/** What the engine itself needs for a frame, with nothing drawn. */
export default async function measureFrame(): Promise<Figure[]> {
  resources.open(nodeAssets());
  await addMovingNodes();
  const value = await medianOf(9, () => timeFrames((dt) => world.frame(dt)));
  return [{ name: `ms of a frame with ${MOVING_NODES} moving nodes, headless`, value }];
}
