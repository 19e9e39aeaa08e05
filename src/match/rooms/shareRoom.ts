import { DataModelManager } from '@/core/model/DataModelManager';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import type { GameNode } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { ShareInviteManager, ShareKind, ShareType, shareLinks } from '@/social/invite/ShareInviteManager';
import { sharePictureOf } from '@/social/invite/SharePictures';
import { textOf } from '@/text';
import { roomContent } from './roomContent';

const { APK_SYSTEM, MINI_FACEBOOK, MINI_MESSENGER } = ShareKind;

/** Invites people outside the game into the room in which the player waits. `window` has the `SharePictures`. */
export function shareRoom(kind: number, window: GameNode): void {
  const isTeam = DataModelManager.getModel('GameInfoModel').isOnlineTeamUp();
  const { roomNum } = DataModelManager.getModel('PrivateRoomModel');
  const { SST_Teamup_Invite, SST_FriendInvite } = ShareSubTypes;
  const report = () =>
    SNSReport.notifyReport(ReportType.ShareSnsType, isTeam ? SST_Teamup_Invite : SST_FriendInvite);
  const shareParams = roomContent();
  if (kind === MINI_FACEBOOK || kind === MINI_MESSENGER) {
    if (!host.isInstantGame()) return;
    report();
    const name = DataModelManager.getModel('PlayerInfoModel').selfNickName;
    const shareText = isTeam
      ? textOf('TeamUp2V2.Teamup_Game_inviting', { name })
      : textOf('ShareText.FriendRoomInviteText', { name, RoomCode: roomNum });
    ShareInviteManager.shareToMini({ imgData: sharePictureOf(window), shareText, shareParams }, kind);
  } else if (UITool.isAndroid()) {
    report();
    const link = (isTeam ? shareLinks.LINK_2V2 : shareLinks.LINK_SHARE) + shareParams;
    const hasNumber = kind === APK_SYSTEM && !isTeam;
    const content = hasNumber
      ? `${textOf('ShareText.friend_invite_details', { Number: roomNum })}\n${link}`
      : link;
    ShareInviteManager.shareToApk({ type: ShareType.TYPE_DIALOG_LINK, content }, kind);
  }
}
