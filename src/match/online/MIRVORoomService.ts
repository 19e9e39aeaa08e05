import { ConstDefine } from '@/core/const/ConstDefine';
import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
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
import { tellNewPrice } from '@/shop/newPrice';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { LuckyBagModel } from '../result/LuckyBagModel';
import { endMatch } from '../state/turn';
import { awaitOthers, enter, sit } from '../state/way';
import { tellEnd, tellNoConnection } from './alerts';
import { askAgain } from './askAgain';
import { backToFriends } from './backToFriends';
import { type EntryOrigin, QueryFrom } from './EnterRoomBehavior';
import { openFriendsRoom } from './openFriendsRoom';
import { PendingEntry } from './PrivateRoomModel';
import { teamOf } from './partyUnits';
import { entryUnits, getPrivateRoomSitTlv, stakeUnits, teamSeatUnits } from './roomUnits';
import { keepClosingTime } from './seatNotices';
import { friendsRoomOf, InitPrivateRoomInfoByReplay, userEnter } from './seatPlayers';

type EnterReply = InstanceType<typeof svr.CResponseLoginBZQPara> & { svrID?: number };
type Card = InstanceType<typeof svr.TPlayerDetailInfoBZQ>;

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** How the request for a seat ended: 0, or why there is none. */
    SitdownEnd: { ret: number; obj?: InstanceType<typeof svr.CResponseSitDownBZQPara> };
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
    enterRoom((done) => core().enterGameRoomBySceneID(sceneId, entryUnits(), done));
  },

  /** Enters a room of friends. */
  PrivateRoomSendEnterRoom(serverId: number, roomId: number, origin: EntryOrigin): void {
    enterRoomFrom = origin;
    enterRoom((done) => core().enterGameRoomBySvrInfo(serverId, roomId, entryUnits(false), done));
  },

  /** Follows a friend into the room of his team. */
  Team2V2SendEnterRoom(serverId: number, roomId: number, origin: EntryOrigin): void {
    enterRoomFrom = origin;
    enterRoom((done) => core().enterGameRoomBySvrInfo(serverId, roomId, entryUnits(), done));
  },

  /** Goes back to the room in which the player is held. */
  EnterLockRoom(serverId: number, roomId: number, done?: Done<EnterReply>): void {
    enterRoomFrom = 0;
    const units = entryUnits();
    const enter = () =>
      enterRoom(
        (entered) => core().enterGameRoomBySvrInfo(serverId, roomId, units, entered),
        done ?? onEnterRoomDirectEnd,
      );
    if (done || SceneManager.isInMatch()) {
      enter();
      return;
    }
    UIManager.getInstance().showLoading({ showDelay: 1, closeTime: 60 });
    SceneManager.loadSceneResource(SceneManager.Game_Scene_Name, enter);
  },

  /** Asks for a seat; the answer comes when the table is full, and is told to all. */
  SitDown(origin: EntryOrigin = 0): void {
    sitDownByFrom = origin;
    const { ESDF_SERVER_SELECT_SEAT, ESDF_STANDUP_BEFORE_SITDOWN } = SITDOWN_FLAG;
    const flags = ESDF_SERVER_SELECT_SEAT | ESDF_STANDUP_BEFORE_SITDOWN;
    const { roomId } = game();
    awaitOthers();
    const [room, units] = game().isPrivateRoom()
      ? [roomId, getPrivateRoomSitTlv()]
      : game().isStart2v2
        ? [roomId, teamSeatUnits()]
        : [-1, game().isOnlineTeamUp() ? [] : stakeUnits()];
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
    // The search goes on, and the seat is told when the player is back.
    if (isLineCut(result)) return;
    // He has asked again when his line was back, and before he knew that his match had begun.
    if (result === GameSvrErrorCode.ERR_SITDOWN_SEAT_NOT_FREE && game().isInGame) return;
    const { party } = DataModelManager.getModel('PartyModel');
    // The team gathers again, and nobody waits for this answer any more.
    if (result !== 0 && party.isTeam && party.phase === 'gathers') return;
    sit(result === 0);
    DataModelManager.getModel('PrivateRoomModel').joinOrCreat = PendingEntry.none;
    if (result === 0 && reply && SceneManager.isInMatch()) takeSeat(reply);
    const sitdown = { ret: result || (reply?.ResultID.tvalue ?? 0), obj: reply };
    MessageCenter.sendMessage(MessageIDS.MsgID_SitdownEnd, sitdown, false);
  },

  /** Asks for another match at the same table. */
  reqReady(): void {
    awaitOthers();
    core().ready(0, game().roomId, game().tableId, [], onReadyRsp);
  },

  /** Leaves the seat. */
  OnStandUp(done: Done = (result) => log(`stood up: ${result}`)): void {
    core().standUp(0, game().roomId, done);
  },

  LeaveRoom(done: Done = (result) => log(`left the room: ${result}`)): void {
    core().leaveGameRoom(done);
  },

  /** Tells the player why he has no seat, and leads him back. The server's answer tells what the seat costs now. */
  sitDownError(result: number, reply?: InstanceType<typeof svr.CResponseSitDownBZQPara>): void {
    UIManager.getInstance().hideLoading(true);
    const stake = svr.unitOf(reply?.TLVInfo.tvalue ?? [], Unit.EM_DN_TLV_TEAMUP_CHANGE_JETON_RSP);
    if (result === GameSvrErrorCode.ERR_SITDOWN_RECOMMEND_OTHER_SCENE && stake) {
      tellNewPrice(stake.Jeton.tvalue, () => roster().ExitGame(sitDownErrorReturn));
      return;
    }
    const reason = seatRefusals[result] ?? 'Matching_Failed';
    if (result === GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER) {
      endMatch(game());
      offerGiftPacks(PopGiftBagSceneType.CoinsLack, game().roomData?.id);
      LuckyBagModel.showDiBao(true);
    }
    if (lostRooms.includes(reason)) {
      UIManager.getInstance().HideWindow(windowID.WindowID_FriendInvitePanel);
    }
    tellEnd(reason, sitDownErrorReturn);
  },

  userEnter,
  InitPrivateRoomInfoByReplay,
};

