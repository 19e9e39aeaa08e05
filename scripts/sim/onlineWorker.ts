// Plays its share of the online matches.
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { startOnline } from '../../tests/online/play';
import { keepLog } from './log';
import { playOnline } from './playOnline';
import { playShare } from './playShare';

const servers = await startOnline();
MirvoFacade.getLogger().setLocalLogSwitch(false); // what is logged stays at hand
await playShare((game) =>
  playOnline(game, servers).catch((error) => {
    console.error(`game ${game} (log: ${keepLog(`match-${game}`)}): ${String(error.stack).slice(0, 1500)}`);
    process.exit(1);
  }),
);
