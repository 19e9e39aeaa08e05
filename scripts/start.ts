// Builds the game, starts its servers and prints their address. With `npm start -- --host` other devices reach them too.
import { networkInterfaces } from 'node:os';
import { build } from 'vite';
import { listen } from '../server/listen';
import { openServers } from '../server/openServers';
import { standInTexts } from './standins';

const PORT = 4173;
const folder = process.env.TARVO_DATA ?? 'data';
const isShared = process.argv.includes('--host');

await build({ logLevel: 'warn' });
const { servers, close } = openServers(folder, (level, line) => {
  if (level !== 'info') console[level](line);
});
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
