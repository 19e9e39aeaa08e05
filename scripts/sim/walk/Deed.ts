import type { Walk } from './Walk';

/** Something that happens on a walk. */
export interface Deed {
  /** How often it happens, beside the others that are possible. */
  weight: number;
  /** Whether it would do something now; always, when absent. */
  isPossible?(walk: Walk): boolean;
  does(walk: Walk): Promise<unknown> | unknown;
}

export type Deeds = { readonly [name: string]: Deed };
