import { FriendRoom, GameTypes, InviteSource } from '@/core/const/PublicEnum';
import { textOf } from '@/core/util/textOf';

interface Room {
  name: string;
  gameType: FriendRoom | GameTypes;
  isPrivateRoom: boolean;
}

/** The rooms that players invite others into, by the numbers that invitations name them with. */
const rooms: Readonly<Record<InviteSource, Room>> = {
  [InviteSource.Friend_Classic]: ofFriends(FriendRoom.Classic, 'friendclassic'),
  [InviteSource.Friend_Power]: ofFriends(FriendRoom.Power, 'friendpower'),
  [InviteSource.Friend_Classic2V2]: ofFriends(FriendRoom.Classic2V2, 'teamupclassic'),
  [InviteSource.Friend_Power2V2]: ofFriends(FriendRoom.Power2V2, 'teamuppower'),
  [InviteSource.TeamUp_Classic]: {
    name: 'FriendSystem.Friend_Add_Recent_Source5',
    gameType: GameTypes.GT_TeamUpOnline,
    isPrivateRoom: false,
  },
  [InviteSource.TeamUp_Power]: {
    name: 'FriendSystem.Friend_Add_Recent_Source6',
    gameType: GameTypes.GT_TeamPropsOnline,
    isPrivateRoom: false,
  },
};

function ofFriends(gameType: FriendRoom, name: string): Room {
  return { name: `FriendSystem.Friend_invite_${name}`, gameType, isPrivateRoom: true };
}

/** The number of a room, for invitations into it; 0 when nobody can be invited there. */
export function sourceOf(gameType: number, isPrivateRoom: boolean): number {
  const found = Object.entries(rooms).find(
    ([, room]) => room.gameType === gameType && room.isPrivateRoom === isPrivateRoom,
  );
  return Number(found?.[0] ?? 0);
}

/** Names the room that an invitation comes from, and notes its kind in `target`; empty for an unknown source. */
export function getSource(
  source: string | number,
  target: { curGameType?: FriendRoom | GameTypes; isPrivateRoom?: boolean },
): string {
  const room = rooms[Number.parseInt(String(source), 10) as InviteSource];
  if (!room) return '';
  target.curGameType = room.gameType;
  if (room.isPrivateRoom) target.isPrivateRoom = true;
  return textOf(room.name);
}
