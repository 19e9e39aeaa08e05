// The game's servers on this machine, for `npm start` and `npm run dev`. With `-- --host` other devices reach them too.
import { networkInterfaces } from 'node:os';
import type { Site } from '../server/listen';
import { defaultSettings } from '../server/settings';
import { isShared, open, run } from './runServers';

/** Nobody tells where developers are, and some of the game is for who lives in the same country. */
const INDIA = 356;

/** Opens the servers' folder, or tells why it cannot be opened and ends. Gives what serves the game with them. */
export function openLocalGame(): (game: Pick<Site, 'folder' | 'files' | 'texts'>) => Promise<void> {
  const entrance = { ...defaultSettings.entrance, countryId: INDIA };
  const opened = open({ ...defaultSettings, entrance, standForHosts: true });
  return async (game) => tellAddresses(await run(opened, game, true));
}

function tellAddresses(port: number): void {
  // At "localhost" another program may answer: the name also means ::1, where this one does not listen.
  console.log(`  Play here: http://127.0.0.1:${port}/`);
  const all = isShared ? Object.values(networkInterfaces()).flatMap((addresses = []) => addresses) : [];
  for (const { address, family, internal } of all) {
    if (family === 'IPv4' && !internal) console.log(`  Play on this network: http://${address}:${port}/`);
  }
  console.log('  Press Ctrl+C to stop.');
}