const log = (text: string) => MirvoFacade.getLogger().info(text);

const BEGUN = 'Game_Friend_Join_alreadybegin';
const CLOSED = 'Game_Friend_Join_Room_Closed';
const FULL = 'Game_Friend_Join_No_Extra_Seat';
/** Reasons for which the room of friends is not seen any more. */
const lostRooms: readonly string[] = ['Matching_Failed', BEGUN, CLOSED, FULL];

/** What a player is told who gets no seat. */
const seatRefusals: { readonly [result: number]: string } = {
  [GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER]: 'Common_Scene_Online_LessCoins',
  [GameSvrErrorCode.ERR_SITDOWN_EXCEED_DONNER]: 'Game_Reselect_bet',
  [GameSvrErrorCode.ERR_SITDOWN_SEAT_NOT_FREE]: BEGUN,
  [GameSvrErrorCode.ERR_APPOINTMENT_NO_FREE_SEAT]: BEGUN,
  [GameSvrErrorCode.ERR_APPOINTMENT_PLAYER_NUM_IS_FULL]: FULL,
  [GameSvrErrorCode.ERR_APPOINTMENT_ROOM_IS_ENDED]: CLOSED,
  [GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH]: 'Play_Punish_Enter_Room',
  100000001: BEGUN,
  100000002: 'Client_Low_Version',
  100000003: 'Client_High_Version',
  100000004: 'Client_Deny_Version',
};

/** What a player is told who cannot enter a room, by the game server's own result. */
const entryRefusals: { readonly [result: number]: string } = {
  [GameSvrErrorCode.ERR_LOGIN_IN_SHOUHU_STATE]: 'Matching_Failed',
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

/** Asks for a room, and once more when the links have opened anew meanwhile. */
function enterRoom(
  ask: (done: Done<EnterReply>) => unknown,
  done: Done<EnterReply> = onEnterRoomMsgRsp,
): void {
  ask((result, reply) => {
    if (!askAgain(result, () => enterRoom(ask, done))) done(result, reply);
  });
}

function enterRoomError(result: number): void {
  UIManager.getInstance().hideLoading(true);
  if (result === QvRetException.NetIsNotConnectWhenSend && !game().isInBackground)
    core().ReconnectToHallSvr();
  tellEnd(entryRefusals[result - QvResult.QvRetEnterGameRoomOffset] ?? 'Common_Netword_Fail');
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomFailed);
}

/** The line to the table is being restored: what was asked is asked again when the player is back (`returnToTable`). */
export function isLineCut(result: number): boolean {
  const { FerrinNetError, ReqMsgWaitRspTimeout, NetIsNotConnectWhenSend } = QvRetException;
  if (result === FerrinNetError) return true;
  // What had not left the device when its link was closed counts as late.
  if (result === ReqMsgWaitRspTimeout) return !core().isGameRoomOpened();
  return result === NetIsNotConnectWhenSend && core().isNetworkStateValid();
}

function onReadyRsp(result: number, reply?: InstanceType<typeof svr.CResponseReadyBZQPara>): void {
  if (isLineCut(result)) return;
  if (result !== 0) {
    tellNoConnection(() => roster().ExitGame(sitDownErrorReturn));
    return;
  }
  const refusal = reply?.ResultID.tvalue;
  if (refusal === GameSvrErrorCode.ERR_TABLE_READY_LACK_DONNER) {
    MIRVORoomService.sitDownError(GameSvrErrorCode.ERR_SITDOWN_LACK_DONNER);
  } else if (refusal === GameSvrErrorCode.ERR_TABLE_READY_EXCEED_DONNER) {
    MIRVORoomService.sitDownError(GameSvrErrorCode.ERR_SITDOWN_EXCEED_DONNER);
  } else if (refusal === GameSvrErrorCode.ERR_LOGIN_PLAY_PUNISH) MIRVORoomService.sitDownError(refusal);
}

