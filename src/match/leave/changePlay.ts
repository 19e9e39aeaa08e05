import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { forgetLastMatch } from '@/match/online/forgetLastMatch';
import { MIRVORoomService } from '@/match/online/MIRVORoomService';
import { RoomManager } from '@/match/online/RoomManager';

const match = () => DataModelManager.getModel('GameInfoModel');

/** Each online mode and the one that its players may change to. */
const others = new Map<number, number>([
  [GameTypes.GT_Online, GameTypes.GT_PropsOnline],
  [GameTypes.GT_PropsOnline, GameTypes.GT_Online],
]);

/** Leaves an online match and looks for one of the other mode, at the same table. */
export function changePlay(changed: (isPower: boolean) => void): void {
  UIManager.getInstance().hideLoading(true);
  forgetLastMatch();
  MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame);
  MIRVORoomService.OnStandUp(() => {
    MIRVORoomService.LeaveRoom(() => {
      const other = others.get(match().gameType);
      if (other === undefined) return;
      match().chooseMode(other);
      changed(other === GameTypes.GT_PropsOnline);
      changeRomm();
    });
  });
}

/** Enters the room of the new mode whose stake suits the player's coins. */
function changeRomm(): void {
  if (!RoomManager.setOnlineRoomGameData(match().playerNum)) return;
  forgetLastMatch();
  const players = DataModelManager.getModel('PlayerInfoModel');
  players.clearOtherPlayerInfo();
  players.InitReplay();
  MessageCenter.sendMessage('RefreshPanel');
  MessageCenter.sendMessage(MessageIDS.MsgID_ChangePlay);
  MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
  MIRVORoomService.SceneRoomSendEnterRoom(match().sceneId);
}
