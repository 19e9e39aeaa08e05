import { type BodyKey, buildFrame, CipherFault, type Frame, openFrame } from '@/protocol/frame';
import { CSHead, MsgHead, msgtype, SIGType } from '@/protocol/heads';
import { msgid } from '@/protocol/msgid';
import { QvBuffer, type QvStruct, type StructClass } from '@/records';
import { FERRIN_TYPE, type FerrinType, WS_READY_STATE } from '../const/links';
import { QvRetException } from '../const/result';
import type { Done } from '../core/operations';
import { EVENT_ID, eventManager, QvEvt } from '../event';
import { QvCurrentContextIsEngineNative } from '../head/environment';
import { mirvo } from '../head/mirvo';
import { platform, type Socket } from '../platform';
import { QvIntervalTask } from '../util/QvTimer';
import { toGatewayUrl } from './createWebSocket';
import { type PendingRequest, PendingRequests } from './PendingRequests';
import { type QueuedFrame, SenderQueue } from './SenderQueue';

const defaultMsgSeq = 1000;
/** The queue hands over a frame only while the socket holds at most so many unsent bytes. */
const maxBufferedAmount = 0;
const sendInterval = 50;
/** The frame head cannot count further. */
const longestFrame = 32767;

/** What a link reads of the player for every frame. */
export interface LinkPlayer {
  readonly uin: number;
  readonly dialogID: number;
  /** The ticket and the body key of the login. */
  readonly authSTByteArray?: ArrayLike<number>;
  readonly encKeyByteArray?: BodyKey;
}

export type MessageHead = InstanceType<typeof MsgHead>;

/** What takes the reply: a record, or the class of a new one. */
export type Reply<Answer extends QvStruct> = Answer | StructClass<Answer>;

/** Takes every message of its id that arrives; `hasReqcb` when a request of this client asked for it. */
export type MsgCallback = (
  // biome-ignore lint/suspicious/noExplicitAny: every caller knows its kind of link
  link: any,
  buffer: QvBuffer,
  position: number,
  info: { hasReqcb: boolean },
) => unknown;

interface SentRequest extends PendingRequest {
  response: Reply<QvStruct>;
}

/** What links do unless they are told otherwise. */
export const linkDefaults = {
  /** Off while the published addresses lead to the test servers. */
  isNeedCrypt: true,
};

/** The number of the frame built last, on any link. */
let lastCSHeadSeq = 0;

/**
 * What travels on a link: frames out, at once or one after the other, and frames in, each to the request that
 * asked for it or to whoever has registered for its kind.
 */
export abstract class QvFerrinTraffic {
  readonly type: FerrinType = FERRIN_TYPE.hall;
  /** How long a request waits for its reply, in ms. */
  requestTimeoutMs = 10000;
  /** The links of a web page send at once, those of the Android application a frame at a time. */
  isDirectSend = !QvCurrentContextIsEngineNative();
  /** Frames carry the ticket of the login. */
  isNeedSt = true;
  private cryptMode: boolean | undefined;

  /** The last address. */
  url = '';
  protected socket: Socket | undefined;
  /** Somebody is bringing the link back: a send that fails starts no second attempt. */
  connecting = false;
  protected csHeadSeqCounter = 1;
  protected readonly pendingRequests = new PendingRequests<SentRequest>();
  private readonly senderQueue = new SenderQueue();
  /** Runs while the link is open and frames wait. */
  protected readonly sendTimer = new QvIntervalTask('Ferrin-msgSend', sendInterval, () =>
    this.sendQueuedFrame(),
  );
  protected readonly msgCallbacks = new Map<number, MsgCallback>();
  protected sendErrorDelegate: (() => void) | undefined;
  protected requestTimeoutDelegate: ((msgId: number) => void) | undefined;

  constructor(readonly playerInfo: LinkPlayer) {
    this.sendTimer.onTaskBeforeStopRunning = () => this.senderQueue.flush();
  }

  abstract toString(): string;

