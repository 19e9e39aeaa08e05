import { assign } from '@/base/assign';
import { ConstDefine } from '@/core/const/ConstDefine';
import { EM_TEAM_STATUS, PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { QvResult, QvRetException } from '@/mirvo/const/result';
import type { Done } from '@/mirvo/core/operations';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { GameSvrErrorCode, VersionRefusal } from '@/protocol/GameSvrErrorCode';
import * as svr from '@/protocol/gamesvr';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { tellEnd, tellNoConnection } from './alerts';
import { type EntryOrigin, QueryFrom } from './EnterRoomBehavior';
import { openFriendsRoom } from './openFriendsRoom';
import { PendingEntry } from './PrivateRoomModel';
import { entryUnits, getPrivateRoomSitTlv, teamSeatUnits } from './roomUnits';
import { keepClosingTime } from './seatNotices';
import { friendsRoomOf, InitPrivateRoomInfoByReplay, seatPartner, userEnter } from './seatPlayers';

type EnterReply = InstanceType<typeof svr.CResponseLoginBZQPara> & { svrID?: number };
type Card = InstanceType<typeof svr.TPlayerDetailInfoBZQ>;

/** The waiting room of a team, as the server describes it. */
export interface TeamRoom {
  Result?: number;
  Jeton?: number;
  Owner?: number;
  RoomID?: number;
  ServerID?: number;
  Token?: string;
  Status?: number;
  TeamMateInfo?: { Bean: number; Nick: string; Profile: string; Uin: number; Score: number };
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** How the request for a seat ended: 0, or why there is none. */
    SitdownEnd: { ret: number; obj?: unknown };
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /**
     * Whether this player has opened the team's room, the room, and what follows when the match starts. True when the
     * partner has come while the player looked at his friends.
     */
    WindowID_InviteTeamUpPanel: [isOwner: boolean, room: TeamRoom, start: () => void] | true | undefined;
  }
}

const { TLV_TYPE: Unit, PLAYER_STATUS: Status, SITDOWN_FLAG } = svr;

/** Where the player comes from, of the latest request for a room and for a seat. */
let enterRoomFrom: EntryOrigin = 0;
let sitDownByFrom: EntryOrigin = 0;

const game = () => DataModelManager.getModel('GameInfoModel');
const roster = () => DataModelManager.getModel('PlayerInfoModel');
const core = () => MirvoFacade.getCore();

