// Has players meet, for its share of the meetings.
import { register } from 'tsx/esm/api';
import { isToldAtOnce, playShare } from './playShare';
import { gather } from './together/meet';

/** All modules of the game anew, for another phone. */
const load = (name: string) =>
  register({ namespace: name }).import('./together/phone.ts', import.meta.url) as Promise<
    typeof import('./together/phone')
  >;

await playShare(await gather(load, isToldAtOnce));
