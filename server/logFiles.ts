import { appendFileSync, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import path from 'node:path';
import type { Clock } from '@/base/clock';
import type { Log } from './log';

/** So many bytes make a file full, and more than so many are not kept. */
const FULL = 20_000_000;
const ROOM = 200_000_000;
const DAY = 86_400_000;
/** Ms for which lines wait to be written together, a file takes lines, and it is kept. */
const [WAIT, OPEN, AGE] = [1000, DAY, 30 * DAY];

/**
 * Writes all lines into files of a folder, and drops the oldest ones. `log` is told when that does not work. The second
 * result writes what still waits.
 */
export function logInto(folder: string, clock: Clock, log: Log): [Log, () => void] {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const sizeOf = (name: string) => statSync(path.join(folder, name)).size;
  /** What a file is called that was begun so many ms ago. */
  const nameOf = (age = 0) => `${timeOf(clock, age).replace(/[:.]/g, '-')}.txt`;
  let file = readdirSync(folder).sort().at(-1);
  let size = file === undefined ? 0 : sizeOf(file);
  let waiting: string[] = [];
  let works = true;

  /** Lines tell of players, who may have had themselves forgotten: none is kept for years. */
  const dropOld = () => {
    let room = ROOM;
    for (const name of readdirSync(folder).sort().reverse()) {
      room -= sizeOf(name);
      if (room < 0 || name < nameOf(AGE)) rmSync(path.join(folder, name));
    }
  };

  const write = () => {
    if (waiting.length === 0) return;
    const text = waiting.join('');
    waiting = [];
    try {
      if (file === undefined || size > FULL || file < nameOf(OPEN)) {
        file = nameOf();
        size = 0;
        dropOld();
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

const timeOf = (clock: Clock, age = 0) => new Date(clock.now() - age).toISOString();
