import { isAnythingActing } from '../actions';
import { isAnythingPlaying } from '../clips';
import type { GameNode } from '../GameNode';
import { Label } from '../Label';
import { resources } from '../resources';
import { screen } from '../screen';
import { world } from '../world';
import { fontsLoading } from './fonts';
import type { TestHandle } from './testHandle';

/** What a test sees of the game in the page. */
export const testHandle: TestHandle = {
  quiet: () =>
    resources.pending === 0 &&
    resources.prefetching === 0 &&
    !world.changing &&
    fontsLoading() === 0 &&
    !isAnythingActing() &&
    !isAnythingPlaying(),

  find(path) {
    const node = path
      .split('/')
      .reduce<GameNode | null>((from, name) => from?.findDeep(name) ?? null, world.root);
    if (!node?.activeInTree) return null;
    const { width, height, anchorX, anchorY } = node;
    return screen.toPage(node.toWorld((0.5 - anchorX) * width, (0.5 - anchorY) * height));
  },

  tree() {
    const lines: string[] = [];
    const add = (node: GameNode, path: string) => {
      if (!node.active || node.opacity === 0) return;
      const text = node.getComponent(Label)?.text;
      lines.push(text ? `${path} "${text}"` : path);
      for (const child of node.drawOrder) add(child, `${path}/${child.name}`);
    };
    for (const child of world.root.drawOrder) add(child, child.name);
    return lines.join('\n');
  },
};
