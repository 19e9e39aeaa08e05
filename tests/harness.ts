import {
  type GameNode,
  input,
  Label,
  resources,
  seededRandom,
  setClock,
  setRandomSource,
  world,
} from '@/engine';
import { nodeAssets } from '@/engine/node/assets';
import { faults } from './faults';
import { time } from './time';

export { time };

const FRAME = 1 / 60;

setClock(time);
resources.open(nodeAssets());

/** Same seed, same game. */
export function seed(value: number): void {
  setRandomSource(seededRandom(value));
}
seed(1);

/** Where several games run side by side, each waits here for its turn to go on. */
export const turns: { next?: () => Promise<void> } = {};

/** Lets the game run for so many seconds of its own time; what loads meanwhile is there before the next frame. */
export async function wait(seconds: number, frame = FRAME): Promise<void> {
  const frames = Math.max(1, Math.round(seconds / frame));
  for (let i = 0; i < frames; i++) {
    if (resources.pending > 0) await resources.settled();
    if (turns.next) await turns.next();
    time.advance(frame * 1000);
    world.frame(frame);
    if (faults.length > 0) throw faults.shift();
  }
  // Whatever waits for a promise of its own goes on before the next step of the test.
  await new Promise((resolve) => setImmediate(resolve));
}

/** Runs the game until something holds, at most for `limit` seconds of its time. */
export async function until(holds: () => unknown, limit = 30): Promise<void> {
  for (let gone = 0; !holds(); gone += 0.1) {
    if (gone > limit) throw new Error(`After ${limit} s still not: ${holds}\n${visible().join('\n')}`);
    await wait(0.1);
  }
}

/** Starts the game as the page does, and waits for the lobby. What online matches need is there already. */
export async function startGame(): Promise<void> {
  const [game] = await Promise.all([import('@/game'), import('@/match/online/services')]);
  let started = false;
  game.startGame().then(
    () => {
      started = true;
    },
    (error) => faults.push(error),
  );
  await until(() => started);
}

/** Changes to a scene and waits until it runs. */
export async function openScene(name: string): Promise<GameNode> {
  let opened: GameNode | null = null;
  world.loadScene(name, (error, scene) => {
    if (error) throw error;
    opened = scene;
  });
  await until(() => opened);
  return opened as unknown as GameNode;
}

/** The node at a path of names; steps between them may be left out: "Alert/_ConfirmBtn". */
export function find(path: string): GameNode {
  const found = path
    .split('/')
    .reduce<GameNode | null>((node, name) => node?.find(name) ?? node?.findDeep(name) ?? null, world.root);
  if (!found) throw new Error(`There is no node "${path}"; visible are\n${visible().join('\n')}`);
  return found;
}

/** What is written on a node, or first below it. */
export const textAt = (path: string): string | undefined => find(path).getComponentInChildren(Label)?.text;

/** Taps a node in its middle, as a player does; fails when something lies over it or nothing takes the touch. */
export async function touch(target: string | GameNode): Promise<void> {
  const node = typeof target === 'string' ? find(target) : target;
  const path = typeof target === 'string' ? target : pathOf(target);
  if (!node.activeInTree) throw new Error(`"${path}" is not to be seen`);
  let { x, y } = node.middle;
  let taker = input.down(1, x, y);
  // What has opened by itself is seen before it is touched.
  while (taker && taker.deafUntil > time.elapsed()) {
    await wait(0.1);
    ({ x, y } = node.middle);
    taker = input.down(1, x, y);
  }
  let above = taker;
  while (above && above !== node) above = above.parent;
  if (!above) throw new Error(`A touch on "${path}" goes to "${taker ? pathOf(taker) : 'nothing'}"`);
  await wait(FRAME);
  input.up(1, x, y);
  await wait(FRAME);
}

export function pathOf(node: GameNode): string {
  const names: string[] = [];
  for (let at: GameNode | null = node; at?.parent; at = at.parent) names.unshift(at.name);
  return names.join('/');
}

/** The paths of all nodes that are to be seen and show something. */
export function visible(): string[] {
  const paths: string[] = [];
  world.root.walk((node) => {
    if (node.activeInTree && node.opacity > 0 && node.components.length > 0) paths.push(pathOf(node));
  });
  return paths;
}
