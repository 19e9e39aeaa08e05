import { execFile } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { preview } from 'vite';

export interface ServedGame {
  url: string;
  close(): Promise<void>;
}

/** Builds the game into a folder of its own and serves it from there, so that runs side by side never meet. */
export async function serveGame(): Promise<ServedGame> {
  const outDir = mkdtempSync(path.join(tmpdir(), 'tarvo-'));
  process.once('exit', () => rmSync(outDir, { recursive: true }));
  // A process of its own, because a test runner's environment would make another build than the player's.
  const build = ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn', '--outDir', outDir];
  await promisify(execFile)(process.execPath, build, { env: { ...process.env, NODE_ENV: 'production' } });
  const server = await preview({ logLevel: 'warn', build: { outDir } });
  const [url] = server.resolvedUrls?.local ?? [];
  if (!url) throw new Error('The game is served nowhere');
  return { url, close: () => server.close() };
}
