// Plays its share of the online matches, and tells each result.
import { QvLogger } from '@/mirvo/log/QvLogger';
import { startOnline } from '../../tests/online/play';
import { keepLog, playOnline } from './playOnline';

const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
QvLogger.bInLightMode = true; // what is logged stays at hand
const servers = await startOnline();
for (let game = first; game < end; game += step) {
  const played = await playOnline(game, servers).catch((error) => {
    console.error(`game ${game} (log: ${keepLog(game)}): ${String(error.stack).slice(0, 1500)}`);
    process.exit(1);
  });
  if (process.send) process.send(played);
  else console.log(JSON.stringify(played));
}
process.disconnect?.();
process.exit(0);
