import { run } from './bootstrap.mjs';

await run('./player.ts', false);
