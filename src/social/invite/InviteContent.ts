import { FriendRoom, GameTypes, InviteSource, InviteType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { Version } from '@/core/util/Version';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';

// What one player's game hands to another's, in invitations, links and the chat: pairs such as "type=2", joined by "&".
// Older games read it too: keys and their order stay as they are.

const JOIN = 2;

const game = () => DataModelManager.getModel('GameInfoModel');
const identity = () => MirvoFacade.getCore().playerInfo;

const write = (pairs: Record<string, string | number>) =>
  Object.entries(pairs)
    .map(([key, value]) => `${key}=${value}`)
    .join('&');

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
  return friendsSources[DataModelManager.getModel('PrivateRoomModel').playType] ?? 0;
}

/** Writes the texts. */
export const InviteContent = {
  /** Leads into the room in which the player waits, of friends or of a team. */
  room(): string {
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
      shareRoomNum: DataModelManager.getModel('PrivateRoomModel').roomNum,
      JoinOrCreat: JOIN,
      subtype: ShareSubTypes.SST_FriendInvite,
    });
  },

  /** The same for the lobby's chat, where it also tells how many are there. */
  recruitment(): string {
    const playerNum = DataModelManager.getModel('PlayerInfoModel').getPlayerCount();
    return `${InviteContent.room()}&${write({ playerNum })}`;
  },

  /** Asks a friend to help with the reward for invitations. */
  gift(): string {
    const { uin, clienttype, accounttype } = identity();
    return write({
      type: InviteType.GiftInvite,
      shareUin: uin,
      subtype: ShareSubTypes.SST_Invite,
      clienttype,
      accounttype,
      CountryID: game().CountryID,
      SharerVersion: Version.Current.VersionCode,
    });
  },

  /** Offers a red envelope. */
  redEnvelope(Token: string): string {
    const subtype = ShareSubTypes.SST_RedEnvelope;
    return write({ type: InviteType.RedEnvelope, SrcUin: identity().uin, Token, subtype });
  },

  /** Offers a lucky bag; `subtype` is a value of `ShareSubTypes`, `shareTime` is in ms. */
  luckyBag(bag: { subtype: number; token: string; shareTime: number; configId: number }): string {
    const { subtype, token, shareTime, configId } = bag;
    const shareUin = identity().uin;
    return write({ type: InviteType.LuckBagInvite, shareUin, subtype, token, shareTime, configId });
  },
};

/** Reads such a text; null when there is none. Values stay as they were written. */
export function parseParams(text: unknown): Map<string, string> | null {
  if (typeof text !== 'string' || text === '') return null;
  const params = new Map<string, string>();
  for (const pair of text.split('&')) {
    const [key = ''] = pair.split('=', 1);
    if (pair) params.set(key, pair.slice(key.length + 1));
  }
  return params;
}

/** Reads what the game was started with: such a text, alone or behind the address of a page. */
export function parseLaunch(text: string): Map<string, string> {
  return parseParams(text.replace(/^[\s\S]*?http.*\?/, '')) ?? new Map();
}
