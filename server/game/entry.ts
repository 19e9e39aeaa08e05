import { versionToInt } from '@/base/versions';
import { GameSvrErrorCode } from '@/protocol/GameSvrErrorCode';
import { bannedUntil } from '../accounts/bans';
import type { Servers } from '../Servers';

/** Why a version of the game may not play online; the game has a text for each. */
const VersionRefusal = { tooOld: 10609, tooNew: 10610, denied: 10611 } as const;

/** Why somebody may not come in; 0 when he may. */
export function entryRefusal(servers: Servers, uin: number, version: number): number {
  if (bannedUntil(servers, uin, 'matches')) return GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH;
  const { oldest, newest, denied } = servers.settings.versions;
  if (version < versionToInt(oldest)) return VersionRefusal.tooOld;
  if (version > versionToInt(newest)) return VersionRefusal.tooNew;
  return denied.map(versionToInt).includes(version) ? VersionRefusal.denied : 0;
}
