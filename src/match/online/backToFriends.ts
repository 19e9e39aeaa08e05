import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { rest } from '../state/way';
import { QueryFrom } from './EnterRoomBehavior';
import { PendingEntry } from './PrivateRoomModel';

/** A match with friends was none, such as when one has left as it began: the others are back in their room. */
export function backToFriends(): void {
  rest();
  MessageCenter.sendMessage(MessageIDS.MsgID_OnReplayGame);
}

/** The player has lost his seat among friends: he may find them in their room, or learns why not. */
export function findFriends(): void {
  const room = DataModelManager.getModel('PrivateRoomModel');
  DataModelManager.getModel('PlayerInfoModel').clearOtherPlayerInfo();
  room.joinOrCreat = PendingEntry.join;
  MessageCenter.sendMessage(MessageIDS.MsgID_JoinPrivateRoom, [room.roomNum, QueryFrom.QueryLock_FrmJoin]);
}
