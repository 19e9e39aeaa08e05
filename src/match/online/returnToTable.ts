import { EM_TEAM_STATUS } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { tellEnd } from './alerts';
import { openFriendsRoom } from './openFriendsRoom';
import { endOutage, isPlaying } from './reconnect';
import { onHandleNotifyGameReplay } from './replay';
import { friendsRoomOf, InitPrivateRoomInfoByReplay, userEnter } from './seatPlayers';

type LoginReply = InstanceType<typeof svr.CResponseLoginBZQPara> & { svrID?: number };
type Card = InstanceType<typeof svr.TPlayerDetailInfoBZQ>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player is back at a running match. */
    MsgID_NetworkReconnectSucc: undefined;
    /** The player is back in his friends' room. */
    PrivateRoomReplay: undefined;
  }
}

const { TLV_TYPE: Unit, PLAYER_STATUS: Status } = svr;

const game = () => DataModelManager.getModel('GameInfoModel');
const players = () => DataModelManager.getModel('PlayerInfoModel');

/** The link to the game server is open again, and the player has entered his room anew. */
export function onTableLinkRestored({ loginRsp }: { loginRsp?: LoginReply }): void {
  if (!loginRsp || !endOutage()) return;
  game().isServerBreak = false;
  MessageCenter.sendMessage('RefreshTimeout');
  if (isPlaying() && !returnToTable(loginRsp)) return;
  MessageCenter.sendMessage(MessageIDS.MsgID_OnHandleReconnectSucc);
}

/** Takes the player back to where the server says that he is; false when his room is gone. */
function returnToTable(reply: LoginReply): boolean {
  players().searchNum = 0;
  DataModelManager.getModel('charmModel').playerList = [];
  const units = reply.TLVInfo.tvalue;
  const card = svr.unitsOf(units, Unit.EM_DN_TLV_PLAYERDETAIL).at(-1);
  if (reply.ResultID.tvalue !== 0 || !card) return true;
  game().tableId = card.TableID.tvalue;
  game().mySeatId = card.SeatID.tvalue;
  if (game().isPrivateRoom() && !returnToFriends(card)) return false;
  userEnter(card);
  const team = svr.unitOf(units, Unit.EM_UPDN_TLV_TEAM_ROOM_INFO);
  if (card.PlayerStatus.tvalue >= Status.E_PS_INGAME) {
    returnToMatch(reply);
  } else if (team?.Status.tvalue === EM_TEAM_STATUS.EM_STATUS_ARRANGING) {
    const room = { Jeton: team.Jeton.tvalue, Status: team.Status.tvalue };
    MessageCenter.sendMessage(MessageIDS.MsgID_TeamUp2v2RoomChange, [room, true], false);
    // However long it takes.
    MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame, null, false);
  } else if (game().isFinishGame) {
    MessageCenter.sendMessage(MessageIDS.MsgID_ClearTable, undefined, false);
  } else if (!game().isMatching) {
    tellEnd('Common_Lobby_ReturnFailed', undefined, true);
  }
  return true;
}

function returnToFriends(card: Card): boolean {
  const room = friendsRoomOf(card);
  if (!room) {
    tellEnd('Game_Friend_Join_Room_Closed', openFriendsRoom);
    return false;
  }
  InitPrivateRoomInfoByReplay(room, card.PlayerStatus.tvalue);
  MessageCenter.sendMessage(MessageIDS.MsgID_PrivateRoomReplay);
  return true;
}

function returnToMatch({ svrID = 0, RoomID }: LoginReply): void {
  game().SvrId = svrID;
  game().roomId = RoomID.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_NetworkReconnectSucc);
  MirvoFacade.getCore().queryGameSvrInfo(onHandleNotifyGameReplay);
  // A team's match may have started meanwhile.
  if (!game().isOnlineTeamUp() || game().isStart2v2) return;
  game().isInGame = true;
  UIManager.getInstance().HideWindow(windowID.WindowID_InviteTeamUpPanel);
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, 0);
  game().isStart2v2 = true;
  game().isMatching = false;
}
