/*
 * Sets a label's text and, when given a size other than 0, its size.
 */
import { type GameNode, Label } from '@/engine';

/** Writes on a node's label. */
export function setText(node: GameNode, text: string, size?: number): void {
  const label = node.getComponent(Label);
  if (!label) return;
  label.text = text;
  if (size) label.size = size;
}
