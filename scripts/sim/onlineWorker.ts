// Plays its share of the online matches, and tells each result.
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startOnline } from '../../tests/online/play';
import { keepLog } from './log';
import { playOnline } from './playOnline';

const [first = 0, step = 1, end = 1] = process.argv.slice(2).map(Number);
const servers = await startOnline();
MirvoFacade.getLogger().setLocalLogSwitch(false); // what is logged stays at hand
for (let game = first; game < end; game += step) {
  const played = await playOnline(game, servers).catch((error) => {
    console.error(`game ${game} (log: ${keepLog(`match-${game}`)}): ${String(error.stack).slice(0, 1500)}`);
    process.exit(1);
  });
  if (process.send) process.send(played);
  else console.log(JSON.stringify(played));
}
process.disconnect?.();
process.exit(0);
