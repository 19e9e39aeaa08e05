import type { QvGameRoomManager } from '../gamesvr/QvGameRoomManager';
import type { QvGameSvrFerrin } from '../gamesvr/QvGameSvrFerrin';

interface GameServerCode {
  Rooms: typeof QvGameRoomManager;
  Link: typeof QvGameSvrFerrin;
}

let code: GameServerCode | undefined;

/** What speaks with game servers. Only who plays online needs it, so it comes later than the login: "mirvo/gamesvr" brings it. */
export function gameServerCode(): GameServerCode {
  if (!code) throw new Error('Nobody enters a room before "mirvo/gamesvr" is loaded');
  return code;
}

export function bringGameServerCode(brought: GameServerCode): void {
  code = brought;
}
