import { EM_TEAM_STATUS } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import type { Alert, AlertOptions } from '@/core/ui/Alert';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import * as svr from '@/protocol/gamesvr';
import { textOf } from '@/text';
import { tellEnd } from './alerts';
import { openFriendsRoom } from './openFriendsRoom';
import { onHandleNotifyGameReplay } from './replay';
import { friendsRoomOf, InitPrivateRoomInfoByReplay, userEnter } from './seatPlayers';

// The line is lost, and comes back.

type LoginReply = InstanceType<typeof svr.CResponseLoginBZQPara> & { svrID?: number };
type Card = InstanceType<typeof svr.TPlayerDetailInfoBZQ>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    NetworkDisconnection: undefined;
    NetworkConnection: undefined;
    /** The player is back at a running match. */
    MsgID_NetworkReconnectSucc: undefined;
    /** A link has been restored. */
    OnHandleReconnectSucc: undefined;
    /** The player is back in his friends' room. */
    PrivateRoomReplay: undefined;
  }
}

/** Seconds for which the player only waits. */
const PATIENCE = 30;

const { TLV_TYPE: Unit, PLAYER_STATUS: Status } = svr;

const game = () => DataModelManager.getModel('GameInfoModel');
const players = () => DataModelManager.getModel('PlayerInfoModel');
const isPlaying = () => SceneManager.isInMatch() && game().isOnlineGame();

/** `curState` is 0 without any network. */
export function onNetworkStateChanged({
  prevState,
  curState,
}: {
  prevState: number;
  curState: number;
}): void {
  if (curState === 0 && prevState > 0) {
    MessageCenter.sendMessage(MessageIDS.MsgID_NetworkDisconnection);
    if ((isPlaying() && !players().isBackGround) || host.isInstantGame()) {
      game().networkOffCount++;
      waitForNetwork();
      game().isServerBreak = true;
    }
  } else if (prevState === 0 && curState > 0) {
    UIManager.getInstance().hideTips();
    closeQuestion();
    MessageCenter.sendMessage(MessageIDS.MsgID_NetworkConnection);
  }
}

function waitForNetwork(): void {
  UIManager.getInstance().showTips({
    hintText: textOf('Tips.Tips_Netword_Fail_TryReconnect'),
    closeTime: PATIENCE,
    isNetworkBg: true,
    fontSize: 26,
    closeCallback: onCloseTryReconnect,
  });
}

/** Whether he goes on waiting for the network. */
let question: AlertOptions | undefined;

/** Still no network: the player decides. */
function onCloseTryReconnect(): void {
  if (!isPlaying() || MirvoFacade.getCore().isNetworkStateValid()) return;
  question = {
    mainText: textOf('AlertText.Common_Netword_FailRethy'),
    confirmText: textOf('AlertText.Button_Common_Yes'),
    cancelText: textOf('AlertText.Button_Common_No'),
    confirmCallback: waitForNetwork,
    cancelCallback: () => players().ExitGame(),
  };
  UIManager.getInstance().ShowWindow(windowID.WindowID_Alert, question);
}

/** The network is back by itself: the question must not lie over his turn. */
function closeQuestion(): void {
  const alert = UIManager.getInstance().GetWindow(windowID.WindowID_Alert) as Alert | null;
  if (question && alert?.options === question) UIManager.getInstance().HideWindow(windowID.WindowID_Alert);
  question = undefined;
}

export function onHandleReconnectFail(): void {
  if (!isPlaying()) return;
  const windows = UIManager.getInstance();
  windows.HideWindow(windowID.WindowID_Alert);
  windows.hideTips();
  tellEnd('Common_Netword_Fail');
}

/** A link is open again; that of the game server brings the answer to the new entry. */
export function onHandleReconnectSucc({ loginRsp }: { loginRsp?: LoginReply }): void {
  UIManager.getInstance().hideTips();
  if (SceneManager.getcurSceneName() === SceneManager.LoginApp_Scene_Name) return;
  game().isInterruptMirvo = false;
  MirvoFacade.getHallManager().onReconnectSucc();
  if (!loginRsp) {
    // In a match the other link has yet to come.
    if (isPlaying()) return;
    game().isServerBreak = false;
  } else {
    game().isServerBreak = false;
    MessageCenter.sendMessage('RefreshTimeout');
    if (isPlaying() && !returnToTable(loginRsp)) return;
  }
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
