import { type GameNode, Sprite } from '@/engine';

/** Shows a picture on a node's sprite. */
export function setFrame(node: GameNode | null | undefined, frame: string): void {
  const sprite = node?.getComponent(Sprite);
  if (sprite) sprite.frame = frame;
}
