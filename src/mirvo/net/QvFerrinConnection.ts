import { randomInt } from '@/base/random';
import { OLD_TICKET } from '@/protocol/frame';
import { FERRIN_TYPE, OFFLINE_REASON, WS_READY_STATE } from '../const/links';
import { QvRetException } from '../const/result';
import { EVENT_ID, eventManager, type QvEventCallback } from '../event';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { SPEED_ID, spc } from '../report/QvSpeedReport';
import { QvDelayTask, QvIntervalTask } from '../util/QvTimer';
import { getWsCloseReason } from './closeReasons';
import { createWebSocket } from './createWebSocket';
import { type LinkPlayer, QvFerrinTraffic } from './QvFerrinTraffic';
import type { QvMsgCacheBuffer } from './QvMsgCacheBuffer';
import { netStateManager } from './QvNetStateChecker';

export * from './QvFerrinTraffic';

const requestCheckInterval = 500;
/** In ms from one check to the next: after more the device has slept. */
const sleepBegins = 5000;
const networkWait = 3000;

/** Told of one attempt to open a socket; the first and the last exclude each other. */
export interface ConnectHandlers {
  onOpen?(link: QvFerrinConnection): void;
  onError?(link: QvFerrinConnection): void;
  onClose?(link: QvFerrinConnection, event: { code?: number }): void;
  onConnectTimeout?(link: QvFerrinConnection): void;
}

/**
 * One link to the gateway. It keeps each request until its answer, and tells its owner when the link is lost;
 * it never opens itself again.
 */
export class QvFerrinConnection extends QvFerrinTraffic {
  protected readonly connectSpeedId: number = SPEED_ID.ConnectToHallFerrin;
  /** How long a try waits for the socket to open, in ms. */
  connectTimeout = 6000;
  private handlers: ConnectHandlers = {};
  /** Grows whenever the owner closes or opens the link; what began before must then leave it alone. */
  private turn = 0;
  private kicked = false;
  inInterrupt = false;
  private interruptDeadline = 0;
  private isInPauseState = false;
  private cacheBuffer: QvMsgCacheBuffer | undefined;

  private netStateListener: QvEventCallback | undefined;
  private offlineDelegate: ((reason: number) => void) | undefined;
  private oldTicketDelegate: (() => void) | undefined;
  private readonly requestTimer: QvIntervalTask;
  private lastCheck = 0;
  private readonly connectTask = new QvDelayTask('ConnectFerrinTimeoutCheckTask');
  private readonly networkWaitTask = new QvDelayTask('WaitHallReconnect');

  constructor(playerInfo: LinkPlayer) {
    super(playerInfo);
    this.requestTimer = new QvIntervalTask('Ferrin-reqTimeout', requestCheckInterval, () =>
      this.onRequestTimerTick(),
    );
    this.requestTimer.onTaskBeforeStopRunning = () => this.notifyPendingRequestError();
  }

  override toString(): string {
    return `hallferrin-${this.url}`;
  }

  isConnecting(): boolean {
    return this.connecting;
  }

  /** The server has ended the session: nobody shall open the link again. */
  setKicked(kicked: boolean): void {
    this.kicked = kicked;
  }

  isKicked(): boolean {
    return this.kicked;
  }

  // What the owner is told

  setOfflineDelegate(work?: (reason: number) => void): void {
    this.offlineDelegate = work;
  }

  /** Called when the gateway refuses the player's ticket. No other link can be opened with it. */
  setOldTicketDelegate(work?: () => void): void {
    this.oldTicketDelegate = work;
  }

  // Opening

  /** Opens a socket in place of the present one, whose requests are answered with their failure. */
  connect(url: string, handlers: ConnectHandlers = {}): number {
    if (this.url) mirvo.logger.info(`connect from ${this.url} to ${url}`);
    this.url = url;
    const { turn } = this;
    this.cleanupNetworkState();
    this.stopTimerTasks();
    if (turn !== this.turn) return 0; // one of those requests has closed the link
    this.cleanupNetworkState();

    this.handlers = handlers;
    this.connectTask.resume(this.connectTimeout, () => this.onConnectTimeout());
    const socket = createWebSocket(url);
    if (!socket) return 0;
    socket.onopen = () => this.onSocketOpen();
    socket.onclose = (event) => this.onSocketClose(event);
    socket.onmessage = (event) => this.onSocketMessage(event);
    socket.onerror = () => this.onSocketError();
    this.socket = socket;
    return 0;
  }

  /** Connects after a random time, so that many clients do not come at once. */
  delayConnect(url: string, handlers: ConnectHandlers, maxDelay = 50): void {
    const { turn } = this;
    const connect = () => turn === this.turn && this.connect(url, handlers);
    platform.setTimeout(connect, randomInt(0, maxDelay));
  }

