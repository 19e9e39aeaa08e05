import { assign } from '@/base/assign';
import { Pursuit } from '@/base/Pursuit';
import * as gamesvr from '@/protocol/gamesvr';
import { msgtype } from '@/protocol/heads';
import type { QvStruct } from '@/records';
import { svrtype } from '@/records/svrtype';
import { QvResult, QvRetException } from '../const/result';
import type { Done, Pieces } from '../core/operations';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, QvEvt } from '../event';
import type { QvHallManager, RecommendedRoom, RoomSearchOptions } from '../hall/QvHallManager';
import { mirvo } from '../head/mirvo';
import { type MessageHead, makeHead, type Reply } from '../net/QvFerrinConnection';
import { QvLogicManager } from '../net/QvLogicManager';
import type { QvMsgCacheBuffer } from '../net/QvMsgCacheBuffer';
import { platform } from '../platform';
import { ATTR_ID } from '../report/QvPlatAPI';
import { spc } from '../report/QvSpeedReport';
import type { QvJsIniConfigFile } from '../storage/QvJsIniConfigFile';
import { doDelayTask } from '../util/QvTimer';
import { makeLoginRequest } from './loginRequest';
import { type MsgProcessDelegate, QvGameSvrFerrin } from './QvGameSvrFerrin';
import { SpeedWindow } from './SpeedWindow';

/** The same for all requests to a game server. */
const msgSeq = 131415;

/** How often a server is looked for that has not heard the player's farewell, and the ms between two tries. */
const FAREWELL_TRIES = 10;
const FAREWELL_WAIT = 3000;

/** What a listener of the reconnection must not miss, even if it happens during a pause. */
const reconnectEvents: readonly number[] = [
  EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT,
  EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC,
  EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_FAIL,
];

/** With the server that has answered. */
export type LoginReply = InstanceType<typeof gamesvr.CResponseLoginBZQPara> & { svrID?: number };

export const roomOptions = {
  /** Tries for ever to get back into a room. */
  isReconnectForever: false,
};

/** The player's presence in a room of a game server: entering, leaving, and coming back after a lost link. */
export class QvRoomSession extends QvLogicManager<QvGameSvrFerrin> {
  protected readonly attributes = {
    offline: ATTR_ID.GAMESVR_FERRIN_OFFLINE,
    succ: ATTR_ID.GAMESVR_FERRIN_RECONNECT_SUCC,
    fail: ATTR_ID.GAMESVR_FERRIN_RECONNECT_FAIL,
  };
  /** What the game added to its last entry; every return brings it again. */
  private enterPieces: Pieces = [];
  private msgProcessDelegate: MsgProcessDelegate | undefined;
  private readonly speed = new SpeedWindow();
  private isInPauseState = false;
  /** Who waits for the answer to an entry: a link that is opened anew forgets what it was asked, and his return brings it. */
  private entering: Done<LoginReply> | undefined;
  /** The way to a server that has not heard yet that the player has left. */
  private readonly lateFarewell = new Pursuit(this.playerInfo.login);
  /** The room that it is meant for. */
  private leftRoom?: number;

  constructor(
    private readonly hallManager: QvHallManager,
    playerInfo: QvPlayer,
    mirvocfg: QvJsIniConfigFile,
    private readonly msgCacheBuffer: QvMsgCacheBuffer,
  ) {
    super(playerInfo, mirvocfg);
  }

  override toString(): string {
    return 'mainsvrManager';
  }

  override createLink(): QvGameSvrFerrin {
    this.closeLink();
    this.ferrinManager = this.freshLink();
    return this.ferrinManager;
  }

  private freshLink(): QvGameSvrFerrin {
    const addSample = (delay: number) => this.addSpeedSample(delay);
    return new QvGameSvrFerrin(this.playerInfo, addSample, this.msgProcessDelegate);
  }

  /** Each game server has a path of its own. */
  protected configuredUrl(link: QvGameSvrFerrin, attempt: number): string {
    return `${this.mirvocfg.getMainSvrAddress(this.playerInfo, attempt - 1)}.${link.svrID}`;
  }

  override pause(cacheBuffer: QvMsgCacheBuffer): void {
    this.isInPauseState = true;
    super.pause(cacheBuffer);
  }