/** The player's way into a room of the game server, to a seat, and out again. */
export const MIRVORoomService = {
  /** Enters a room of a stake. */
  SceneRoomSendEnterRoom(sceneId: number): void {
    enterRoomFrom = 0;
    core().enterGameRoomBySceneID(sceneId, entryUnits(), onEnterRoomMsgRsp);
  },

  /** Enters a room of friends. */
  PrivateRoomSendEnterRoom(serverId: number, roomId: number, origin: EntryOrigin): void {
    enterRoomFrom = origin;
    core().enterGameRoomBySvrInfo(serverId, roomId, entryUnits(false), onEnterRoomMsgRsp);
  },

  /** Follows a friend into the room of his team. */
  Team2V2SendEnterRoom(serverId: number, roomId: number, origin: EntryOrigin): void {
    enterRoomFrom = origin;
    core().enterGameRoomBySvrInfo(serverId, roomId, entryUnits(), onEnterRoomMsgRsp);
  },

  /** Goes back to the room in which the player is held. */
  EnterLockRoom(serverId: number, roomId: number, done?: Done<EnterReply>): void {
    enterRoomFrom = 0;
    const units = entryUnits();
    const enter = () => core().enterGameRoomBySvrInfo(serverId, roomId, units, done ?? onEnterRoomDirectEnd);
    if (done || SceneManager.isInMatch()) {
      enter();
      return;
    }
    const windows = UIManager.getInstance();
    windows.showLoading({ showDelay: 1, closeTime: 60 });
    SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, () => {
      windows.hideLoading();
      enter();
    });
  },

  /** Asks for a seat; the answer comes when the table is full, and is told to all. */
  SitDown(origin: EntryOrigin = 0): void {
    sitDownByFrom = origin;
    const { ESDF_SERVER_SELECT_SEAT, ESDF_STANDUP_BEFORE_SITDOWN } = SITDOWN_FLAG;
    const flags = ESDF_SERVER_SELECT_SEAT | ESDF_STANDUP_BEFORE_SITDOWN;
    const { roomId } = game();
    game().isMatching = true;
    const [room, units] = game().isPrivateRoom()
      ? [roomId, getPrivateRoomSitTlv()]
      : game().isStart2v2
        ? [roomId, teamSeatUnits()]
        : [-1, []];
    core().sitDown(
      flags,
      room,
      -1,
      -1,
      units,
      MIRVORoomService.onSitDownRsp,
      ConstDefine.MatchTimeOut * 1000,
    );
  },

  /** The player has a seat, or not; the server may give him one by itself. */
  onSitDownRsp(result: number, reply?: InstanceType<typeof svr.CResponseSitDownBZQPara>): void {
    // The line is cut. The search goes on without it, and the seat is told when the player is back.
    if (result === QvRetException.FerrinNetError) return;
    game().isMatching = false;
    if (result === 0 && reply && SceneManager.isInMatch()) takeSeat(reply);
    const sitdown = { ret: result || (reply?.ResultID.tvalue ?? 0), obj: reply };
    MessageCenter.sendMessage(MessageIDS.MsgID_SitdownEnd, sitdown, false);
  },

  /** Asks for another match at the same table. */
  reqReady(): void {
    game().isMatching = true;
    core().ready(0, game().roomId, game().tableId, [], onReadyRsp);
  },

  /** Leaves the seat. */
  OnStandUp(done: Done = (result) => log(`stood up: ${result}`)): void {
    core().standUp(0, game().roomId, done);
  },

  LeaveRoom(done: Done = (result) => log(`left the room: ${result}`)): void {
    core().leaveGameRoom(done);
  },

  /** Tells the player why he has no seat, and leads him back. */
  sitDownError(result: number): void {
    UIManager.getInstance().hideLoading(true);
    const reason = seatRefusals[result] ?? 'Matching_Failed';
    if (result === GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER) {
      game().isFinishGame = true;
      offerGiftPacks(PopGiftBagSceneType.CoinsLack, game().roomData?.id);
    }
    if (reason === 'Matching_Failed' || reason === BEGUN) {
      UIManager.getInstance().HideWindow(windowID.WindowID_FriendInvitePanel);
    }
    tellEnd(reason, sitDownErrorReturn);
  },

  userEnter,
  InitPrivateRoomInfoByReplay,
};

const log = (text: string) => MirvoFacade.getLogger().info(text);

const BEGUN = 'Game_Friend_Join_alreadybegin';

/** What a player is told who gets no seat. */
const seatRefusals: { readonly [result: number]: string } = {
  [GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER]: 'Common_Scene_Online_LessCoins',
  [GameSvrErrorCode.ERR_SITDOWN_EXCEED_DONNER]: 'Game_Reselect_bet',
  [GameSvrErrorCode.ERR_SITDOWN_SEAT_NOT_FREE]: BEGUN,
  [GameSvrErrorCode.ERR_APPOINTMENT_NO_FREE_SEAT]: BEGUN,
  100000001: BEGUN,
  100000002: 'Client_Low_Version',
  100000003: 'Client_High_Version',
  100000004: 'Client_Deny_Version',
};

/** What a player is told who cannot enter a room, by the game server's own result. */
const entryRefusals: { readonly [result: number]: string } = {
  [GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH]: 'Play_Punish_Enter_Room',
  [VersionRefusal.tooOld]: 'Client_Low_Version',
  [VersionRefusal.tooNew]: 'Client_High_Version',
  [VersionRefusal.denied]: 'Client_Deny_Version',
};

