import { type Action, bezierTo, call, delay, type GameNode, moveTo, type Point, sequence } from '@/engine';

function vanish(node: GameNode): void {
  node.active = false;
  node.setPosition(0, 0);
}

/** Flies a node along a curve that swings out to the side it starts from, and hides it unless told otherwise. */
export function CurveMotion(
  node: GameNode,
  start: Point,
  sideOffset: number,
  end: Point,
  endAction: Action = call(() => vanish(node)),
): void {
  const side = { x: start.x + (start.x <= 0 ? sideOffset : -sideOffset), y: (start.y + end.y) / 2 };
  node.stopAllActions();
  node.runAction(sequence(delay(0.1), bezierTo(0.7, start, side, end), endAction));
}

/** Moves a node straight to a point, hides it there and calls back. */
export function LinearMotion(node: GameNode, end: Point, callback?: () => void): void {
  const arrive = () => {
    vanish(node);
    callback?.();
  };
  node.stopAllActions();
  node.runAction(sequence(delay(0.17), moveTo(0.5, end.x, end.y), call(arrive)));
}
