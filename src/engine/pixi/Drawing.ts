import type { Container } from 'pixi.js';

/** Shows one component of a node. */
export interface Drawing {
  /** What it consists of, from the back to the front; may change in an update. */
  readonly objects: readonly Container[];
  /** Looks at the component and its node anew. */
  update(): void;
  destroy(): void;
}