  fireEvent(eventId: number, data: unknown): void {
    eventManager.fireEvent(this, new QvEvt(eventId, data), this.type);
  }

  getSocket(): Socket | undefined {
    return this.socket;
  }

  getReadyState(): number | undefined {
    return this.socket?.readyState;
  }

  isOpen(): boolean {
    return this.getReadyState() === WS_READY_STATE.OPEN;
  }

  /** 0 when the link is open. */
  checkNetworkState(): number {
    if (this.isOpen()) return 0;
    mirvo.logger.info(`${this} is not open`);
    return QvRetException.NetIsNotConnectWhenSend;
  }

  /** Called when a send finds the link closed and nobody opening it. */
  setSendErrorDelegate(work?: () => void): void {
    this.sendErrorDelegate = work;
  }

  setRequestTimeoutDelegate(work?: (msgId: number) => void): void {
    this.requestTimeoutDelegate = work;
  }

  // How frames are protected

  get isNeedCrypt(): boolean {
    return this.cryptMode ?? linkDefaults.isNeedCrypt;
  }

  /** Frames without a ticket, in clear. */
  setPlainMode(): void {
    this.isNeedSt = false;
    this.cryptMode = false;
  }

  setNormalEncryptMode(): void {
    this.isNeedSt = true;
    this.cryptMode = true;
  }

  /** A ticket opens the player's account: in clear it travels only where nobody can read along. */
  private bodyKey(): BodyKey | undefined {
    const isCiphered = this.isNeedCrypt || (this.isNeedSt && !isPrivate(toGatewayUrl(this.url)));
    return isCiphered ? (this.playerInfo.encKeyByteArray ?? []) : undefined;
  }

  // Sending

  /** Sends a request under a head that the link fills. */
  sendRequest<Answer extends QvStruct>(
    msgId: number,
    serverType: number,
    request: QvStruct,
    response?: Reply<Answer>,
    done?: Done<Answer>,
  ): number {
    const head = makeHead(msgId, msgtype.Request, serverType);
    return this.sendMessageToServer(head, request, response, done);
  }

  /** Sends a message that nobody answers. */
  sendNotify(msgId: number, serverType: number, message: QvStruct): number {
    return this.sendMessageToServer(makeHead(msgId, msgtype.Notify, serverType), message);
  }

  /**
   * Gives 0 when the frame is on its way, -1 when the link is not open: then the caller hears of it before this
   * returns. With a cache time, in ms, the frame waits so long for the link instead.
   */
  sendMessageToServer<Answer extends QvStruct>(
    head: MessageHead,
    request: QvStruct,
    response?: Reply<Answer>,
    done?: Done<Answer>,
    cacheTime = 0,
  ): number {
    const isOpen = this.checkNetworkState() === 0;
    if (!isOpen && cacheTime <= 0) {
      this.refuse(head, done);
      return -1;
    }
    const seq = this.allocCSHeadSeq();
    const msgId = head.MsgID.tvalue;
    const frame: QueuedFrame = {
      msgid: msgId,
      bytes: this.encodeFrame(seq, head, request),
      sent: () => {
        if (response && done) this.pendingRequests.add(seq, this.pending(msgId, request, response, done));
      },
      fail: (result) => done?.(result),
    };
    if (isOpen) this.sendFrame(frame);
    else this.senderQueue.push(frame, cacheTime);
    return isOpen ? 0 : -1;
  }

  private refuse(head: MessageHead, done: Done | undefined): void {
    mirvo.logger.info(`message ${head.MsgID.tvalue} finds ${this} closed`);
    done?.(QvRetException.NetIsNotConnectWhenSend);
    if (this.connecting) mirvo.logger.info(`${this} is being opened already`);
    else this.sendErrorDelegate?.();
  }