  override resume(): void {
    this.isInPauseState = false;
    super.resume();
  }

  protected override fireEvent(eventId: number, data: unknown): void {
    mirvo.logger.info(`room event ${eventId}, paused: ${this.isInPauseState}`);
    if (this.isInPauseState && reconnectEvents.includes(eventId)) {
      this.msgCacheBuffer.cacheWsState(new QvEvt(eventId, data));
    } else super.fireEvent(eventId, data);
  }

  /** Nobody returns to a room that he has left. */
  protected override reconnectLoop(reason: number, count?: number): void {
    if (this.ferrinManager?.svrID) super.reconnectLoop(reason, count);
    else this.endReconnect(QvRetException.NetIsNotConnectWhenSend);
  }

  /** Whether the server has ended the session: nobody shall go back there by himself. */
  isKicked(): boolean {
    return this.ferrinManager?.isKicked() ?? false;
  }

  /** Sees every message of the links that are made from now on. */
  setGameSvrMsgProcessDelegate(delegate?: MsgProcessDelegate): void {
    this.msgProcessDelegate = delegate;
  }

  addSpeedSample(delay: number): void {
    this.speed.add(delay);
  }

  /** In ms; 0 before the first answer. */
  getAvgSpeed(): number {
    return this.speed.average;
  }

  // Entering

  enterGameRoomBySvrInfo(serverId: number, roomId: number, pieces: Pieces = [], done?: Done): number {
    const link = this.beginEntry(pieces);
    const enter = () => this.connectAndEnter(link, serverId, roomId, done);
    if (this.leftRoom === roomId) enter();
    else this.afterFarewell(enter);
    return 0;
  }

  enterGameRoomBySceneID(
    sceneId: number,
    pieces: Pieces = [],
    done?: Done,
    options?: RoomSearchOptions,
  ): number {
    const link = this.beginEntry(pieces);
    this.hallManager.recommendRoomByScene(sceneId, this.enterFound(link, done, sceneId), options);
    return 0;
  }

  enterGameRoomByNodeID(nodeId: number, pieces: Pieces = [], done?: Done): number {
    const link = this.beginEntry(pieces);
    this.hallManager.recommendRoomByNode(nodeId, this.enterFound(link, done));
    return 0;
  }

  /** What the game adds when it comes back: by then it may want something else than at its entry. */
  comeBackWith(pieces: Pieces): void {
    this.enterPieces = [...pieces];
  }

  /** Gives up the room that the player may still be in, and has a link ready for the next. */
  private beginEntry(pieces: Pieces): QvGameSvrFerrin {
    const { room } = this.playerInfo;
    room.begin();
    this.entering = undefined;
    this.enterPieces = [...pieces];
    const link = this.createLink();
    // Without a word: a running match stays his, and he may come back to it.
    room.holds(() => {
      link.clearSvrInfo();
      this.closeLink();
    });
    return link;
  }

  /** Goes where the search leads; with a scene, only into a room of that scene. */
  private enterFound(link: QvGameSvrFerrin, done?: Done, sceneId?: number): Done<RecommendedRoom> {
    return this.playerInfo.room.whileOn((result: number, reply?: RecommendedRoom) => {
      if (result !== 0 || !reply) {
        done?.(result, reply);
        return;
      }
      const { IsLocked, LockType, LockSvrID, LockRoomID, SearchResultInfo } = reply;
      if (IsLocked.tvalue) {
        mirvo.logger.info(`still held in room ${LockSvrID.tvalue}.${LockRoomID.tvalue}`);
        this.hallManager.unlock(LockType.tvalue, LockSvrID.tvalue, LockRoomID.tvalue, (unlocked) =>
          mirvo.logger.info(`unlocked: ${unlocked}`),
        );
      }
      const { SvrID, RoomID, SceneID } = SearchResultInfo;
      if (sceneId === undefined || SceneID.tvalue === sceneId) {
        this.afterFarewell(() => this.connectAndEnter(link, SvrID.tvalue, RoomID.tvalue, done));
        return;
      }
      mirvo.logger.error(`wanted scene ${sceneId}, was sent to ${SceneID.tvalue}`);
      link.clearSvrInfo();
      done?.(QvResult.QvRetSpecial.EnterRoomQuickRspSceneIDNotMatch, SearchResultInfo);
    });
  }

