import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  renameSync,
  rmSync,
  statfsSync,
  statSync,
} from 'node:fs';
import path from 'node:path';
import type { Clock } from '@/base/clock';
import type { Log } from '../log';
import type { ClosableStore } from './lmdbStore';

/** So many days are kept, and so many also when the disk is full. */
const KEPT = 7;
const LEAST = 2;
/** Ms between two looks whether the day has its copy. */
const LOOK = 600_000;

/** What else belongs to the players: the key that their logins are enciphered for, and who is banned. */
const FILES = ['login-key.pem', 'settings.json'];

const namesIn = (folder: string) => (existsSync(folder) ? readdirSync(folder).sort() : []);

const sizeIn = (folder: string) =>
  statSync(path.join(folder, 'players', 'data.mdb'), { throwIfNoEntry: false })?.size ?? 0;

/**
 * A copy leaves as much room as it takes: players must be kept meanwhile, and afterwards. Old copies make way for it,
 * unless even all of them are not enough.
 */
function makeRoom(folder: string, backups: string, old: readonly string[]): void {
  const needed = 2 * sizeIn(folder);
  // Copies may have a disk of their own.
  const { bavail, bsize } = statfsSync(existsSync(backups) ? backups : folder);
  let free = bavail * bsize;
  const inMb = (bytes: number) => Math.ceil(bytes / 1e6);
  if (old.reduce((sum, copy) => sum + sizeIn(copy), free) < needed)
    throw new Error(`the disk has ${inMb(free)} MB left, and it needs ${inMb(needed)}`);
  for (const copy of old) {
    if (free >= needed) return;
    free += sizeIn(copy);
    rmSync(copy, { recursive: true });
  }
}

/** A copy is called by its day, and otherwise until it is whole. */
const DAY = /^\d{4}-\d\d-\d\d$/;
const UNFINISHED = '.new';

/**
 * Puts a copy of the servers' folder into its "backups" each day, in the form that it has itself. The players are
 * copied by the store, which alone can do so while they change. The result ends it: a copy that is being made is given
 * up, since players wait for the next start, which makes another one.
 */
export function keepBackups(
  folder: string,
  store: ClosableStore,
  clock: Clock,
  log: Log,
): () => Promise<void> {
  const backups = path.join(folder, 'backups');
  const ending = new AbortController();
  let copying: Promise<void> | undefined;

  /** All copies but the last ones, the oldest first. */
  const before = (day: string, last: number) => {
    // Days that are still to come were made by a clock that was wrong: they go first.
    const isPast = (name: string) => name <= day;
    const copies = namesIn(backups).filter((name) => DAY.test(name));
    const byAge = [...copies.filter((name) => !isPast(name)), ...copies.filter(isPast)];
    return byAge.slice(0, -last).map((name) => path.join(backups, name));
  };

  const copy = async (day: string) => {
    const place = path.join(backups, day);
    const unfinished = place + UNFINISHED;
    // Servers that have ended meanwhile left one.
    for (const name of namesIn(backups).filter((name) => name.endsWith(UNFINISHED)))
      rmSync(path.join(backups, name), { recursive: true });
    makeRoom(folder, backups, before(day, LEAST));
    mkdirSync(path.join(unfinished, 'players'), { recursive: true, mode: 0o700 });
    await store.backup(path.join(unfinished, 'players'), ending.signal);
    for (const file of FILES.filter((name) => existsSync(path.join(folder, name)))) {
      cpSync(path.join(folder, file), path.join(unfinished, file));
    }
    renameSync(unfinished, place);
    for (const old of before(day, KEPT)) rmSync(old, { recursive: true });
  };

  const looking = clock.setInterval(() => {
    const day = new Date(clock.now()).toISOString().slice(0, 10);
    if (copying || existsSync(path.join(backups, day))) return;
    copying = copy(day)
      .catch((error) => {
        if (error.name !== 'AbortError') log('error', `there is no backup of ${day}: ${error}`);
      })
      .finally(() => {
        copying = undefined;
      });
  }, LOOK);
  return async () => {
    clock.clearInterval(looking);
    ending.abort();
    await copying;
  };
}
