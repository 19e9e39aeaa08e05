// Builds the game, starts its servers and prints their address. With `npm start -- --host` other devices reach them too.
import { networkInterfaces } from 'node:os';
import { build } from 'vite';
import { listen } from '../server/listen';
import type { Log } from '../server/log';
import { openServers } from '../server/openServers';
import { defaultSettings } from '../server/settings';
import { DamagedFile } from '../server/store/checkStore';
import { FolderInUse } from '../server/store/lmdbStore';
import { standInTexts } from './standins';

const PORT = 4173;
const folder = process.env.TARVO_DATA ?? 'data';
const isShared = process.argv.includes('--host');

const { servers, close } = open();
await build({ logLevel: 'warn' });
const texts = await standInTexts('dist');
const site = { folder: 'dist', texts, host: isShared ? '0.0.0.0' : '127.0.0.1' };
const { port, close: stop } = await listen(servers, { ...site, port: PORT }).catch((error) => {
  if (error.code !== 'EADDRINUSE') throw error;
  return listen(servers, { ...site, port: 0 });
});

console.log(`  Play here: http://localhost:${port}/`);
if (isShared) {
  const addresses = Object.values(networkInterfaces()).flatMap((addresses = []) => addresses);
  for (const { address, family, internal } of addresses) {
    if (family === 'IPv4' && !internal) console.log(`  Play on this network: http://${address}:${port}/`);
  }
}
console.log('  Press Ctrl+C to stop.');

process.once('SIGINT', async () => {
  await stop();
  await close();
  process.exit();
});

function open() {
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
      console.error('Put a copy in its place, or move it away to begin with a new one.');
    } else throw error;
    process.exit(1);
  }
}
