import { GameTypes, InviteType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { write } from '@/social/invite/InviteContent';
import { sourceOf } from '@/social/invite/sources';

const JOIN = 2;

const game = () => DataModelManager.getModel('GameInfoModel');
const room = () => DataModelManager.getModel('PrivateRoomModel');

/** What others are invited to; 0 when the player waits in no room. */
function source(): number {
  const { gameType } = game();
  const isOfFriends = gameType === GameTypes.GT_FriendToPlay;
  return sourceOf(isOfFriends ? room().playType : gameType, isOfFriends);
}

/** Leads into the room in which the player waits, of friends or of a team. */
export function roomContent(): string {
  const { gameType, Join2v2Info, roomId, SvrId } = game();
  if (game().isOnlineTeamUp()) {
    const { Owner, RoomID, ServerID, Token } = Join2v2Info;
    const type = InviteType.TeamUP2v2Invite;
    const subtype = ShareSubTypes.SST_Teamup_Invite;
    return write({ source: source(), type, gameType, Owner, RoomID, ServerID, Token, subtype });
  }
  return write({
    source: source(),
    shareRoomid: roomId,
    shareSvrId: SvrId,
    shareRoomNum: room().roomNum,
    JoinOrCreat: JOIN,
    subtype: ShareSubTypes.SST_FriendInvite,
  });
}

/** The same for the lobby's chat, where it also tells how many are there. */
export function recruitment(): string {
  const playerNum = DataModelManager.getModel('PlayerInfoModel').getPlayerCount();
  return `${roomContent()}&${write({ playerNum })}`;
}

/** Looks for others in the lobby's chat. */
export function recruit(): void {
  DataModelManager.getModel('MainChatModel').sendTeamRecruitment(recruitment());
}
