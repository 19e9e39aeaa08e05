import * as gamesvr from '@/protocol/gamesvr';
import { BookRouteType, MsgHead, msgtype, QvLen, ReqBookRouter, RspBookRouter } from '@/protocol/heads';
import { msgid } from '@/protocol/msgid';
import { QvBuffer, QvStruct } from '@/records';
import { svrtype } from '@/records/svrtype';
import { FERRIN_TYPE, OFFLINE_REASON } from '../const/links';
import { QvRetException } from '../const/result';
import type { Done } from '../core/operations';
import { EVENT_ID } from '../event';
import { mirvo } from '../head/mirvo';
import { type PendingRequest, PendingRequests } from '../net/PendingRequests';
import {
  type ConnectHandlers,
  type LinkPlayer,
  type MessageHead,
  makeHead,
  QvFerrinConnection,
  type Reply,
} from '../net/QvFerrinConnection';
import type { QvMsgCacheBuffer } from '../net/QvMsgCacheBuffer';
import { netStateManager } from '../net/QvNetStateChecker';
import { platform } from '../platform';
import { SPEED_ID } from '../report/QvSpeedReport';
import { Heartbeat, helloInterval } from './Heartbeat';
import { replyClasses } from './replies';
import { unsolicited } from './unsolicited';

/** No login yet: frames are counted. */
const noPlayerId = -1;

/** Takes every message of its kind, whether it was asked for or not. */
// biome-ignore lint/suspicious/noExplicitAny: each message has a record of its own, which its taker knows
export type GameSvrMsgCallback = (record: any) => void;
export type MsgProcessDelegate = (msgId: number, record: QvStruct) => void;

/** A message inside a wrapper. */
interface Element {
  message: MessageHead;
  body: QvBuffer;
  end: number;
}

/** The link to one game server, for as long as the player is in one of its rooms. */
export class QvGameSvrFerrin extends QvFerrinConnection {
  /** By message id; they outlive the links. */
  private static readonly callbacks = new Map<number, GameSvrMsgCallback>();

  override readonly type = FERRIN_TYPE.gamesvr;
  protected override readonly connectSpeedId = SPEED_ID.ConnectToGameSvrFerrin;
  svrID = 0;
  roomID = 0;
  private playerID = noPlayerId;
  private inRoom = false;
  /** The message with which the player leaves a seat or the room, until it is answered. */
  private farewell: number | undefined;
  /** By message id: of two equal requests the later one gets the first answer. */
  private readonly roomRequests = new PendingRequests<PendingRequest>();
  private readonly heartbeat = new Heartbeat(
    () => this.sendHello(),
    () => this.onSilence(),
  );

  constructor(
    playerInfo: LinkPlayer,
    /** Takes the ms in which the server answers. */
    private readonly addSpeedSample: (delay: number) => void,
    private readonly msgProcessDelegate?: MsgProcessDelegate,
  ) {
    super(playerInfo);
  }

  static registerGameSvrMsgCallback(msgId: number, callback: GameSvrMsgCallback): void {
    QvGameSvrFerrin.callbacks.set(msgId, callback);
  }

  static unregisterGameSvrMsgCallback(msgId: number): void {
    if (!QvGameSvrFerrin.callbacks.delete(msgId)) mirvo.logger.debug(`no callback for message ${msgId}`);
  }

  override toString(): string {
    return `gamesvr.${this.svrID}.${this.roomID}-${this.url}`;
  }

  isInRoom(): boolean {
    return this.inRoom;
  }

  setIsInRoom(inRoom: boolean): void {
    this.inRoom = inRoom;
  }

  clearSvrInfo(): void {
    this.svrID = 0;
    this.roomID = 0;
    this.url = '';
    this.inRoom = false;
  }

  // The connection

  override connect(url: string, handlers?: ConnectHandlers): number {
    const result = super.connect(url, handlers);
    this.registerMsgCallback(msgid.ID_C2S_BOOK_ROUTE, (_link, buffer, position) => {
      const route = new RspBookRouter();
      route.safeDecodeFromBuffer(buffer, position);
      mirvo.logger.info(`route to server ${route.SvrID.tvalue}: ${route.ResultID.tvalue}`);
    });
    this.registerMsgCallback(gamesvr.MSGID_S2C_BZQ_WRAPPER_MESSAGE, (_link, buffer, position) =>
      this.onWrapper(buffer, position),
    );
    return result;
  }

