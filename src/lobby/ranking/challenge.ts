import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { instantShare } from '@/hosts/instant/share';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { RankPlayer } from '@/player/RankingModel';
import { EM_FRIEND_TYPE, EM_INFO_BIT_FLAG } from '@/protocol/lobby/personalInfo';
import { ShareInviteManager } from '@/social/invite/ShareInviteManager';

// Friends at the Instant Games host can be challenged to win more than the player.

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** A friend is challenged, by what the Instant Games host calls him. */
    ChallengeFriend: [hostId: string];
  }
}

const ANY_CLIENT = -1;
const { EM_INFO_PLAT_NICK_PROFILE, EM_INFO_FRIEND_INFO } = EM_INFO_BIT_FLAG;

const log = (text: string) => MirvoFacade.getLogger().info(`ranking: ${text}`);

/** Finds out what the host calls a player; calls back only for friends there. */
export function findFriend(player: RankPlayer, found: (hostId: string) => void): void {
  const { hostId, Uin, NickName, Profile, OpenID = '' } = player;
  if (hostId !== undefined) {
    if (hostId) found(hostId);
    return;
  }
  const asked = {
    playerUin: Uin,
    AccountType: MirvoFacade.getCore().playerInfo.accounttype,
    ClientType: ANY_CLIENT,
    nickName: NickName,
    headUrl: Profile,
    OpenID,
  };
  const parts = EM_INFO_PLAT_NICK_PROFILE | EM_INFO_FRIEND_INFO;
  MirvoFacade.getHallManager().queryTarvoPersonalInfo(parts, asked, (result, info) => {
    if (info?.Result !== 0) {
      log(`nothing is told of player ${Uin}: ${result}`);
      return;
    }
    const isFriend = info.FriendType === EM_FRIEND_TYPE.EM_FRIEND_TYPE_PLAT;
    player.hostId = (isFriend && idIn(info.Profile)) || '';
    if (player.hostId) found(player.hostId);
  });
}

/** The host's pictures say whose they are, as in "…?igpid=4711&…". */
function idIn(picture: string): string | undefined {
  const id = /igpid=(\d+)/.exec(picture)?.[1];
  if (!id) log('a picture names nobody');
  return id;
}

export function challenge(hostId: string): void {
  SNSReport.notifyReport(ReportType.ShareSnsType, ShareSubTypes.SST_Rank_PK);
  MessageCenter.sendMessage(MessageIDS.MsgID_ChallengeFriend, [hostId]);
}

/** Writes to a friend, who comes into the game by it. */
export function sendChallenge(hostId: string, imgData: string, shareText: string): void {
  const shareParams = `subtype=${ShareSubTypes.SST_Rank_PK}`;
  instantShare.talkTo(hostId).then(
    () => ShareInviteManager.updateAsync({ imgData, shareText, shareParams }),
    (error) => log(`no conversation with a friend: ${error.code}`),
  );
}
