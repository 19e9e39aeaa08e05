import type { Servers } from '../Servers';
import type { Ban } from '../settings';
import { LAST_MOMENT, secondsOf } from '../times';

/** Until when a player is kept from something, in seconds since 1970; 0 when he is not. Some are banned for ever. */
export function bannedUntil({ settings, clock }: Servers, uin: number, from: Ban): number {
  const { bans } = settings;
  const until = Math.max(bans.game[uin] ?? 0, bans[from][uin] ?? 0);
  return until > secondsOf(clock) ? Math.min(until, LAST_MOMENT) : 0;
}
