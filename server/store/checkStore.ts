import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

/** A file that only whoever runs the servers can mend. */
export class DamagedFile extends Error {
  constructor(file: string, why?: unknown) {
    super(`${file} is damaged${why ? ` (${why})` : ''}`);
  }
}

/**
 * Looks whether a store can be read to its end. A damaged one ends the program without a word, at once or when a
 * player is asked for whose record is gone; so another program tries it first.
 */
export function checkStore(folder: string): void {
  const file = path.join(folder, 'data.mdb');
  if (!existsSync(file)) return;
  const reader = fileURLToPath(new URL('./readAll.mjs', import.meta.url));
  if (spawnSync(process.execPath, [reader, folder]).status !== 0) throw new DamagedFile(file);
}
