import type { Servers } from '../Servers';
import type { Ban } from '../settings';
import { secondsOf } from '../times';

/** The last moment that games can be told, in 2038. Operators write later ones to ban for ever. */
const LAST = 2 ** 31 - 1;

/** Until when a player is kept from something, in seconds since 1970; 0 when he is not. */
export function bannedUntil({ settings, clock }: Servers, uin: number, from: Ban): number {
  const { bans } = settings;
  const until = Math.max(bans.game[uin] ?? 0, bans[from][uin] ?? 0);
  return until > secondsOf(clock) ? Math.min(until, LAST) : 0;
}
