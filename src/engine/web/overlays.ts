import { EditBox } from '../EditBox';
import type { GameNode } from '../GameNode';
import { screen } from '../screen';
import { fontOf } from '../text/fonts';
import { LINE_HEIGHT } from '../text/layout';
import type { WebPage } from '../WebPage';
import { liftAbove } from './keyboard';

/** An element of the page that stays over a node. */
interface Overlay {
  element: HTMLElement;
  node: GameNode;
  /** Where it was put last. */
  place: string;
}

const overlays = new Set<Overlay>();
let host: HTMLElement = document.body;

/** Chooses the element that holds the canvas, and with it everything above. */
export function setOverlayHost(element: HTMLElement): void {
  host = element;
}

/** Lets every overlay follow its node. */
export function placeOverlays(): void {
  for (const overlay of overlays) place(overlay);
}

function place(overlay: Overlay): void {
  const { node, element } = overlay;
  const left = -node.width * node.anchorX;
  const bottom = -node.height * node.anchorY;
  const topLeft = screen.toPage(node.toWorld(left, bottom + node.height));
  const bottomRight = screen.toPage(node.toWorld(left + node.width, bottom));
  const scale = (bottomRight.x - topLeft.x) / node.width;
  const next = [
    `transform:translate(${topLeft.x}px,${topLeft.y}px) scale(${scale})`,
    `width:${node.width}px`,
    `height:${node.height}px`,
  ].join(';');
  if (next === overlay.place) return;
  overlay.place = next;
  element.style.cssText += `;${next}`;
}

function open(element: HTMLElement, node: GameNode, style: string): () => void {
  element.style.cssText = `position:absolute;left:0;top:0;transform-origin:0 0;box-sizing:border-box;border:0;${style}`;
  const overlay: Overlay = { element, node, place: '' };
  overlays.add(overlay);
  place(overlay);
  host.append(element);
  return () => {
    overlays.delete(overlay);
    element.remove();
  };
}

/** Lays a text field over a box, in the looks of its text. */
export function openTextField(box: EditBox): () => void {
  const field = document.createElement(box.lines ? 'textarea' : 'input');
  field.value = box.text;
  field.placeholder = box.placeholder;
  field.autocomplete = 'off';
  field.spellcheck = false;
  field.enterKeyHint = box.lines ? 'enter' : 'done';
  field.dir = 'auto';
  // The box counts letters; the field's own limit would cut some of them in two.
  const trim = () => {
    if (field.value !== box.text) field.value = box.text;
  };
  field.addEventListener('input', (event) => {
    box.write(field.value);
    if (!(event as InputEvent).isComposing) trim();
  });
  // Most keyboards of phones compose every word. Some browsers tell its last letters after its end.
  field.addEventListener('compositionend', () => setTimeout(trim));
  field.addEventListener('blur', () => box.endEditing(false));
  field.addEventListener('keydown', (event) => {
    const { key, isComposing } = event as KeyboardEvent;
    event.stopPropagation(); // keys of the game mean nothing while somebody writes
    if (key === 'Enter' && !isComposing && !box.lines) box.endEditing(true);
  });
  const style = `resize:none;padding:0 ${EditBox.MARGIN}px;background:none;outline:none;color:#38206e;font:${fontOf(600, false, box.size)};${box.lines ? `line-height:${LINE_HEIGHT}` : ''}`;
  const close = open(field, box.node, style);
  field.focus();
  const letDown = liftAbove(host, field);
  return () => {
    letDown();
    close();
  };
}

/** Shows another page, which can neither reach the game nor lead it elsewhere. */
export function embedPage(page: WebPage): () => void {
  const frame = document.createElement('iframe');
  frame.setAttribute('sandbox', 'allow-scripts allow-forms allow-popups');
  frame.referrerPolicy = 'no-referrer';
  frame.addEventListener('load', () => page.node.emit('loaded'));
  frame.src = page.url;
  return open(frame, page.node, 'background:#fff');
}
