import { randomInt } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { type Clock, type TimerId, clock as wallClock } from '@/base/clock';
import { recordLog } from '@/records/recordLog';
import { archiveIn } from './archive';
import type { Host } from './hosts/Host';
import { LoginKey } from './http/LoginKey';
import type { Log } from './log';
import { logInto } from './logFiles';
import { followOperator } from './operator';
import { ordersIn } from './orders';
import { Servers } from './Servers';
import { inviteSamples } from './samples/samplePlayers';
import { defaultSettings, type Settings } from './settings';
import { keepBackups } from './store/backups';
import { checkStore, DamagedFile } from './store/checkStore';
import { lmdbStore } from './store/lmdbStore';

/** A dice that nobody can foresee from earlier throws. */
const unguessable = () => randomInt(2 ** 32) / 2 ** 32;

/**
 * The machine's clock. What fails at a time of its own, such as one table's turn, ends nothing else. Timers alone keep
 * no program running: that ends when nobody can reach the servers any more.
 */
function patientClock(log: Log): Clock {
  const guard = (work: () => void) => () => {
    try {
      work();
    } catch (error) {
      log('error', `a timer failed: ${(error as Error).stack}`);
    }
  };
  const alone = (timer: TimerId) => (timer as NodeJS.Timeout).unref();
  return {
    ...wallClock,
    setTimeout: (work, ms) => alone(wallClock.setTimeout(guard(work), ms)),
    setInterval: (work, ms) => alone(wallClock.setInterval(guard(work), ms)),
  };
}

// Anybody can send a damaged record. It is answered as far as it can be read; a line for each would be a flood.
recordLog.warn = () => {};
recordLog.error = () => {};

/** The key that logins are enciphered for; a new one when there is none. */
function keyIn(file: string): string {
  if (!existsSync(file)) {
    // Half a key would keep everybody out.
    writeFileSync(`${file}.new`, LoginKey.make(), { mode: 0o600, flush: true });
    renameSync(`${file}.new`, file);
  }
  const key = readFileSync(file, 'utf8');
  try {
    new LoginKey(key);
  } catch {
    throw new DamagedFile(file);
  }
  return key;
}

/**
 * The servers of this machine, with everything that they keep in one folder. Throws when others have it open. `tell` hears
 * every line that goes into the log there.
 */
export function openServers(folder: string, tell: Log, settings: Settings = defaultSettings, appHost?: Host) {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const players = path.join(folder, 'players');
  checkStore(players);
  const privateKey = keyIn(path.join(folder, 'login-key.pem'));
  const store = lmdbStore(players);
  const clock = patientClock((level, line) => log(level, line));
  const [write, endLog] = logInto(path.join(folder, 'log'), clock, tell);
  const log: Log = (level, line) => {
    write(level, line);
    tell(level, line);
  };
  const servers = new Servers({
    clock,
    random: unguessable,
    store,
    log,
    archive: archiveIn(path.join(folder, 'reports'), log),
    orders: ordersIn(path.join(folder, 'orders.txt'), log),
    privateKey,
    settings: { ...settings }, // the operator may change them
    appHost,
  });
  followOperator(servers, path.join(folder, 'settings.json'));
  inviteSamples(servers);
  const endBackups = keepBackups(folder, store, clock, log);
  const close = async () => {
    await endBackups();
    await store.close();
    endLog();
  };
  return { servers, close };
}
