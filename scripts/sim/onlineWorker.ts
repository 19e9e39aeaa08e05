// Plays its share of the online matches, and tells each result.
import { startOnline } from '../../tests/online/play';
import { playOnline } from './playOnline';

const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
const servers = await startOnline();
for (let game = first; game < end; game += step) {
  const played = await playOnline(game, servers);
  if (process.send) process.send(played);
  else console.log(JSON.stringify(played));
}
process.disconnect?.();
process.exit(0);
