import type { Servers } from '../Servers';
import { secondsOf } from '../times';
import type { Account } from './Account';

/** Seconds in which somebody was here once, and after which he is not waited for any more. */
const [VISIT, MONTH] = [86_400, 30 * 86_400];
/** Ms from one round through all players to the next. */
const DAY = 86_400_000;
/** So many are looked at together, and ms until the next ones are: others are served meanwhile. */
const PORTION = 20;
const PAUSE = 1000;

/** Nobody misses him, and he has little to lose: he never came back, has not played, bought or made friends. */
function isStray(account: Readonly<Account>, now: number): boolean {
  const { isGuest, created, seen, once, friends, platformFriends, statistics } = account;
  return (
    isGuest &&
    seen < created + VISIT &&
    Math.max(created, seen) < now - MONTH &&
    !once.bought &&
    friends.length + platformFriends.length === 0 &&
    statistics.kinds.every(({ won, lost }) => won + lost === 0)
  );
}

/** Forgets guests who were here once, of whom anybody can bring as many as he likes. */
export function forgetStrayGuests({ accounts, hall, clock, store, log }: Servers): void {
  /** Forgets those among some players; gives how many. */
  const forget = (uins: readonly number[]) => {
    const now = secondsOf(clock);
    const strays = uins.filter((uin) => {
      const account = accounts.get(uin);
      return account && isStray(account, now) && !hall.isOnline(uin);
    });
    store.transaction(() => {
      for (const uin of strays) accounts.remove(uin);
    });
    return strays.length;
  };
  const look = (from: number, forgotten: number) => {
    const uins = accounts.from(from, PORTION);
    let sum = forgotten;
    try {
      sum += forget(uins);
    } finally {
      // Also when the disk is full: then it is needed most.
      if (uins.length === PORTION) clock.setTimeout(() => look(from + PORTION, sum), PAUSE);
      else {
        if (sum > 0) log('info', `${sum} guests who were here once are forgotten`);
        clock.setTimeout(() => look(0, 0), DAY);
      }
    }
  };
  clock.setTimeout(() => look(0, 0), PAUSE);
}
