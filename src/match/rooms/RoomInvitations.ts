import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { clock } from '@/engine';
import { INVITATION_LIFETIME } from '@/hall/notices';
import { SNSReport } from '@/login/reports/SNSReport';
import { InviteFriendsOnlineTypes, ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { FriendObj } from '@/social/FriendsInfoModel';
import { textOf } from '@/text';

const { IFOT_FriendsFriendsListInvite, IFOT_Online2v2Invite } = InviteFriendsOnlineTypes;

/** Invitations into the room in which the player waits. Each friend gets one, and another when it has run out. */
export class RoomInvitations {
  private readonly sent = new Set<number>();

  /** `content` is a text of `InviteContent`. */
  constructor(readonly content = '') {}

  isSent({ uin }: FriendObj): boolean {
    return this.sent.has(uin);
  }

  /** Invites a friend; he can be asked again when that fails. */
  send(friend: FriendObj, changed: () => void): void {
    const isOfFriends = DataModelManager.getModel('GameInfoModel').isPrivateRoom();
    SNSReport.notifyReport(
      ReportType.InviteFriendsOnlineType,
      isOfFriends ? IFOT_FriendsFriendsListInvite : IFOT_Online2v2Invite,
    );
    const { uin } = friend;
    if (this.sent.has(uin)) return;
    this.sent.add(uin);
    MirvoFacade.getHallManager().ReqInviteFriendMsgPara([uin, this.content], (_result, answer) => {
      const hasCome = answer?.Result.tvalue === 0;
      const free = () => {
        this.sent.delete(uin);
        changed();
      };
      if (hasCome) clock.setTimeout(free, INVITATION_LIFETIME);
      else this.sent.delete(uin);
      const hintText = textOf(`FriendSystem.Friend_invite_sent${hasCome ? 'succeed' : 'fail'}`);
      toast(hintText);
      changed();
    });
  }
}
