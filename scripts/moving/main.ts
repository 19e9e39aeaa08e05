import { resources, world } from '@/engine';
import { PageRenderer } from '@/engine/pixi/PageRenderer';
import { webAssets } from '@/engine/web/assets';
import { watchDevice } from '@/engine/web/device';
import { decodePicture } from '@/engine/web/pictures';
import { addMovingNodes, timeFrames } from './nodes';

declare global {
  interface Window {
    /** The ms of one frame, drawn. */
    timeFrames?: () => number;
  }
}

watchDevice(document.body);
resources.open(webAssets, { picture: decodePicture });
await addMovingNodes();
const renderer = await PageRenderer.create(world.root, true);
document.body.append(renderer.canvas);
window.timeFrames = () =>
  timeFrames((dt) => {
    world.frame(dt);
    renderer.render();
  });