  protected override onSocketOpen(): void {
    this.heartbeat.reset();
    this.sendBookRoute();
    super.onSocketOpen();
  }

  /** The gateway leads all later frames to this server. */
  private sendBookRoute(): void {
    const route = new ReqBookRouter().fill({
      Uin: this.playerInfo.uin,
      Time: seconds(),
      RouteType: BookRouteType.EBRT_SVRTYPE_SVRID_BOOK_ROUTE,
      SvrType: svrtype.FE_BRIMO_GAMESVR,
      SvrID: this.svrID,
    });
    this.sendGameMessage(requestHead(msgid.ID_C2S_BOOK_ROUTE, 43981), route);
  }

  override reset(): void {
    super.reset();
    this.heartbeat.stop();
    this.roomRequests.clear();
    this.farewell = undefined;
  }

  override onProcessWsOffline(reason: number): void {
    this.heartbeat.stop();
    super.onProcessWsOffline(reason);
  }

  override pauseSystem(cacheBuffer: QvMsgCacheBuffer): void {
    this.heartbeat.stop();
    super.pauseSystem(cacheBuffer);
  }

  override resumeSystem(): void {
    if (this.inRoom) this.heartbeat.resume();
    super.resumeSystem();
  }

  /** In a room also a dead link is checked, so that its loss is noticed. */
  override isNeedStartRequestTimer(): boolean {
    return (this.inRoom && this.svrID > 0 && netStateManager.isNetUsable()) || this.isOpen();
  }

  // Sending

  /** After the login the number tells who plays. */
  override allocCSHeadSeq(): number {
    return this.playerID >= 0 ? this.playerID : super.allocCSHeadSeq();
  }

  /** Sends to the game server, whose reply comes under the same message id; -1 when the link is closed. */
  sendGameMessage(
    head: MessageHead,
    request: QvStruct,
    done?: Done,
    timeout = this.requestTimeoutMs,
  ): number {
    if (this.checkNetworkState() !== 0) {
      done?.(QvRetException.NetIsNotConnectWhenSend);
      return -1;
    }
    const id = head.MsgID.tvalue;
    this.sendFrame({
      msgid: id,
      bytes: this.encodeFrame(this.allocCSHeadSeq(), head, request),
      sent: () => {
        if (!done) return;
        this.roomRequests.add(id, { msgid: id, reqMsg: request, reqtime: platform.now(), timeout, done });
      },
      fail: (result) => done?.(result),
    });
    return 0;
  }

  /** Leaves a seat or the room. What the server still tells before its answer is about what was left: nobody hears it. */
  sendFarewell(head: MessageHead, request: QvStruct, done?: Done): number {
    const id = head.MsgID.tvalue;
    this.farewell = id;
    return this.sendGameMessage(head, request, (result, reply) => {
      if (this.farewell === id) this.farewell = undefined;
      done?.(result, reply);
    });
  }

  /** Sends a message whose reply, if any, comes outside of the wrapper. */
  sendPlainMessage<Answer extends QvStruct>(
    head: MessageHead,
    request: QvStruct,
    reply?: Reply<Answer>,
    done?: Done<Answer>,
  ): number {
    return this.sendMessageToServer(head, request, reply, done);
  }

  /** Asks for the match as it stands. */
  querySvrInfo(done?: Done): number {
    const request = new gamesvr.CRequestSvrInfoBZQPara();
    request.InfoType.tvalue = gamesvr.SVRINFO_TYPE.ESIT_REPLAY_DETAIL;
    this.sendGameMessage(requestHead(gamesvr.MSGID_C2S_BZQ_GET_INFO, 0), request, done);
    return 0;
  }

  override notifyPendingRequestError(): void {
    super.notifyPendingRequestError();
    this.roomRequests.failAll(QvRetException.FerrinNetError);
  }

  override checkRequestTimeout(): void {
    super.checkRequestTimeout();
    const late = this.roomRequests.takeLate();
    if (late) this.failLate(late);
  }

  override clearPendingCallbacks(): void {
    super.clearPendingCallbacks();
    this.roomRequests.clear();
  }

  // Hellos

  private sendHello(): number {
    const hello = new gamesvr.CRequestHelloBZQPara();
    hello.Time.tvalue = seconds();
    return this.sendGameMessage(requestHead(gamesvr.MSGID_C2S_BZQ_HELLO, 12345), hello);
  }

