import { input, nodeAt } from '../input';
import { screen } from '../screen';

/** Pixels to a step of those mouse wheels that count in lines. */
const LINE = 30;

/** Hands every finger and the mouse on an element to the game, whose window is another one. */
export function watchTouches(element: HTMLElement, window: HTMLElement): void {
  const place = (event: MouseEvent) => {
    const box = window.getBoundingClientRect();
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
    // A mouse that only looks around learns what can be clicked.
    if (event.buttons === 0) element.style.cursor = nodeAt(x, y)?.hears('touchend') ? 'pointer' : '';
  });
  element.addEventListener('pointerup', (event) => {
    const { x, y } = place(event);
    input.up(event.pointerId, x, y);
  });
  element.addEventListener('pointercancel', (event) => input.cancel(event.pointerId));
  element.addEventListener(
    'wheel',
    (event) => {
      const { x, y } = place(event);
      const units = (event.deltaMode === WheelEvent.DOM_DELTA_LINE ? LINE : 1) / screen.scale;
      input.wheel(x, y, -event.deltaX * units, event.deltaY * units);
    },
    { passive: true },
  );
  element.addEventListener('contextmenu', (event) => event.preventDefault());
}
