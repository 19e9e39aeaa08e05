import { reportError } from '@/base/attempt';
import type { GameNode } from './GameNode';
import { lateness, tellLate } from './lateness';
import type { Point } from './Placed';

/**
 * An action at work on one node. `advance` lets time pass and gives back the seconds it did not need,
 * or -1 while it is not finished.
 */
export interface Motion {
  advance(dt: number): number;
}

/** Makes the motion of a node at the moment it starts. */
export type Action = (node: GameNode) => Motion;

/** From 0 to 1; how a change is spread over its time. */
export type Ease = (part: number) => number;

export const linear: Ease = (part) => part;
/** Fast start, soft end. */
export const easeOut: Ease = (part) => 1 - (1 - part) ** 3;
/** Soft start, fast end. */
export const easeIn: Ease = (part) => part ** 3;
export const easeInOut: Ease = (part) => (part < 0.5 ? 4 * part ** 3 : 1 - (2 - 2 * part) ** 3 / 2);
/** Goes a little beyond the end and comes back. */
export const easeBack: Ease = (part) => 1 + 2.7 * (part - 1) ** 3 + 1.7 * (part - 1) ** 2;

/** Calls `step` with the part of the time gone, 0 to 1, for `seconds`. */
export function over(
  seconds: number,
  start: (node: GameNode) => (part: number) => void,
  ease = linear,
): Action {
  return (node) => {
    const step = start(node);
    let gone = 0;
    return {
      advance(dt) {
        gone += dt;
        if (gone < seconds) {
          step(ease(gone / seconds));
          return -1;
        }
        step(1);
        return gone - seconds;
      },
    };
  };
}

export const delay = (seconds: number): Action => over(seconds, () => () => {});

export function moveTo(seconds: number, x: number, y: number, ease?: Ease): Action {
  return over(
    seconds,
    (node) => {
      const { x: fromX, y: fromY } = node;
      return (part) => node.setPosition(fromX + (x - fromX) * part, fromY + (y - fromY) * part);
    },
    ease,
  );
}

export function moveBy(seconds: number, dx: number, dy: number, ease?: Ease): Action {
  return (node) => moveTo(seconds, node.x + dx, node.y + dy, ease)(node);
}

export function scaleTo(seconds: number, x: number, y = x, ease?: Ease): Action {
  return over(
    seconds,
    (node) => {
      const { scaleX, scaleY } = node;
      return (part) => {
        node.scaleX = scaleX + (x - scaleX) * part;
        node.scaleY = scaleY + (y - scaleY) * part;
      };
    },
    ease,
  );
}

export function rotateTo(seconds: number, degrees: number, ease?: Ease): Action {
  return over(
    seconds,
    (node) => {
      const from = node.rotation;
      return (part) => {
        node.rotation = from + (degrees - from) * part;
      };
    },
    ease,
  );
}

export function rotateBy(seconds: number, degrees: number, ease?: Ease): Action {
  return (node) => rotateTo(seconds, node.rotation + degrees, ease)(node);
}

export function fadeTo(seconds: number, opacity: number, ease?: Ease): Action {
  return over(
    seconds,
    (node) => {
      const from = node.opacity;
      return (part) => {
        node.opacity = from + (opacity - from) * part;
      };
    },
    ease,
  );
}

/** Moves along a curve with two control points. */
export function bezierTo(seconds: number, first: Point, second: Point, end: Point, ease?: Ease): Action {
  return over(
    seconds,
    (node) => {
      const from = node.position;
      return (t) => {
        const u = 1 - t;
        const at = (a: number, b: number, c: number, d: number) =>
          u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
        node.setPosition(at(from.x, first.x, second.x, end.x), at(from.y, first.y, second.y, end.y));
      };
    },
    ease,
  );
}

export function call(callback: () => void): Action {
  return () => ({
    advance(dt) {
      tellLate(dt, callback);
      return dt;
    },
  });
}

/** One after the other. */
export function sequence(...actions: Action[]): Action {
  return (node) => {
    let index = 0;
    let motion: Motion | undefined;
    return {
      advance(dt) {
        let left = dt;
        while (index < actions.length) {
          motion ??= (actions[index] as Action)(node);
          left = motion.advance(left);
          if (left < 0) return -1;
          motion = undefined;
          index++;
          if (stopped()) return -1;
        }
        return left;
      },
    };
  };
}

/** All at once; ends with the longest. */
export function together(...actions: Action[]): Action {
  return (node) => {
    const motions = actions.map((action) => action(node));
    const lefts = motions.map(() => -1);
    return {
      advance(dt) {
        for (const [index, motion] of motions.entries()) {
          if ((lefts[index] as number) < 0) lefts[index] = motion.advance(dt);
          else lefts[index] = (lefts[index] as number) + dt;
        }
        return Math.min(...lefts);
      },
    };
  };
}

/** Again and again, endlessly unless `times` says otherwise. */
export function repeat(action: Action, times = Number.POSITIVE_INFINITY): Action {
  return (node) => {
    if (current && times === Number.POSITIVE_INFINITY) current.endless = true;
    let done = 0;
    let motion: Motion | undefined;
    return {
      advance(dt) {
        let left = dt;
        while (done < times) {
          const before = left;
          motion ??= action(node);
          left = motion.advance(left);
          if (left < 0 || stopped()) return -1;
          motion = undefined;
          done++;
          // An endless action without length would never let the frame end.
          if (left === before && times === Number.POSITIVE_INFINITY) return -1;
        }
        return left;
      },
    };
  };
}

interface Run {
  node: GameNode;
  action: Action;
  motion?: Motion;
  /** Seconds of this frame that are already over when the action starts. */
  head: number;
  endless: boolean;
  dead: boolean;
}

let runs: Run[] = [];
let current: Run | undefined;

/** Whether a callback has stopped the action that is being advanced. */
function stopped(): boolean {
  return current?.dead === true;
}

/** Starts an action of a node; it rests while the node is inactive. */
export function runAction(node: GameNode, action: Action): void {
  if (node.isValid) runs.push({ node, action, head: lateness(), endless: false, dead: false });
}

export function stopActions(node: GameNode): void {
  for (const run of runs) if (run.node === node) run.dead = true;
}

/** Whether any action is at work that will come to an end. */
export function isAnythingActing(): boolean {
  return runs.some((run) => !run.dead && !run.endless && run.node.activeInTree);
}

/** Lets `dt` seconds pass for every action, also for those that start meanwhile, late in this frame. */
export function tickActions(dt: number): void {
  const end = runs.length;
  let dead = false;
  for (let i = 0; i < runs.length; i++) {
    const run = runs[i] as Run;
    if (!run.dead && run.node.activeInTree) advanceRun(run, i < end ? dt + run.head : run.head);
    dead ||= run.dead;
  }
  if (dead) runs = runs.filter((run) => !run.dead);
}

function advanceRun(run: Run, dt: number): void {
  run.head = 0;
  current = run;
  try {
    run.motion ??= run.action(run.node);
    if (run.motion.advance(dt) >= 0) run.dead = true;
  } catch (error) {
    run.dead = true;
    reportError(error);
  }
  current = undefined;
}