/** Whoever came by friends is shown where their rooms are. */
function sitDownErrorReturn(): void {
  const { QueryLock_FrmJoin, QueryLock_FrmCreate, QueryLock_FrmInvite } = QueryFrom;
  const friendly: readonly EntryOrigin[] = [QueryLock_FrmJoin, QueryLock_FrmCreate, QueryLock_FrmInvite];
  if (friendly.includes(sitDownByFrom)) openFriendsRoom();
}

function enterRoomError(result: number): void {
  UIManager.getInstance().hideLoading(true);
  if (result === QvRetException.NetIsNotConnectWhenSend && !game().isInBackground)
    core().ReconnectToHallSvr();
  tellEnd(entryRefusals[result - QvResult.QvRetEnterGameRoomOffset] ?? 'Common_Netword_Fail');
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomFailed);
}

function onReadyRsp(result: number, reply?: InstanceType<typeof svr.CResponseReadyBZQPara>): void {
  if (result !== 0) {
    tellNoConnection(() => roster().ExitGame(sitDownErrorReturn));
    return;
  }
  const refusal = reply?.ResultID.tvalue;
  if (refusal === GameSvrErrorCode.ERR_TABLE_READY_LACK_DONNER) {
    MIRVORoomService.sitDownError(GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER);
  } else if (refusal === GameSvrErrorCode.ERR_TABLE_READY_EXCEED_DONNER) {
    MIRVORoomService.sitDownError(GameSvrErrorCode.ERR_SITDOWN_EXCEED_DONNER);
  }
}

/** What an answer to an entry tells of the player and of his team. */
function readEntry(reply: EnterReply) {
  const card = svr.unitsOf(reply.TLVInfo.tvalue, Unit.EM_DN_TLV_PLAYERDETAIL).at(-1);
  const team: TeamRoom = {};
  let isOwner: boolean | undefined;
  for (const { tlv } of reply.TLVInfo.tvalue) {
    switch (tlv.getSubtype()) {
      case Unit.EM_DN_TLV_TEAMUP_CREATE_RSP: {
        const created = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_CREATE_RSP);
        isOwner = true;
        team.Result = created.Result.tvalue;
        team.Owner = created.Owner.tvalue;
        takeTeamRoom(team, created);
        break;
      }
      case Unit.EM_DN_TLV_TEAMUP_JOIN_RSP: {
        const { Result, Jeton, Uin, Status } = tlv.getSelectedTypeXerl(Unit.EM_DN_TLV_TEAMUP_JOIN_RSP);
        isOwner = false;
        const joined = {
          Result: Result.tvalue,
          Jeton: Jeton.tvalue,
          Owner: Uin.tvalue,
          Status: Status.tvalue,
        };
        assign(team, joined);
        break;
      }
      case Unit.EM_UPDN_TLV_TEAM_ROOM_INFO: {
        const room = tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_ROOM_INFO);
        team.Owner = room.Uin.tvalue;
        takeTeamRoom(team, room);
        break;
      }
      case Unit.EM_UPDN_TLV_TEAM_MATE_INFO:
        team.TeamMateInfo = seatPartner(tlv.getSelectedTypeXerl(Unit.EM_UPDN_TLV_TEAM_MATE_INFO));
        break;
    }
  }
  return { card, team, isOwner };
}

function takeTeamRoom(
  team: TeamRoom,
  room: Pick<InstanceType<typeof svr.TTeamRoomInfo>, 'Jeton' | 'RoomID' | 'ServerID' | 'Token' | 'Status'>,
): void {
  team.Jeton = room.Jeton.tvalue;
  team.RoomID = room.RoomID.tvalue;
  team.ServerID = room.ServerID.tvalue;
  team.Token = room.Token.tvalue;
  team.Status = room.Status.tvalue;
}