  /** A server that has not heard that the player has left would lead him back into that match: so it hears of it first. */
  private afterFarewell(enter: () => void): void {
    if (this.leftRoom === undefined) enter();
    else this.lateFarewell.holds(this.playerInfo.room.whileOn(enter));
  }

  private connectAndEnter(link: QvGameSvrFerrin, serverId: number, roomId: number, done?: Done): void {
    link.svrID = serverId;
    link.roomID = roomId;
    link.setOfflineDelegate((reason) => this.onLinkOffline(reason));
    const answered: Done<LoginReply> = (result, reply) => {
      this.entering = undefined;
      done?.(result, reply);
    };
    this.entering = answered;
    link.connectWithRetry(
      (result) => {
        if (result === 0) this.enterGameRoom(serverId, roomId, answered);
        else answered(result);
      },
      this.connectTries,
      (attempt) => this.addressOf(link, attempt),
    );
  }

  /** Logs in at the server at the other end. On a way back a link that is lost again is not given up. */
  private enterGameRoom(serverId: number, roomId: number, done?: Done<LoginReply>, isReturn = false): void {
    this.lateFarewell.giveUp(); // it would take the player out of the room that he enters now
    const request = makeLoginRequest(this.playerInfo, roomId, this.enterPieces);
    mirvo.logger.debug(`enter room ${serverId}.${roomId}: ${request}`);
    this.sendRoomRequest(gamesvr.MSGID_C2S_BZQ_LOGIN, request, (result, reply?: LoginReply) => {
      if (result === 0 && reply) {
        this.onEnterGameRoomRsp(assign(reply, { svrID: serverId }), done);
        return;
      }
      mirvo.logger.error(`room ${serverId}.${roomId} did not answer the login: ${result}`);
      if (isReturn && !this.ferrinManager?.isOpen()) return; // the next link brings the next login
      this.closeLink();
      done?.(result);
    });
  }

  private onEnterGameRoomRsp(reply: LoginReply, done?: Done<LoginReply>): void {
    const result = reply.ResultID.tvalue;
    if (result !== 0) {
      mirvo.logger.error(`the game server refused the login: ${result}`);
      this.ferrinManager?.clearSvrInfo();
      this.closeLink();
      done?.(QvResult.QvRetEnterGameRoomOffset + result, reply);
      return;
    }
    const hasCard = reply.TLVInfo.tvalue.some(
      (unit) => unit.tlv.getSubtype() === gamesvr.TLV_TYPE.EM_DN_TLV_PLAYERDETAIL,
    );
    if (!hasCard) mirvo.logger.warn('no player detail in login rsp?!');
    done?.(0, reply);
    spc.speedBatchReport();
  }

  // Leaving and coming back

  /** Ends the presence whatever the server answers. Nobody is called before any entry, or when another one follows. */
  leaveGameRoom(done: Done = () => {}): number {
    const { lateFarewell: pursuit, playerInfo, ferrinManager: link } = this;
    this.entering = undefined;
    playerInfo.room.arrive(); // the link has still to bring the farewell
    if (!link) return 0;
    this.stopReconnect();
    const answered = playerInfo.room.whileOn(done);
    const { svrID, roomID } = link;
    if (!svrID) {
      answered(QvRetException.NetIsNotConnectWhenSend);
      return 0;
    }
    // Whatever becomes of the player's next links, the farewell keeps its own.
    this.ferrinManager = this.freshLink();
    pursuit.begin();
    pursuit.holds(() => link.close());
    const left = pursuit.whileOn<Parameters<Done>>((result, reply) => {
      if (result === 0 || link.isKicked()) pursuit.giveUp();
      else this.leaveLater(svrID, roomID);
      answered(result, reply);
    });
    link.sendFarewell(roomHead(gamesvr.MSGID_C2S_BZQ_LOGOUT, msgtype.Request), logout(), left);
    return 0;
  }

