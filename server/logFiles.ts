import { appendFileSync, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import path from 'node:path';
import type { Clock } from '@/base/clock';
import type { Log } from './log';

/** So many bytes make a file full, and so many files are kept. */
const FULL = 20_000_000;
const KEPT = 10;
/** Ms for which lines wait to be written together. */
const WAIT = 1000;

/**
 * Writes all lines into files of a folder, and drops the oldest ones. `log` is told when that does not work. The second
 * result writes what still waits.
 */
export function logInto(folder: string, clock: Clock, log: Log): [Log, () => void] {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  let file = readdirSync(folder).sort().at(-1);
  let size = file === undefined ? 0 : statSync(path.join(folder, file)).size;
  let waiting: string[] = [];
  let works = true;

  const write = () => {
    if (waiting.length === 0) return;
    const text = waiting.join('');
    waiting = [];
    try {
      if (file === undefined || size > FULL) {
        file = `${timeOf(clock).replace(/[:.]/g, '-')}.txt`;
        size = 0;
        for (const old of readdirSync(folder)
          .sort()
          .slice(0, 1 - KEPT))
          rmSync(path.join(folder, old));
      }
      appendFileSync(path.join(folder, file), text, { mode: 0o600 });
      size += Buffer.byteLength(text);
      works = true;
    } catch (error) {
      if (works) log('error', `the log is not written: ${error}`);
      works = false;
    }
  };
  clock.setInterval(write, WAIT);
  return [(level, line) => void waiting.push(`${timeOf(clock)} ${level} ${line}\n`), write];
}

const timeOf = (clock: Clock) => new Date(clock.now()).toISOString();