/** Has the team wait for its match. */
function waitInTeamRoom(isOwner: boolean, team: TeamRoom, reply: EnterReply, card?: Card): void {
  UIManager.getInstance().hideLoading(true);
  userEnter(card);
  const start = () => finishEnterRoom(reply, card);
  const windows = UIManager.getInstance();
  windows.ShowWindow(windowID.WindowID_InviteTeamUpPanel, [isOwner, team, start], null, undefined, false);
}

function onEnterRoomMsgRsp(result: number, reply?: EnterReply): void {
  if (result !== 0 || !reply) {
    enterRoomError(result);
    return;
  }
  roster().searchNum = 0;
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerCoin);
  const { card, team, isOwner } = readEntry(reply);
  if (!game().canReady && isOwner !== undefined) {
    waitInTeamRoom(isOwner, team, reply, card);
    return;
  }
  userEnter(card);
  finishEnterRoom(reply, card);
}

function finishEnterRoom({ svrID = 0, RoomID }: EnterReply, card?: Card): void {
  takeOwnCard(card);
  game().SvrId = svrID;
  game().roomId = RoomID.tvalue;
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, enterRoomFrom);
}

/** Notes where the player sits, and whether his match runs. */
function takeOwnCard(card?: Card): void {
  game().isInGame = false;
  if (!card) return;
  const room = DataModelManager.getModel('PrivateRoomModel');
  // Whoever opens or joins a room leaves the seat in which an earlier one may still keep him.
  const isNew = game().isPrivateRoom() && room.joinOrCreat !== PendingEntry.none;
  const status = isNew ? Status.E_PS_IDLE : card.PlayerStatus.tvalue;
  game().isInGame = status >= Status.E_PS_INGAME;
  game().tableId = card.TableID.tvalue;
  game().mySeatId = card.SeatID.tvalue;
  if (game().isPrivateRoom()) room.playerStatus = status;
}

/** The answer when the player goes back to the room that holds him. */
function onEnterRoomDirectEnd(result: number, reply?: EnterReply): void {
  if (result !== 0 || !reply) {
    enterRoomError(result);
    return;
  }
  roster().searchNum = 0;
  LocalManager.clearAIUrlData();
  const { card, team } = readEntry(reply);
  game().SvrId = reply.svrID ?? 0;
  game().roomId = reply.RoomID.tvalue;
  // He has given up what he wanted to open or to join.
  DataModelManager.getModel('PrivateRoomModel').joinOrCreat = PendingEntry.none;
  takeOwnCard(card);
  if (card && game().isPrivateRoom()) {
    const room = friendsRoomOf(card);
    if (room) InitPrivateRoomInfoByReplay(room, card.PlayerStatus.tvalue);
  } else if (card) {
    game().isInGame = card.PlayerStatus.tvalue === Status.E_PS_INGAME;
  }
  if (game().isInGame) {
    MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, enterRoomFrom);
    if (game().isOnlineTeamUp()) {
      game().isStart2v2 = true;
      game().isMatching = false;
    }
  } else if (team.Status !== undefined && team.Status !== EM_TEAM_STATUS.EM_STATUS_GAME_START) {
    waitInTeamRoom(false, team, reply, card);
    return;
  } else {
    tellEnd('Common_Lobby_ReturnFailed', undefined, true);
  }
  userEnter(card);
}

function takeSeat(reply: InstanceType<typeof svr.CResponseSitDownBZQPara>): void {
  const serverSeat = reply.SeatID.tvalue;
  roster().onSitDownSucceed(serverSeat);
  MirvoFacade.getGameSoManager().requestUpdateSkinInfo(serverSeat);
  game().tableId = reply.TableID.tvalue;
  const units = reply.TLVInfo.tvalue;
  for (const card of svr.unitsOf(units, Unit.EM_DN_TLV_PLAYERDETAIL)) userEnter(card);
  const room = svr.unitOf(units, Unit.EM_DN_TLV_TARVO_PRIVATE_ROOM_INFO);
  if (room) keepClosingTime(room.LeftSecond.tvalue);
  if (game().isPrivateRoom()) MIRVORoomService.reqReady();
}
