import type { Placed } from './Placed';

/** Upright, in units of the running scene's root. */
export interface Box {
  left: number;
  right: number;
  bottom: number;
  top: number;
}

/** The box that a part of a node's space fills on the screen; that of the whole node unless told. */
export function boxOf(
  node: Placed,
  left = -node.anchorX * node.width,
  bottom = -node.anchorY * node.height,
  { width, height }: { width: number; height: number } = node,
): Box {
  const corners = [left, left + width].flatMap((x) =>
    [bottom, bottom + height].map((y) => node.toWorld(x, y)),
  );
  const xs = corners.map(({ x }) => x);
  const ys = corners.map(({ y }) => y);
  return { left: Math.min(...xs), right: Math.max(...xs), bottom: Math.min(...ys), top: Math.max(...ys) };
}

export const overlap = (one: Box, other: Box): boolean =>
  one.left < other.right && other.left < one.right && one.bottom < other.top && other.bottom < one.top;
