import { Button, type GameNode } from '@/engine';

/** Lets a node's button be touched, or not. */
export function setUsable(node: GameNode, isUsable: boolean): void {
  const button = node.getComponent(Button);
  if (button) button.interactable = isUsable;
}
