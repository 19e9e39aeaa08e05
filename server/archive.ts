import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import type { Archive, Log } from './log';

/** How many texts are kept; the oldest go first. */
const MOST = 200;

/** Keeps each text in a file of its own. */
export function archiveIn(folder: string, log: Log): Archive {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  let count = 0;
  return (label, text) => {
    const time = new Date().toISOString().replace(/[:.]/g, '-');
    const name = `${time}_${String(count++).padStart(4, '0')}_${label.replace(/[^\w-]/g, '')}.txt`;
    try {
      writeFileSync(path.join(folder, name), text, { mode: 0o600 });
      for (const old of readdirSync(folder).sort().slice(0, -MOST)) rmSync(path.join(folder, old));
    } catch (error) {
      log('error', `${name} is not kept: ${error}`);
    }
  };
}
