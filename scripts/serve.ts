import { execFile } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { preview } from 'vite';

export interface ServedGame {
  url: string;
  /** Ends the server and removes the build. */
  close(): Promise<void>;
}

/** Builds the game into a folder of its own and serves it from there, so that runs side by side never meet. */
export async function serveGame(): Promise<ServedGame> {
  const outDir = await mkdtemp(path.join(tmpdir(), 'tarvo-'));
  // A process of its own, because a test runner's environment would make another build than the player's.
  const command = [
    'node_modules/vite/bin/vite.js',
    'build',
    '--logLevel',
    'warn',
    '--emptyOutDir',
    '--outDir',
    outDir,
  ];
  await promisify(execFile)(process.execPath, command, { env: { ...process.env, NODE_ENV: 'production' } });
  const server = await preview({ logLevel: 'warn', build: { outDir } });
  const [url] = server.resolvedUrls?.local ?? [];
  if (!url) throw new Error('The game is served nowhere');
  return {
    url,
    async close() {
      await server.close();
      await rm(outDir, { recursive: true });
    },
  };
}