  private onSilence(): void {
    const socket = this.getSocket();
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_GAMESVR_HELLO_TIMEOUT, this);
    if (socket === this.getSocket()) this.onProcessWsOffline(OFFLINE_REASON.HELLO_RSP_TIMEOUT);
  }

  // Receiving

  private onWrapper(buffer: QvBuffer, position: number): void {
    const count = new QvLen();
    const start = count.decodeFromBuffer(buffer, position);
    this.dispatchElements(buffer, start, count.Len.tvalue, false);
  }

  /** Everything that the game server sends comes in wrappers of one message or more. */
  dispatchElements(buffer: QvBuffer, position: number, count: number, isReplay: boolean): void {
    let at = position;
    for (let index = 0; index < count; index++) {
      const element = readElement(buffer, at);
      if (!element) {
        mirvo.logger.error(`element ${index} of ${count} is cut, the rest is dropped`);
        this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_PARSE_RECV_MSG_FAIL, buffer);
        return;
      }
      const cache = this.getCacheBuffer();
      if (!isReplay && cache && (cache.isPaused || cache.isReplaying)) {
        cache.cacheGameMsg(this, QvBuffer.fromUint8Array(buffer.getToUint8Array(at, element.end - at)));
        this.lookAtCached(element.message.MsgID.tvalue);
      } else this.dispatchElement(element);
      at = element.end;
    }
  }

  /** The end of the session counts at once, also while everything else waits. */
  private lookAtCached(msgId: number): void {
    if (msgId !== gamesvr.MSGID_C2S_BZQ_LOGOUT) return;
    if (!this.roomRequests.get(msgId)) {
      this.heartbeat.stop();
      this.setKicked(true);
    }
    this.inRoom = false;
  }

  private dispatchElement({ message, body }: Element): void {
    const id = message.MsgID.tvalue;
    if (id === gamesvr.MSGID_C2S_BZQ_LOGOUT) this.heartbeat.stop();
    else this.heartbeat.resume();
    const isNotice = id !== gamesvr.MSGID_C2S_BZQ_LOGOUT && !this.roomRequests.get(id);
    if (this.farewell !== undefined && isNotice) return;

    const recordClass = replyClasses.get(id);
    if (!recordClass) {
      mirvo.logger.info(`the link does not know message ${id}`);
      const data = { msgid: id, buffer: body, pos: 0 };
      this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_GAMESVR_RSP_ID_NOT_SUPPORT, data);
      return;
    }
    const record = new recordClass();
    const request = this.roomRequests.take(id);
    if (record.safeDecodeFromBuffer(body, 0) === undefined) {
      this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_PARSE_RECV_MSG_FAIL, body);
      request?.done(QvRetException.RecvMsgParseFail);
      return;
    }
    this.msgProcessDelegate?.(id, record);
    if (record instanceof gamesvr.CResponseLoginBZQPara) this.onLogin(record.PlayerID.tvalue);
    if (id === gamesvr.MSGID_C2S_BZQ_HELLO) this.addSpeedSample(this.heartbeat.answered());
    if (request) {
      if (id === gamesvr.MSGID_C2S_BZQ_PLAY) this.addSpeedSample(platform.now() - request.reqtime);
      request.done(0, record);
    } else unsolicited.get(id)?.(this, record);
    QvGameSvrFerrin.callbacks.get(id)?.(record);
  }

  /** Whatever the answer says: whether the player is in, the owner decides. */
  private onLogin(playerId: number): void {
    this.playerID = playerId;
    this.heartbeat.resume(helloInterval);
    this.inRoom = true;
  }
}

/** The length before each element says nothing that the two behind it do not. */
function readElement(buffer: QvBuffer, position: number): Element | undefined {
  const [skipped, message, length] = [new QvLen(), new MsgHead(), new QvLen()];
  const start = position + skipped.getCurrentSize() + message.getCurrentSize() + length.getCurrentSize();
  if (start > buffer.getByteLength()) return undefined;
  QvStruct.decodeStructsFromBuffer(buffer, position, skipped, message, length);
  const size = length.Len.tvalue - length.getCurrentSize();
  const end = start + size;
  if (size < 0 || end > buffer.getByteLength()) return undefined;
  // A buffer of its own: what is cut short must not read on in the next element.
  return { message, body: QvBuffer.fromUint8Array(buffer.getToUint8Array(start, size)), end };
}

function requestHead(msgId: number, msgSeq: number): MessageHead {
  return makeHead(msgId, msgtype.Request, svrtype.FE_BRIMO_GAMESVR, msgSeq);
}

function seconds(): number {
  return Math.floor(platform.now() / 1000);
}
