import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { forgetLastMatch } from '@/match/online/forgetLastMatch';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import type { RoomRow } from '@/match/online/RoomCfgModel';

/** Leaves an online match and looks for one in another room, at the same table. */
export function changePlay(room: RoomRow): void {
  UIManager.getInstance().hideLoading(true);
  forgetLastMatch();
  MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame);
  // Nobody waits for the first answer: it is lost when the player looks away.
  MIRVORoomService.OnStandUp();
  MIRVORoomService.LeaveRoom(() => {
    DataModelManager.getModel('GameInfoModel').choose(room);
    enterAnew(room);
  });
}

function enterAnew({ id }: RoomRow): void {
  forgetLastMatch();
  const players = DataModelManager.getModel('PlayerInfoModel');
  players.clearOtherPlayerInfo();
  players.InitReplay();
  MessageCenter.sendMessage('RefreshPanel');
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangePlay);
  MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
  MIRVORoomService.SceneRoomSendEnterRoom(id);
}
