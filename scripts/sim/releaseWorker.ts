// Lives its share of the lives through a change of the release.
import { isToldAtOnce, playShare } from './playShare';
import { liveThrough } from './releases/liveThrough';

await playShare((number) => liveThrough(number, isToldAtOnce));