  /**
   * Tries one address after the other, in all one less than `maxTries`, but at least one. A hall link waits for
   * the network without counting.
   */
  connectWithRetry(
    done: ((result: number, url?: string, attempt?: number) => void) | undefined,
    maxTries: number,
    addressOf: (attempt: number, previousUrl?: string) => string,
    onOpen?: (url: string, attempt: number) => void,
    onRetry?: (attempt: number, url: string, previousUrl: string) => void,
  ): this {
    this.abandonConnect();
    this.connecting = true;
    const { turn } = this;
    spc.speedCheckStart(this.connectSpeedId);

    const open = (url: string, attempt: number) => {
      mirvo.logger.info(`try ${attempt} to connect to ${url}`);
      this.connect(url, {
        onOpen: () => succeed(url, attempt),
        onConnectTimeout: () => fail(url, attempt),
      });
    };
    const succeed = (url: string, attempt: number) => {
      this.connecting = false;
      onOpen?.(url, attempt);
      spc.speedCheckEnd(this.connectSpeedId);
      done?.(0, url, attempt);
    };
    const fail = (url: string, attempt: number) => {
      if (turn !== this.turn) return;
      mirvo.logger.info(`try ${attempt} to connect to ${url} failed`);
      if (this.type === FERRIN_TYPE.hall && !netStateManager.isNetUsable()) {
        mirvo.logger.info(`no network, wait ${networkWait} ms`);
        this.networkWaitTask.resume(networkWait, () => fail(url, attempt));
        return;
      }
      const next = attempt + 1;
      if (next >= maxTries) {
        this.connecting = false;
        mirvo.logger.warn(`${this} cannot be opened, ${attempt} tries`);
        done?.(QvRetException.ConnectToFerrinTimeout);
        return;
      }
      const nextUrl = addressOf(next, url);
      onRetry?.(next, nextUrl, url);
      if (turn === this.turn) open(nextUrl, next);
    };
    open(addressOf(1), 1);
    return this;
  }

  /** Gives up an attempt to open the link; nobody hears of its end. */
  stopPendingConnect(): void {
    if (!this.connecting) {
      mirvo.logger.info(`${this} is not connecting`);
      return;
    }
    mirvo.logger.info(`stop connecting ${this}`);
    this.abandonConnect();
    this.cleanupNetworkState();
  }

  private abandonConnect(): void {
    this.turn++;
    this.connecting = false;
    this.connectTask.stop();
    this.networkWaitTask.stop();
  }