  /** The server still holds a seat for the player. It hears of his leaving as soon as it can, unless he is back before. */
  private leaveLater(svrID: number, roomID: number, tries = FAREWELL_TRIES): void {
    const { lateFarewell: pursuit, playerInfo } = this;
    // Who waits for the farewell goes on waiting when it is tried again.
    if (tries === FAREWELL_TRIES) {
      pursuit.begin();
      this.leftRoom = roomID;
      pursuit.holds(() => {
        this.leftRoom = undefined;
      });
    }
    const link = assign(new QvGameSvrFerrin(playerInfo, () => {}), { svrID, roomID });
    pursuit.holds(() => link.close());
    const then = (next: () => void): Done =>
      pursuit.whileOn((result: number) => {
        if (result === 0) next();
        else if (tries > 1) {
          const again = pursuit.whileOn(() => {
            link.close(); // or the server would tell on it that the player has come in elsewhere
            this.leaveLater(svrID, roomID, tries - 1);
          });
          platform.setTimeout(again, FAREWELL_WAIT);
        } else pursuit.giveUp();
      });
    const say = (msgId: number, request: QvStruct, next: () => void) =>
      link.sendFarewell(roomHead(msgId, msgtype.Request), request, then(next));
    const leave = () => say(gamesvr.MSGID_C2S_BZQ_LOGOUT, logout(), () => pursuit.giveUp());
    // Only who has come in can leave.
    const enter = () => say(gamesvr.MSGID_C2S_BZQ_LOGIN, makeLoginRequest(playerInfo, roomID, []), leave);
    link.connectWithRetry(then(enter), this.connectTries, (attempt) => this.addressOf(link, attempt));
  }

  /** The socket is open again: the player has to enter the room anew. */
  protected override onReconnectSucc(_url: string, times: number, _reason: number): void {
    const link = this.ferrinManager;
    if (!link) return;
    const { type, svrID, roomID } = link;
    link.setOfflineDelegate((reason) => this.onLinkOffline(reason));
    doDelayTask(0, () => {
      if (link !== this.ferrinManager || !link.isOpen()) return; // left, or lost again
      const entered: Done<LoginReply> = (result, loginRsp) => {
        if (result === 0) {
          this.reportReconnect();
          const { entering } = this;
          entering?.(result, loginRsp);
          const told = { type, times, loginRsp: entering ? undefined : loginRsp };
          this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC, told);
          return;
        }
        this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_FAIL, { type, times, loginRsp });
        if (roomOptions.isReconnectForever) this.reconnectNow();
      };
      this.enterGameRoom(svrID, roomID, entered, true);
    });
  }

  /** Asks for the match as it stands. */
  queryGameSvrInfo(done: Done = () => {}): number {
    return this.ferrinManager?.querySvrInfo(this.playerInfo.room.whileOn(done)) ?? -1;
  }

  // Sending

  sendMessageToServer(head: MessageHead, request: QvStruct, done?: Done, timeout?: number): number {
    return this.ferrinManager?.sendGameMessage(head, request, done, timeout) ?? -1;
  }

  sendPlainMessage<Answer extends QvStruct>(
    head: MessageHead,
    request: QvStruct,
    reply?: Reply<Answer>,
    done?: Done<Answer>,
  ): number {
    return this.ferrinManager?.sendPlainMessage(head, request, reply, done) ?? -1;
  }

  /** Who leaves the room hears nothing more. */
  protected sendRoomRequest(msgId: number, request: QvStruct, done?: Done, timeout?: number): number {
    const answered = done && this.playerInfo.room.whileOn(done);
    return this.sendMessageToServer(roomHead(msgId, msgtype.Request), request, answered, timeout);
  }

  protected sendFarewell(msgId: number, request: QvStruct, done?: Done): void {
    this.ferrinManager?.sendFarewell(roomHead(msgId, msgtype.Request), request, done);
  }

  protected sendRoomNotify(msgId: number, notice: QvStruct): number {
    return this.sendMessageToServer(roomHead(msgId, msgtype.Notify), notice);
  }
}

function logout(): QvStruct {
  const request = new gamesvr.CRequestLogoutBZQParaExt();
  request.LogoutReason.tvalue = gamesvr.LOGOUT_REASON.ELR_USER_EXIT;
  return request;
}

function roomHead(msgId: number, type: number): MessageHead {
  return makeHead(msgId, type, svrtype.FE_BRIMO_GAMESVR, msgSeq);
}