  protected encodeFrame(seq: number, message: MessageHead, body: QvStruct): Uint8Array<ArrayBuffer> {
    const { uin, dialogID, authSTByteArray = [] } = this.playerInfo;
    const head = new CSHead().fill({ Ver: 1, Seq: seq, DialogID: dialogID, Uin: uin });
    if (this.isNeedSt) {
      head.setSigType(SIGType.BRIMOGAME);
      head.Option.tvalue = authSTByteArray;
    }
    lastCSHeadSeq = seq;
    const frame = buildFrame(head, message, body, this.bodyKey());
    if (frame.length > longestFrame)
      mirvo.logger.warn(`a frame of ${frame.length} bytes is too long to say so`);
    return frame;
  }

  /** At once, or when its turn comes. */
  protected sendFrame(frame: QueuedFrame): void {
    if (this.isDirectSend) {
      this.sendNow(frame);
      return;
    }
    this.senderQueue.push(frame);
    this.resumeSendTimer();
  }

  protected resumeSendTimer(): void {
    if (this.senderQueue.length > 0 && !this.sendTimer.isTaskRunning()) this.sendTimer.resume();
  }

  private sendNow(frame: QueuedFrame): void {
    this.socket?.send(frame.bytes);
    frame.sent();
    const data = { ferrin: this, msgid: frame.msgid, buffer: frame.bytes };
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_SEND, data);
  }

  /** One frame at a time, and only when the one before has left the device. */
  private sendQueuedFrame(): void {
    const waiting = this.socket?.bufferedAmount ?? 0;
    if (!this.isOpen()) {
      mirvo.logger.warn(`${this} is not open, ${this.senderQueue.length} frames wait`);
      return;
    }
    if (waiting > maxBufferedAmount) {
      mirvo.logger.info(`found network is crowded for bufferedAmount: ${waiting}`);
      return;
    }
    const frame = this.senderQueue.shift();
    if (this.senderQueue.length === 0) this.sendTimer.stop(true);
    if (frame) this.sendNow(frame);
  }

  // Sequence numbers

  /** The number of the next frame. */
  allocCSHeadSeq(): number {
    return this.nextCSHeadSeq();
  }

  nextCSHeadSeq(): number {
    return ++this.csHeadSeqCounter;
  }

  /** Right after a send: the number of its frame. */
  getLastCSHeadSeq(): number {
    return lastCSHeadSeq;
  }

  // Waiting for replies

  private pending(msgid: number, reqMsg: QvStruct, response: Reply<QvStruct>, done: Done): SentRequest {
    return { msgid, reqMsg, reqtime: platform.now(), timeout: this.requestTimeoutMs, done, response };
  }

  /** Answers a request whose time is over. The others follow at the next checks. */
  checkRequestTimeout(): void {
    const late = this.pendingRequests.takeLate();
    if (!late) return;
    this.failLate(late);
    this.requestTimeoutDelegate?.(late.msgid);
  }

  protected failLate({ msgid, reqMsg, done }: PendingRequest): void {
    mirvo.logger.warn(`message ${msgid} got no answer on ${this}`);
    done(QvRetException.ReqMsgWaitRspTimeout);
    this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_RSP_MSG_IS_TIMEOUT, { msgid, reqMsg });
  }

  /** The link is lost: nobody will answer those that wait. */
  notifyPendingRequestError(): void {
    this.pendingRequests.failAll(QvRetException.FerrinNetError);
  }

  clearPendingCallbacks(): void {
    mirvo.logger.info(`forget ${this.pendingRequests.size} pending requests`);
    this.pendingRequests.clear();
  }

  // Receiving

  /** Takes all messages of an id, or with a number only those that answer the request of that number. */
  registerMsgCallback(msgId: number, callback: MsgCallback, seq?: number): void {
    mirvo.logger.info(`register callback for message ${msgId}`);
    this.msgCallbacks.set(getMsgCallbackKey(msgId, seq), callback);
  }

  unregisterMsgCallback(msgId: number, seq?: number): void {
    mirvo.logger.info(`unregister callback for message ${msgId}`);
    this.msgCallbacks.delete(getMsgCallbackKey(msgId, seq));
  }

  protected onSocketMessage({ data }: { data: unknown }): void {
    if (data instanceof ArrayBuffer) this.dispatchRecvBuffer(data);
    else mirvo.logger.warn(`${this} drops a message that is not bytes`);
  }

  dispatchRecvBuffer(block: ArrayBuffer, _isReplay = false): void {
    const received = new QvBuffer(block);
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_RECV, received);
    const frame = this.decodeRecvFrame(received);
    if (!frame) {
      mirvo.logger.error('fail to decode msg buffer');
      return;
    }
    const { head, message, buffer, position } = frame;
    const [seq, msgId] = [head.Seq.tvalue, message.MsgID.tvalue];
    const request = this.pendingRequests.get(seq);
    if (request && !this.answer(seq, request, frame)) return;
    const callback = this.msgCallbacks.get(getMsgCallbackKey(msgId, seq));
    callback?.(this, buffer, position, { hasReqcb: request !== undefined });
    if (request || callback) return;
    const data = { msgid: msgId, cshead: head, msghead: message, buffer, pos: position };
    this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_NOTIFY_MSG_IS_NOT_HANDLE, data);
  }

  /** Whether the frame held the reply. */
  private answer(seq: number, request: SentRequest, { message, buffer, position }: Frame): boolean {
    const msgId = message.MsgID.tvalue;
    if (msgId !== request.msgid) {
      mirvo.logger.warn(`frame ${seq} should answer message ${request.msgid}, not ${msgId}`);
      return false;
    }
    this.pendingRequests.take(seq);
    mirvo.logger.info(`message ${msgId} was answered in ${platform.now() - request.reqtime} ms`);
    const { response } = request;
    const answer = typeof response === 'function' ? new response() : response;
    try {
      // Read as a record of zeros it would be a success.
      const isEmpty = position >= buffer.getByteLength() && answer.getCurrentSize() > 0;
      if (isEmpty) throw new Error('the service has failed');
      answer.decodeFromBuffer(buffer, position);
    } catch (error) {
      mirvo.logger.error(`cannot read the answer to message ${msgId}: ${error}`);
      request.done(QvRetException.RecvMsgParseFail);
      this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_PARSE_RECV_MSG_FAIL, buffer);
      return false;
    }
    request.done(0, answer);
    return true;
  }

  /** Anybody may send anything: what is no frame is dropped. */
  private decodeRecvFrame(received: QvBuffer): Frame | undefined {
    let frame: Frame;
    try {
      frame = openFrame(received, () => this.playerInfo.encKeyByteArray);
    } catch (error) {
      mirvo.logger.error(`${this} received no frame: ${error}`);
      if (error instanceof CipherFault) {
        this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_DECRYPT_RECV_MSG_FAIL, error.cipher);
      } else this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_PARSE_RECV_MSG_FAIL, received);
      return undefined;
    }
    const { head, message, buffer, position } = frame;
    const data = { msgid: message.MsgID.tvalue, csHeadSeq: head.Seq.tvalue, buffer, pos: position };
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_MSG_IS_RECV, data);
    return frame;
  }
}

/** The head of a message to a server of that kind. Replies are not matched by `msgSeq`. */
export function makeHead(
  msgId: number,
  type: number,
  serverType: number,
  msgSeq = defaultMsgSeq,
): MessageHead {
  return new MsgHead().fill({ MsgID: msgId, MsgType: type, MsgSeq: msgSeq, DstFE: serverType });
}

/** The answer to a request for mail comes in several frames, all under its number: two boxes stay apart. */
export function getMsgCallbackKey(msgId: number, seq?: number): number {
  return msgId === msgid.ID_C2S_FETCH_MSG && seq !== undefined ? 100 * msgId + seq : msgId;
}

function isPrivate(url: string): boolean {
  return /^wss:|^ws:\/\/(localhost|127\.0\.0\.1|\[::1\])([:/]|$)/.test(url);
}
