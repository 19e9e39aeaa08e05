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

/**
 * Builds the game into a folder of its own, so that runs side by side never meet, and serves it from a path below
 * the server's root, as it has to run anywhere.
 */
export async function serveGame(): Promise<ServedGame> {
  const folder = temporaryFolder();
  // A process of its own, because a test runner's environment would make another build than the player's.
  const build = [
    'node_modules/vite/bin/vite.js',
    'build',
    '--logLevel',
    'warn',
    '--outDir',
    path.join(folder, 'game'),
  ];
  await promisify(execFile)(process.execPath, build, { env: { ...process.env, NODE_ENV: 'production' } });
  const { url, close } = await serveFolder(folder);
  return { url: `${url}game/`, close };
}

/** Serves a folder as `npm start` does. */
export async function serveFolder(folder: string): Promise<ServedGame> {
  const server = await preview({ logLevel: 'warn', build: { outDir: folder } });
  const [url] = server.resolvedUrls?.local ?? [];
  if (!url) throw new Error('The game is served nowhere');
  return { url, close: () => server.close() };
}

/** A new folder that goes when the program ends. */
export function temporaryFolder(): string {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-'));
  process.once('exit', () => rmSync(folder, { recursive: true }));
  return folder;
}
