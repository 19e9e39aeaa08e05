import { statSync } from 'node:fs';
import path from 'node:path';
import type { Host } from '../server/hosts/Host';
import { listen, type Site } from '../server/listen';
import type { Log } from '../server/log';
import { openServers } from '../server/openServers';
import type { Settings } from '../server/settings';
import { DamagedFile } from '../server/store/checkStore';
import { FolderInUse } from '../server/store/lmdbStore';

const USUAL_PORT = 4173;

/** What npm has started this program with, if it has. It ends with npm, which keeps SIGTERM to itself. */
const starter = process.env.npm_lifecycle_event ? process.ppid : undefined;
/** Ms between two looks whether it is still there. */
const LOOK = 1000;

/** Whether others than this machine may come. */
export const isShared = process.argv.includes('--host');

/** Opens the servers with their folder, or tells why it cannot be opened and ends. */
export function open(settings: Settings, appHost?: Host): ReturnType<typeof openServers> {
  const log: Log = (level, line) => {
    if (level !== 'info') console[level](line);
  };
  try {
    return openServers(process.env.TARVO_DATA ?? 'data', log, settings, appHost);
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

/** Serves a game until the program is told to end. `atHome` it takes another port when the usual one is taken. */
export async function run(
  { servers, close }: ReturnType<typeof openServers>,
  game: Pick<Site, 'folder' | 'files' | 'texts'>,
  atHome: boolean,
): Promise<number> {
  const site = { ...game, host: isShared ? '0.0.0.0' : '127.0.0.1' };
  const named = process.env.PORT;
  const { port, close: stop } = await listen(servers, { ...site, port: Number(named || USUAL_PORT) }).catch(
    (error) => {
      if (error.code !== 'EADDRINUSE') throw error;
      if (atHome && !named) return listen(servers, { ...site, port: 0 });
      // Whoever has named a port looks for the game there.
      console.error(`Port ${named || USUAL_PORT} is taken. Name another one in the setting PORT.`);
      process.exit(1);
    },
  );
  const release = game.folder && statSync(path.join(game.folder, 'index.html')).mtime.toISOString();
  servers.log('info', `the servers begin${release ? `, with the game that was built at ${release}` : ''}`);
  const look = setInterval(() => {
    if (starter !== undefined && process.ppid !== starter) process.emit('SIGTERM');
  }, LOOK);
  const end = async () => {
    clearInterval(look);
    await stop();
    servers.log('info', 'the servers end');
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
  return port;
}
