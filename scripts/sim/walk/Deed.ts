import type { Walk } from './Walk';

/** Something that happens on a walk. */
export interface Deed {
  /** How often it happens, beside the others. */
  weight: number;
  /** Only in the lobby, or only out of it. */
  where?: 'home' | 'away';
  does(walk: Walk): Promise<unknown> | unknown;
}

export type Deeds = { readonly [name: string]: Deed };
