import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Archive, Log } from './log';

/** How many texts are kept, and how many bytes in all; the oldest go first. */
const MOST = 200;
const MOST_BYTES = 200_000_000;

/** Keeps each text in a file of its own. */
export function archiveIn(folder: string, log: Log): Archive {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  let count = 0;
  const tidy = () => {
    let bytes = 0;
    for (const [index, name] of readdirSync(folder).sort().reverse().entries()) {
      const file = path.join(folder, name);
      bytes += statSync(file).size;
      if (index >= MOST || bytes > MOST_BYTES) rmSync(file);
    }
  };
  return (label, text) => {
    const time = new Date().toISOString().replace(/[:.]/g, '-');
    const name = `${time}_${String(count++).padStart(4, '0')}_${label.replace(/[^\w-]/g, '')}.txt`;
    try {
      writeFileSync(path.join(folder, name), text, { mode: 0o600 });
      tidy();
    } catch (error) {
      log('error', `${name} is not kept: ${error}`);
    }
  };
}
