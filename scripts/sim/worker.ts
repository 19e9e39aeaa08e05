// Plays its share of the local games.
import { startGame } from '../../tests/harness';
import { playGame } from './playGame';
import { playShare } from './playShare';

await startGame();
await playShare(playGame);
