// Builds the game, starts its servers and prints their address. With `npm start -- --host` other devices reach them too.
import { build } from 'vite';
import { openLocalGame } from './localGame';
import { standInTexts } from './standins';

const serve = openLocalGame();
await build({ logLevel: 'warn' });
await serve({ folder: 'dist', texts: await standInTexts('dist') });
