import { ConstDefine } from '@/core/const/ConstDefine';
import type { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { parseParams } from '@/social/invite/InviteContent';
import { getSource } from '@/social/invite/sources';

/** A room that somebody waits in. */
export interface Recruitment {
  /** What leads there. */
  params: Map<string, string>;
  /** What is played, in the player's language; empty when this version does not know it. */
  mode: string;
  curGameType?: FriendRoom | GameTypes;
  isPrivateRoom: boolean;
  players: number;
  seats: number;
}

/** Reads what is said in the channel for partners. */
export function readRecruitment(text: string): Recruitment {
  const params = parseParams(text) ?? new Map<string, string>();
  const room: { curGameType?: FriendRoom | GameTypes; isPrivateRoom: boolean } = { isPrivateRoom: false };
  const mode = getSource(params.get('source') ?? '', room);
  const players = Number(params.get('playerNum')) || 1;
  const seats = room.isPrivateRoom ? ConstDefine.PLAYER_FOUR : ConstDefine.PLAYER_TWO;
  return { params, mode, players, seats, ...room };
}
