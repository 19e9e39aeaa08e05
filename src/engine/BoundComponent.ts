import { Component } from './Component';
import type { GameNode } from './GameNode';
import type { Touch } from './input';

const TOUCHES = {
  touchstart: 'TouchStart',
  touchmove: 'TouchMove',
  touchend: 'TouchEnd',
  touchcancel: 'TouchCancel',
} as const;

type Handler = (touch: Touch) => unknown;
type TouchHandled = (touch: Touch, result: unknown) => void;

let afterTouchEnd: TouchHandled = () => {};

/** Sets what happens after any bound handler of a touch's end, such as the click sound; it gets the handler's result. */
export function onTouchHandled(handler: TouchHandled): void {
  afterTouchEnd = handler;
}

/**
 * Gives names to what a prefab holds: before the load step every descendant whose name begins with an
 * underscore becomes the field of that name, and a touch end on `_closeBtn` calls `_onCloseBtnTouchEnd`
 * (likewise TouchStart, TouchMove and TouchCancel). Declare the fields as `_closeBtn!: GameNode`.
 */
export abstract class BoundComponent extends Component {
  override preload(): void {
    this.node.walk((node) => {
      if (node.name.startsWith('_')) this.bind(node);
    });
  }

  private bind(node: GameNode): void {
    const self = this as unknown as Record<string, unknown>;
    self[node.name] = node;
    const name = node.name.charAt(1).toUpperCase() + node.name.slice(2);
    for (const [event, suffix] of Object.entries(TOUCHES)) {
      const handler = self[`_on${name}${suffix}`];
      if (typeof handler !== 'function') continue;
      node.on(
        event,
        (touch: Touch) => {
          const result = (handler as Handler).call(this, touch);
          if (event === 'touchend') afterTouchEnd(touch, result);
        },
        this,
      );
    }
  }
}
