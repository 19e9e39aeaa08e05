import type { Servers, World } from '../Servers';
import { secondsOf } from '../times';

/** Seconds in which a login takes a deletion back, as the game and the privacy policy tell. */
const REGRET = 7 * 86_400;
/** Ms between two looks whose time is over. */
const LOOK = 3_600_000;

const LEAVING = 'leaving/';

/** Notes that a player wants to be forgotten, with all that is kept of him. */
export function askDeletion({ store, clock }: Pick<World, 'store' | 'clock'>, uin: number): void {
  store.put(LEAVING + uin, secondsOf(clock) + REGRET);
}

/** He has logged in again. */
export function takeDeletionBack({ store, log }: Servers, uin: number): void {
  if (!store.has(LEAVING + uin)) return;
  store.remove(LEAVING + uin);
  log('info', `player ${uin} wants to be forgotten no more`);
}

/** Forgets players when their time is over, also when it has ended while the servers did not run. */
export function serveDeletions(servers: Servers): void {
  const { accounts, clock, log, store } = servers;
  const look = () => {
    const now = secondsOf(clock);
    for (const key of store.keys(LEAVING)) {
      if ((store.get<number>(key) ?? 0) > now) continue;
      const uin = Number(key.slice(LEAVING.length));
      store.transaction(() => {
        accounts.remove(uin);
        store.remove(key);
      });
      log('info', `player ${uin} is forgotten, as he wished`);
    }
  };
  look();
  clock.setInterval(look, LOOK);
}
