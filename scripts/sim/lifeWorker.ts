// Lives its share of the lives.
import { liveOn } from './walk/liveOn';
import { playWalks } from './walk/playWalks';

await playWalks(liveOn);
