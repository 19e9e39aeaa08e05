import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

/** A file that only whoever runs the servers can mend. */
export class DamagedFile extends Error {
  readonly remedy: string = 'Put a copy in its place, or move it away to begin with a new one.';

  constructor(file: string, why?: unknown) {
    super(`${file} is damaged${why ? ` (${why})` : ''}`);
  }
}

/** The game cannot do without it. */
export class DamagedTable extends DamagedFile {
  override readonly remedy = 'Mend it, or put that of the release in its place.';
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
