import { PLAYER_STATUS } from '@/protocol/lobby/friends';
import type { FriendObj } from '../FriendsInfoModel';

/** A friend beside his conversation. */
export type FriendMsgInfo = Pick<FriendObj, 'uin' | 'headUrl' | 'nickName' | 'level' | 'playState'>;

/**
 * Puts the friends of the platform and of the game in order: first those whom the player has talked with, the latest
 * on top, then who is there. `lastTalk` gives the time of the last message, if there is one.
 */
export function friendsToTalkTo(
  platform: readonly FriendObj[],
  game: readonly FriendObj[],
  lastTalk: (uin: number) => number | undefined,
): FriendMsgInfo[] {
  const isHere = ({ playState }: FriendObj) => playState !== PLAYER_STATUS.PLAYER_STATUS_OFFLINE;
  const all = [...platform, ...game];
  const silent = all.filter(({ uin }) => lastTalk(uin) === undefined);
  const talked = all
    .filter(({ uin }) => lastTalk(uin) !== undefined)
    .sort((one, other) => (lastTalk(other.uin) ?? 0) - (lastTalk(one.uin) ?? 0));
  const inOrder = [...talked, ...silent.filter(isHere), ...silent.filter((friend) => !isHere(friend))];
  // Who is a friend in both places stands here once.
  return [...new Map(inOrder.map((friend) => [friend.uin, friend])).values()];
}
