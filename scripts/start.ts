// Builds the game, serves it and prints its address.
import { build, preview } from 'vite';

await build({ logLevel: 'warn' });
const server = await preview();
server.printUrls();
console.log('  Press Ctrl+C to stop.');
