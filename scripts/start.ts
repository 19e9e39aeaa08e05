// Builds the game, serves it and prints its address. With `npm start -- --host` other devices reach it too.
import { build, preview } from 'vite';

await build({ logLevel: 'warn' });
const server = await preview({ preview: { host: process.argv.includes('--host') } });
server.printUrls();
console.log('  Press Ctrl+C to stop.');
