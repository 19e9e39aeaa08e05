// Plays its share of the games, and tells each result.
import { startGame } from '../../tests/harness';
import { playGame } from './playGame';

const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
await startGame();
for (let game = first; game < end; game += step) process.send?.(await playGame(game));
process.disconnect?.();
process.exit(0);
