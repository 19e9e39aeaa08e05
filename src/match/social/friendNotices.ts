import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { toast } from '@/core/ui/toast';
import { isRejected } from '@/hall/rejected';
import { OP_TYPE } from '@/protocol/lobby/friends';
import { infoOf } from '@/social/FriendsInfoModel';
import { textOf } from '@/text';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Another player at the table does not want to be a friend; his seat. */
    ResetAddFriendBtn: [seat: number];
  }
}

const { OP_TYPE_ADD, OP_TYPE_ACCEPT, OP_TYPE_IGNORE } = OP_TYPE;
const players = () => DataModelManager.getModel('PlayerInfoModel');

/** Shows at the table that somebody wants to be a friend, or what became of the player's own request. */
MessageCenter.addListen(
  friendNotices,
  ({ player, operation }) => {
    if (SceneManager.isInMatch() && DataModelManager.getModel('GameInfoModel').isOnlineGame()) {
      friendNotices(infoOf(player), operation);
    }
  },
  'FriendChange',
);

function friendNotices(
  { uin, nickName: name, headUrl: head, level }: ReturnType<typeof infoOf>,
  operation: number,
): void {
  if (operation === OP_TYPE_ADD && players().isInGamePlayer(uin) && !isRejected(uin)) {
    MessageCenter.sendMessage(MessageIDS.MsgID_AddFriendTips, { uin, name, head, level });
  }
  if (operation === OP_TYPE_ACCEPT) {
    toast(textOf('Tips.Tips_Friend_AcceptSucc', { name }));
  }
  const seat = operation === OP_TYPE_IGNORE ? players().getSeatIDByUIN(uin) : undefined;
  if (seat !== undefined) MessageCenter.sendMessage(MessageIDS.MsgID_ResetAddFriendBtn, [seat]);
}
