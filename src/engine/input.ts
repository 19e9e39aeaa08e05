import { clock } from '@/base/clock';
import type { GameNode } from './GameNode';
import { Mask } from './Mask';
import { page } from './page';
import { world } from './world';

/** One finger from its touch to its end, in units of the running scene's root. */
export interface Touch {
  id: number;
  x: number;
  y: number;
  startX: number;
  startY: number;
  /** The node that has taken the touch. */
  target: GameNode;
}

/** Something that follows a finger which began on it or on a node inside it, such as a list. */
export interface Dragger {
  /** Whether it wants to follow a finger that has moved this far. */
  wantsDrag(dx: number, dy: number): boolean;
  drag(dx: number, dy: number): void;
  dragEnd(): void;
}

interface Finger {
  touch: Touch;
  dragger: Dragger | null;
}

/** How far a finger may wander, in units, before it drags instead of touching. */
const DRAG_DISTANCE = 12;

const fingers = new Map<number, Finger>();

/** Hands the page's touches, or a test's, to the nodes. */
export const input = {
  /** When the last touch ended, in ms of the running clock. The next one may be the second half of a double tap. */
  endedAt: Number.NEGATIVE_INFINITY,
  /** What that touch was on; it may be gone since. */
  endedOn: undefined as WeakRef<GameNode> | undefined,

  /** Whether a finger is on something. */
  get isTouched(): boolean {
    return fingers.size > 0;
  },

  /** Gives the node that takes the touch. */
  down(id: number, x: number, y: number): GameNode | null {
    this.cancel(id);
    const target = nodeAt(x, y);
    if (!target || isDeaf(target)) return target;
    const touch: Touch = { id, x, y, startX: x, startY: y, target };
    fingers.set(id, { touch, dragger: null });
    target.emit('touchstart', touch);
    return target;
  },

  move(id: number, x: number, y: number): void {
    const finger = fingers.get(id);
    if (!finger) return;
    const { touch } = finger;
    const dx = x - touch.x;
    const dy = y - touch.y;
    touch.x = x;
    touch.y = y;
    if (!finger.dragger && Math.hypot(x - touch.startX, y - touch.startY) > DRAG_DISTANCE) {
      finger.dragger = draggerOf(touch);
      if (finger.dragger) touch.target.emit('touchcancel', touch);
    }
    if (finger.dragger) finger.dragger.drag(dx, dy);
    else touch.target.emit('touchmove', touch);
  },

  up(id: number, x: number, y: number): void {
    const finger = fingers.get(id);
    if (!finger) return;
    fingers.delete(id);
    const { touch, dragger } = finger;
    touch.x = x;
    touch.y = y;
    if (dragger) dragger.dragEnd();
    else
      touch.target.emit(
        isHit(touch.target, x, y) && isStillReached(touch) ? 'touchend' : 'touchcancel',
        touch,
      );
    this.endedAt = clock.elapsed();
    this.endedOn = new WeakRef(touch.target);
  },

  /** Moves a list or the like at this place, as a mouse wheel does. */
  wheel(x: number, y: number, dx: number, dy: number): void {
    const target = nodeAt(x, y);
    const dragger = target && draggerOf({ id: -1, x: x + dx, y: y + dy, startX: x, startY: y, target });
    dragger?.drag(dx, dy);
    dragger?.dragEnd();
  },

  cancel(id: number): void {
    const finger = fingers.get(id);
    if (!finger) return;
    fingers.delete(id);
    if (finger.dragger) finger.dragger.dragEnd();
    else finger.touch.target.emit('touchcancel', finger.touch);
  },
};

/** Whether nothing has come over the node since the finger touched it, such as what another finger has opened. */
function isStillReached({ target, x, y, startX, startY }: Touch): boolean {
  return nodeAt(x, y) === target || nodeAt(startX, startY) === target;
}

/** The node that would take a touch at this place. */
export function nodeAt(x: number, y: number): GameNode | null {
  return topmost(world.root, x, y);
}

/** All nodes that a touch in their middle would reach now; with `isSoon` also those that hear none yet, such as new ones. */
export function reachable(isSoon = false): GameNode[] {
  const found: GameNode[] = [];
  world.root.walk((node) => {
    if (!node.activeInTree || !isTouchable(node)) return;
    const { x, y } = node.middle;
    if (topmost(world.root, x, y, isSoon) === node) found.push(node);
  });
  return found;
}

function topmost(node: GameNode, x: number, y: number, isSoon = false): GameNode | null {
  if (!node.activeInTree) return null;
  if (node.getComponent(Mask) && !node.contains(x, y)) return null;
  const children = node.drawOrder;
  for (let i = children.length - 1; i >= 0; i--) {
    const found = topmost(children[i] as GameNode, x, y, isSoon);
    if (found) return !isSoon && isDeaf(node) ? node : found;
  }
  return isTouchable(node) && isHit(node, x, y) ? node : null;
}

/** Whether a touch on a node itself comes to nothing yet. */
export const isDeaf = (node: GameNode) => node.deafUntil > clock.elapsed() || !page.shows(node);

function isTouchable(node: GameNode): boolean {
  let takes = node.hearsTouches;
  for (const part of node.components) {
    const opinion = part.takesTouches;
    if (opinion === false) return false;
    takes ||= opinion === true;
  }
  return takes;
}

function isHit(node: GameNode, x: number, y: number): boolean {
  return node.contains(x, y, node.touchMargin);
}

function draggerOf({ target, x, y, startX, startY }: Touch): Dragger | null {
  for (let node: GameNode | null = target; node; node = node.parent) {
    for (const part of node.components) {
      if (isDragger(part) && part.live && part.wantsDrag(x - startX, y - startY)) return part;
    }
  }
  return null;
}

function isDragger(part: object): part is Dragger {
  return 'wantsDrag' in part;
}