/** The player's own card comes last, behind those of the friends who wait for him. */
const cardsOf = ({ TLVInfo }: EnterReply) =>
  svr.unitsOf(TLVInfo.tvalue, Unit.EM_DN_TLV_PLAYERDETAIL).reverse();

function onEnterRoomMsgRsp(result: number, reply?: EnterReply): void {
  if (result !== 0 || !reply) {
    enterRoomError(result);
    return;
  }
  roster().clearOtherPlayerInfo();
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePlayerCoin);
  const [card] = cardsOf(reply);
  takeRoom(reply);
  takeOwnCard(card);
  userEnter(card);
  // A team waits in its room first.
  if (enterTeam(reply)) return;
  const model = DataModelManager.getModel('PartyModel');
  if (game().isPrivateRoom()) model.replace({ ...model.party, phase: 'gathers' });
  MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, enterRoomFrom);
}

/** Takes over the team that the player has come to; false when he is in none. */
function enterTeam({ TLVInfo }: EnterReply): boolean {
  const model = DataModelManager.getModel('PartyModel');
  const { invitation } = model;
  model.invitation = undefined;
  const team = teamOf(TLVInfo.tvalue, { ...invitation, play: game().gameType });
  if (team) model.replace(team);
  return team !== undefined;
}

function takeRoom({ svrID = 0, RoomID }: EnterReply): void {
  game().SvrId = svrID;
  game().roomId = RoomID.tvalue;
}

/** Notes where the player sits, and whether his match runs. */
function takeOwnCard(card?: Card): void {
  enter(false);
  if (!card) return;
  const room = DataModelManager.getModel('PrivateRoomModel');
  // Whoever opens or joins a room leaves the seat in which an earlier one may still keep him.
  const isNew = game().isPrivateRoom() && room.joinOrCreat !== PendingEntry.none;
  const status = isNew ? Status.E_PS_IDLE : card.PlayerStatus.tvalue;
  enter(status >= Status.E_PS_INGAME);
  game().tableId = card.TableID.tvalue;
  game().mySeatId = card.SeatID.tvalue;
}

/** The answer when the player goes back to the room that holds him. */
function onEnterRoomDirectEnd(result: number, reply?: EnterReply): void {
  if (result !== 0 || !reply) {
    enterRoomError(result);
    return;
  }
  roster().clearOtherPlayerInfo();
  LocalManager.clearAIUrlData();
  const [card, ...friends] = cardsOf(reply);
  takeRoom(reply);
  // He has given up what he wanted to open or to join.
  DataModelManager.getModel('PrivateRoomModel').joinOrCreat = PendingEntry.none;
  takeOwnCard(card);
  if (card && game().isPrivateRoom()) {
    returnToFriendsRoom(card);
  } else if (card) {
    enter(card.PlayerStatus.tvalue === Status.E_PS_INGAME);
  }
  for (const present of [card, ...friends]) userEnter(present);
  if (game().isInGame) {
    enterTeam(reply);
    MessageCenter.sendMessage(MessageIDS.MsgID_EnterRoomSucceed, enterRoomFrom);
  } else if (!enterTeam(reply)) tellEnd('Common_Lobby_ReturnFailed', undefined, true);
}

/** Takes over the friends' room in which the player sits; false when it is gone. */
export function returnToFriendsRoom(card: Card): boolean {
  const status = card.PlayerStatus.tvalue;
  const room = friendsRoomOf(card);
  const { joinOrCreat } = DataModelManager.getModel('PrivateRoomModel');
  const { phase } = DataModelManager.getModel('PartyModel').party;
  if (room) {
    InitPrivateRoomInfoByReplay(room, status);
    const isWaiting = DataModelManager.getModel('PartyModel').party.phase === 'gathers';
    // The line was lost with his word.
    if (isWaiting && status === Status.E_PS_SITDOWN) MIRVORoomService.reqReady();
  } else if (phase === 'gathers' && joinOrCreat !== PendingEntry.none)
    MIRVORoomService.SitDown(sitDownByFrom);
  else return false;
  return true;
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
  const { phase } = DataModelManager.getModel('PartyModel').party;
  if (game().isPrivateRoom() && phase === 'plays') backToFriends();
  else if (game().isPrivateRoom()) MIRVORoomService.reqReady();
  else DataModelManager.getModel('PartyModel').change({ phase: 'plays' });
}
