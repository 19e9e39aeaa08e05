// Takes its share of the walks.
import { playWalks } from './walk/playWalks';
import { takeWalk } from './walk/takeWalk';

await playWalks(takeWalk);
