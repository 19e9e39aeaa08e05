import { versionToInt } from '@/base/versions';
import { GameSvrErrorCode, VersionRefusal } from '@/protocol/GameSvrErrorCode';
import { bannedUntil } from '../accounts/bans';
import type { Servers } from '../Servers';

/** Whether the operators have closed the game. Who plays then goes on to the end of his match. */
export function isClosed({ settings: { entrance } }: Servers): boolean {
  return !entrance.canLogin || entrance.notice.text !== '';
}

/** Why somebody may not come in; 0 when he may. */
export function entryRefusal(servers: Servers, uin: number, version: number): number {
  if (isClosed(servers)) return GameSvrErrorCode.ERR_LOGIN_IN_SHOUHU_STATE;
  if (bannedUntil(servers, uin, 'matches')) return GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH;
  const { oldest, newest, denied } = servers.settings.versions;
  if (version < versionToInt(oldest)) return VersionRefusal.tooOld;
  if (version > versionToInt(newest)) return VersionRefusal.tooNew;
  return denied.map(versionToInt).includes(version) ? VersionRefusal.denied : 0;
}
