import { FriendRoom, GameTypes, InviteSource, InviteType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { write } from '@/social/invite/InviteContent';

const JOIN = 2;

const game = () => DataModelManager.getModel('GameInfoModel');
const room = () => DataModelManager.getModel('PrivateRoomModel');

const friendsSources = {
  [FriendRoom.Classic]: InviteSource.Friend_Classic,
  [FriendRoom.Power]: InviteSource.Friend_Power,
  [FriendRoom.Classic2V2]: InviteSource.Friend_Classic2V2,
  [FriendRoom.Power2V2]: InviteSource.Friend_Power2V2,
};
const teamSources: { readonly [gameType: number]: InviteSource } = {
  [GameTypes.GT_TeamUpOnline]: InviteSource.TeamUp_Classic,
  [GameTypes.GT_TeamPropsOnline]: InviteSource.TeamUp_Power,
};

/** What others are invited to; 0 when the player waits in no room. */
function source(): InviteSource | 0 {
  const { gameType } = game();
  if (gameType !== GameTypes.GT_FriendToPlay) return teamSources[gameType] ?? 0;
  return friendsSources[room().playType] ?? 0;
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