  protected onSocketOpen(): void {
    mirvo.logger.info(`${this} is open`);
    this.kicked = false;
    this.connectTask.stop();
    this.resumeTimerTasks();
    this.listenToNetwork(true);
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_OPEN, { ferrin: this });
    const { onOpen } = this.handlers;
    this.handlers = { ...this.handlers, onOpen: undefined, onConnectTimeout: undefined };
    onOpen?.(this);
  }

  /** A socket that is given up must not open later on, unknown to anybody. */
  private onConnectTimeout(): void {
    mirvo.logger.warn(`${this} did not open in ${this.connectTimeout} ms`);
    this.cleanupNetworkState();
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_TIMEOUT, { ferrin: this });
    const { onConnectTimeout } = this.handlers;
    this.handlers = { ...this.handlers, onOpen: undefined, onConnectTimeout: undefined };
    onConnectTimeout?.(this);
  }

  // Closing and losing the link

  /** Closes the link for its owner. Requests that wait are not answered; frames that wait to be sent are. */
  close(callback?: () => void): number {
    mirvo.logger.info(`close ${this}`);
    this.listenToNetwork(false);
    const wasOpened = this.socket !== undefined;
    this.abandonConnect();
    if (wasOpened) {
      this.cleanupNetworkState();
      this.reset();
      this.stopTimerTasks();
    } else {
      mirvo.logger.warn(`${this} has no socket to close`);
    }
    callback?.();
    return 0;
  }

  /** Forgets everything that belongs to one connection. */
  reset(): void {
    this.handlers = {};
    this.socket = undefined;
    if (this.type !== FERRIN_TYPE.hall) {
      this.offlineDelegate = undefined;
      this.sendErrorDelegate = undefined;
    }
    this.csHeadSeqCounter = 1;
    this.pendingRequests.clear();
    this.msgCallbacks.clear();
  }

  /** Lets go of the socket and closes it. */
  cleanupNetworkState(): void {
    this.listenToNetwork(false);
    const { socket } = this;
    if (!socket) return;
    this.socket = undefined;
    socket.onopen = socket.onclose = socket.onmessage = socket.onerror = null;
    if (socket.readyState < WS_READY_STATE.CLOSING) socket.close();
  }

  /** The link is lost: whoever waits hears of it, and the owner brings it back. */
  onProcessWsOffline(reason: number): void {
    mirvo.logger.info(`${this} goes offline, reason ${reason}`);
    this.abandonConnect();
    this.cleanupNetworkState();
    // Those who are answered now may try again: that must not open the link twice.
    this.connecting = true;
    const { turn } = this;
    this.stopTimerTasks();
    if (this.kicked) mirvo.logger.info(`${this} was ended by the server, no reconnect`);
    else this.fireOffline(reason);
    if (turn !== this.turn) return; // meanwhile somebody has closed the link, or opens it
    this.connecting = false;
    if (!this.kicked) this.offlineDelegate?.(reason);
  }

  private fireOffline(reason: number): void {
    const data = { ferrin: this, ferrinType: this.type, reason };
    this.fireEvent(EVENT_ID.EVENT_ID_EXCEPTION_FERRIN_IS_OFFLINE, data);
  }

  /** The next request check finds the link closed and takes it from there. */
  private onSocketClose(event: { code?: number }): void {
    const { code } = event;
    const reason = code === undefined ? 'unknown' : getWsCloseReason(code);
    mirvo.logger.warn(`${this} was closed: ${code ?? 'no code'} ${reason}`);
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_CLOSE, { code, reason });
    this.handlers.onClose?.(this, event);
    if (code !== OLD_TICKET) return;
    this.kicked = true;
    this.oldTicketDelegate?.();
  }

  private onSocketError(): void {
    mirvo.logger.error(`${this} has an error`);
    const data = { ferrin: this, code: -1, msg: 'websocket on error' };
    this.fireEvent(EVENT_ID.EVENT_ID_INNER_FERRIN_CONNECT_ERROR, data);
    this.handlers.onError?.(this);
  }

  /** No link survives a change of the network. */
  private listenToNetwork(isOn: boolean): void {
    const id = EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED;
    if (this.netStateListener) eventManager.removeListener(id, this.netStateListener);
    this.netStateListener = isOn
      ? eventManager.addListener(id, () => this.onProcessWsOffline(OFFLINE_REASON.HW_NET_IS_CHANGED), this)
      : undefined;
  }

  // Background and pause

  /** The application goes to the background. With a delay the link outlives a return within it, in ms. */
  enterInterrupt(delay?: number): void {
    if (this.inInterrupt) {
      mirvo.logger.error(`${this} is interrupted already`);
      return;
    }
    this.inInterrupt = true;
    this.interruptDeadline = platform.now() + (delay ?? 0);
    mirvo.logger.info(`interrupt ${this} until ${this.interruptDeadline}`);
    if (delay === 0) this.close();
  }

  /** The application is back. A socket may look alive after a long rest and be dead. */
  leaveInterrupt(): void {
    if (!this.inInterrupt) {
      mirvo.logger.error(`${this} is not interrupted`);
      return;
    }
    this.inInterrupt = false;
    if (platform.now() > this.interruptDeadline) this.onProcessWsOffline(OFFLINE_REASON.PLAY_DO_RECONNECT);
    this.interruptDeadline = 0;
  }

  /** Requests wait as long as the pause lasts. Except on a hall link, what arrives goes to the cache. */
  pauseSystem(cacheBuffer: QvMsgCacheBuffer): void {
    if (this.type !== FERRIN_TYPE.hall) {
      this.isInPauseState = true;
      this.cacheBuffer = cacheBuffer;
    }
    this.requestTimer.stop(true);
    mirvo.logger.info(`pause ${this}`);
  }

  resumeSystem(): void {
    if (this.type !== FERRIN_TYPE.hall) {
      this.isInPauseState = false;
      this.cacheBuffer = undefined;
    }
    if (this.isNeedStartRequestTimer()) this.requestTimer.resume(0, true);
    mirvo.logger.info(`resume ${this}`);
  }

  isNeedStartRequestTimer(): boolean {
    return this.isOpen();
  }

  getCacheBuffer(): QvMsgCacheBuffer | undefined {
    return this.cacheBuffer;
  }

  private onRequestTimerTick(): void {
    const now = platform.now();
    const hasSlept = now - this.lastCheck > sleepBegins;
    this.lastCheck = now;
    if (this.checkNetworkState() !== 0) this.onProcessWsOffline(QvRetException.NetIsNotConnectWhenSend);
    // Who wakes first reads what has come meanwhile, and looks after his links.
    else if (!hasSlept) this.checkRequestTimeout();
  }

  resumeTimerTasks(): void {
    if (!this.isInPauseState) this.requestTimer.resume();
    this.resumeSendTimer();
  }

  /** Whatever waits for these timers is answered. */
  stopTimerTasks(): void {
    this.requestTimer.stop();
    this.sendTimer.stop();
  }
}
