import { run } from './bootstrap.mjs';

await run('./public.ts', false);
