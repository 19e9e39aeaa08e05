import { SceneManager } from '@/core/scene/SceneManager';
import { application, type GameNode, input, Label, reachable, world } from '@/engine';
import { pathOf } from '../../../tests/harness';

// What a player sees and can touch, as the pages' fingers find it.

/** Covers the scene while something is being loaded. */
const LOADING = 'Mask';

/** All that he can touch now, the topmost last. */
export const offers = (): GameNode[] =>
  reachable().filter(({ name, opacity }) => name !== LOADING && opacity > 0);

/** What can be touched under a name, such as "FriendPanel/_BtnStart"; steps between its parts may be left out. */
export function offer(name: string): GameNode | undefined {
  const parts = name.split('/');
  const isMeant = (node: GameNode) => {
    const path = pathOf(node).split('/');
    return parts.every((part) => {
      const at = path.indexOf(part);
      path.splice(0, at + 1);
      return at >= 0;
    });
  };
  return offers().findLast(isMeant);
}

/** What he has read in the windows that he has touched, the last first, and what the next match costs. */
export const read = { terms: [] as string[], price: '' };
/** On a slow line something comes only after further touches. */
const REMEMBERED = 10;

/** What a match costs, as the topmost text of several has it. */
const priceIn = (texts: string) => texts.match(/entry\D*[\d.,]+[KM]?/gi)?.at(-1);

/** What leads into a match. */
const START = /Start|Next/;

/** The price that he has said yes to counts as long as it is to be seen, and in the match that it leads to. */
function note(terms: string, price?: string): void {
  read.terms = [terms, ...read.terms].slice(0, REMEMBERED);
  const isKept = SceneManager.isInMatch() || priceIn(textsOf(world.root)) === read.price;
  read.price = price ?? (isKept ? read.price : '');
}

/** A finger on the middle of a node, whoever takes it. */
export function tap(node: GameNode): void {
  const terms = textsOf(windowOf(node));
  note(terms, START.test(node.name) ? priceIn(terms) : undefined);
  const { x, y } = node.middle;
  input.down(1, x, y);
  input.up(1, x, y);
}

/** The back key, which what lies in front hears. */
export function touchBackKey(): void {
  note(textsOf(world.root));
  application.emit('keydown', 'GoBack');
}

export const textsOf = (node: GameNode): string =>
  node
    .getComponentsInChildren(Label)
    .filter((label) => label.node.activeInTree && label.text)
    .map(({ text }) => text)
    .join(' | ');

/** The window that a node belongs to, or the scene's own part. */
export function windowOf(node: GameNode): GameNode {
  let window = node;
  while (window.parent && window.parent !== world.canvas && window.parent !== world.root)
    window = window.parent;
  return window;
}

/** A node as a reader of the walk finds it: its window, its name, and what it says. */
export function nameOf(node: GameNode): string {
  const says = textsOf(node).slice(0, 30);
  return `${windowOf(node).name}/${node.name}${says && ` "${says}"`}`;
}
