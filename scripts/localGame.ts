// The game's servers on this machine, for `npm start` and `npm run dev`. With `-- --host` other devices reach them too.
import { networkInterfaces } from 'node:os';
import { listen, type Site } from '../server/listen';
import type { Log } from '../server/log';
import { openServers } from '../server/openServers';
import { defaultSettings } from '../server/settings';
import { DamagedFile } from '../server/store/checkStore';
import { FolderInUse } from '../server/store/lmdbStore';

const USUAL_PORT = 4173;
const isShared = process.argv.includes('--host');

/** Opens the servers' folder, or tells why it cannot be opened and ends. Gives what serves the game with them. */
export function openLocalGame(): (game: Pick<Site, 'folder' | 'files' | 'texts'>) => Promise<void> {
  const { servers, close } = open(process.env.TARVO_DATA ?? 'data');
  return async (game) => {
    const site = { ...game, host: isShared ? '0.0.0.0' : '127.0.0.1' };
    const named = process.env.PORT;
    const wish = Number(named || USUAL_PORT);
    const { port, close: stop } = await listen(servers, { ...site, port: wish }).catch((error) => {
      // Whoever has named a port looks for the game there.
      if (error.code !== 'EADDRINUSE' || named) throw error;
      return listen(servers, { ...site, port: 0 });
    });
    tellAddresses(port);
    const end = async () => {
      await stop();
      await close();
      process.exit();
    };
    process.once('SIGINT', end);
    // Nobody loses a match to a new release.
    process.once('SIGTERM', async () => {
      console.log('  No match begins any more. The game ends with the last one.');
      await servers.game.endMatches();
      await end();
    });
  };
}

function tellAddresses(port: number): void {
  console.log(`  Play here: http://localhost:${port}/`);
  const all = isShared ? Object.values(networkInterfaces()).flatMap((addresses = []) => addresses) : [];
  for (const { address, family, internal } of all) {
    if (family === 'IPv4' && !internal) console.log(`  Play on this network: http://${address}:${port}/`);
  }
  console.log('  Press Ctrl+C to stop.');
}

function open(folder: string): ReturnType<typeof openServers> {
  const log: Log = (level, line) => {
    if (level !== 'info') console[level](line);
  };
  try {
    return openServers(folder, log, { ...defaultSettings, standForHosts: true });
  } catch (error) {
    if (error instanceof FolderInUse) {
      console.error(`The game runs already: ${error.message}.`);
      console.error('End that first, or name another folder in the setting TARVO_DATA.');
    } else if (error instanceof DamagedFile) {
      console.error(`The game cannot start: ${error.message}.`);
      console.error(error.remedy);
    } else throw error;
    process.exit(1);
  }
}
