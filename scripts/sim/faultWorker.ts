// Takes its share of the faults.
import { tryFault } from './faults/tryFault';
import { playWalks } from './walk/playWalks';

await playWalks(tryFault);
