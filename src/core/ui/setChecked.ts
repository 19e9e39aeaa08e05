import { type GameNode, Toggle } from '@/engine';

/** Shows a node's toggle as chosen, or not. */
export function setChecked(node: GameNode | null | undefined, isChecked = true): void {
  const toggle = node?.getComponent(Toggle);
  if (toggle) toggle.isChecked = isChecked;
}
