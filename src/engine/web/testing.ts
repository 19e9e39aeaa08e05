import { clock, setClock } from '@/base/clock';
import { isAnythingActing } from '../actions';
import { Button } from '../Button';
import { boxOf } from '../boxes';
import { isAnythingPlaying } from '../clips';
import { environment } from '../environment';
import type { GameNode } from '../GameNode';
import { isDeaf, reachable } from '../input';
import { Label } from '../Label';
import type { Point } from '../Placed';
import { page } from '../page';
import { resources } from '../resources';
import { Sprite } from '../Sprite';
import { screen } from '../screen';
import { world } from '../world';
import { fontsLoading } from './fonts';
import type { PageBox, TestHandle } from './testHandle';

function pathOf(node: GameNode): string {
  const names: string[] = [];
  for (let at: GameNode | null = node; at?.parent; at = at.parent) names.unshift(at.name);
  return names.join('/');
}

/** Whether what has just opened by itself takes no touch yet. */
const isUnheard = (node: GameNode | null): boolean =>
  node !== null && (isDeaf(node) || isUnheard(node.parent));

/** Whether all that should be seen is in the picture. */
const isDrawn = (node: GameNode): boolean =>
  !node.activeInTree || (page.shows(node) && node.children.every(isDrawn));

/** The game's window begins below a phone's notch. */
function onPage(point: Point): Point {
  const { x, y } = screen.toPage(point);
  return { x: environment.edges.left + x, y: environment.edges.top + y };
}

function boxOnPage(node: GameNode): PageBox {
  const { left, right, bottom, top } = boxOf(node);
  const [corner, opposite] = [onPage({ x: left, y: top }), onPage({ x: right, y: bottom })];
  return { path: pathOf(node), left: corner.x, top: corner.y, right: opposite.x, bottom: opposite.y };
}

/** All that are to be seen. */
function sprites(): Sprite[] {
  const found: Sprite[] = [];
  const look = (node: GameNode) => {
    if (!node.activeInTree || node.opacity === 0) return;
    const sprite = node.getComponent(Sprite);
    if (sprite?.enabled) found.push(sprite);
    node.children.forEach(look);
  };
  look(world.root);
  return found;
}

/** What a test sees of the game in the page. */
export const testHandle: TestHandle = {
  quiet: () =>
    resources.pending === 0 &&
    resources.prefetching === 0 &&
    !world.changing &&
    fontsLoading() === 0 &&
    !isAnythingActing() &&
    !isAnythingPlaying() &&
    isDrawn(world.root),

  find(path) {
    const node = path
      .split('/')
      .reduce<GameNode | null>((from, name) => from?.findDeep(name) ?? null, world.root);
    if (!node?.activeInTree) return null;
    return { ...onPage(node.middle), isDeaf: isUnheard(node) };
  },

  buttons() {
    const buttons = reachable().filter((node) => node.getComponent(Button));
    return buttons.map((node) => ({ path: pathOf(node), ...onPage(node.middle) }));
  },

  reachable: () => reachable().map(boxOnPage),

  showing: (frame) =>
    sprites()
      .filter((sprite) => sprite.frame === frame)
      .map(({ node }) => boxOnPage(node)),

  missing: () =>
    sprites().flatMap(({ spriteFrame }) => (spriteFrame?.picture.isComing ? spriteFrame.name : [])),

  hurry(speed) {
    const from = { now: clock.now(), elapsed: clock.elapsed(), real: performance.now() };
    const gone = () => (performance.now() - from.real) * speed;
    setClock({
      now: () => from.now + gone(),
      elapsed: () => from.elapsed + gone(),
      setTimeout: (work, ms) => setTimeout(work, ms / speed),
      setInterval: (work, ms) => setInterval(work, ms / speed),
    });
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
