import { execFile } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';
import { StaticFiles } from '../server/StaticFiles';

export interface ServedGame {
  url: string;
  /** Where its files are. */
  folder: string;
  close(): Promise<void>;
}

/**
 * Builds the game into a folder of its own, so that runs side by side never meet, and serves it from a path below
 * the server's root, as it has to run anywhere.
 */
export async function serveGame(): Promise<ServedGame> {
  const served = temporaryFolder();
  const folder = path.join(served, 'game');
  // A process of its own, because a test runner's environment would make another build than the player's.
  const build = ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'warn', '--outDir', folder];
  await promisify(execFile)(process.execPath, build, { env: { ...process.env, NODE_ENV: 'production' } });
  const { url, close } = await serveFolder(served);
  return { url: `${url}game/`, folder, close };
}

/** Serves a folder as `npm start` does, without the game's servers. */
export async function serveFolder(folder: string): Promise<ServedGame> {
  const files = await StaticFiles.open(folder);
  const server = createServer((request, response) => {
    files.answer(request, response).catch(() => response.destroy());
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  const close = async () => {
    server.closeAllConnections();
    server.close();
  };
  return { url: `http://127.0.0.1:${port}/`, folder, close };
}

/** A new folder that goes when the program ends. */
export function temporaryFolder(): string {
  const folder = mkdtempSync(path.join(tmpdir(), 'tarvo-'));
  process.once('exit', () => rmSync(folder, { recursive: true }));
  return folder;
}
