import { input } from '../input';
import { screen } from '../screen';

/** Hands every finger and the mouse on an element to the game. */
export function watchTouches(element: HTMLElement): void {
  const place = (event: PointerEvent) => {
    const box = element.getBoundingClientRect();
    return screen.toWorld({ x: event.clientX - box.left, y: event.clientY - box.top });
  };
  element.addEventListener('pointerdown', (event) => {
    if (event.button !== 0) return;
    element.setPointerCapture(event.pointerId); // so that its end is heard outside, too
    const { x, y } = place(event);
    input.down(event.pointerId, x, y);
  });
  element.addEventListener('pointermove', (event) => {
    const { x, y } = place(event);
    input.move(event.pointerId, x, y);
  });
  element.addEventListener('pointerup', (event) => {
    const { x, y } = place(event);
    input.up(event.pointerId, x, y);
  });
  element.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
  element.addEventListener('contextmenu', (event) => event.preventDefault());
}
