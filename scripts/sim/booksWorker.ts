// Plays its share of the matches whose books must balance.
import { playBooks } from './playBooks';
import { playShare } from './playShare';

await playShare(playBooks);
