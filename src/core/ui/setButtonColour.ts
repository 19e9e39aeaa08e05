import { Button, type GameNode, Label } from '@/engine';
import { setFrame } from './setFrame';

/** Gives a long button with a text another colour. */
export function setButtonColour(button: GameNode, colour: 'green' | 'blue' | 'red'): void {
  setFrame(button, `common/button_${colour}`);
  const pressed = button.getComponent(Button);
  if (pressed) pressed.pressedFrame = `common/button_${colour}_down`;
  const label = button.getComponentInChildren(Label);
  if (label) label.ground = colour;
}
