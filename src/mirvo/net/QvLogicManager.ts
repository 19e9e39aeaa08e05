import { FERRIN_TYPE, OFFLINE_REASON } from '../const/links';
import { QvRetException } from '../const/result';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, eventManager, QvEvt } from '../event';
import { mirvo } from '../head/mirvo';
import { QvPlatAPI } from '../report/QvPlatAPI';
import type { QvJsIniConfigFile } from '../storage/QvJsIniConfigFile';
import { QvDelayTask } from '../util/QvTimer';
import type { QvFerrinConnection } from './QvFerrinConnection';
import type { QvMsgCacheBuffer } from './QvMsgCacheBuffer';
import { netStateManager } from './QvNetStateChecker';

/** The wait before the next look at the network, while there is none. */
const reconnectWait = 3000;

/** Told how an attempt to bring the link back has ended; 0 when it is back. */
export type ReconnectCallback = (result: number) => void;

/** What is counted when the link is lost, when it is back, and when it stays away. */
interface Attributes {
  offline: number;
  succ: number;
  fail: number;
}

/** Owns one link for the whole run, and brings it back when it is lost. */
export abstract class QvLogicManager<Link extends QvFerrinConnection> {
  /** The present link, also after it was closed. */
  ferrinManager: Link | undefined;
  /** A link is tried once less. */
  readonly connectTries = 10;
  readonly reconnectTries = 10;
  protected abstract readonly attributes: Attributes;
  private readonly reports: QvPlatAPI;
  private readonly retryTask = new QvDelayTask('RetryConnectDelayTask');
  private reconnectCallbacks: ReconnectCallback[] = [];

  constructor(
    readonly playerInfo: QvPlayer,
    readonly mirvocfg: QvJsIniConfigFile,
  ) {
    this.reports = new QvPlatAPI(playerInfo);
  }

  abstract toString(): string;
  /** Makes a new link in place of the present one. */
  abstract createLink(): Link;
  /** The address of a try, the first of which is 1. */
  protected abstract reconnectUrl(link: Link, attempt: number): string;

  protected onReconnectFail(_url: string | undefined, _times: number, _reason: number): void {
    this.reports.attrUpLoad(this.attributes.fail);
  }

  protected onReconnectSucc(_url: string, times: number, _reason: number): void {
    this.reportReconnect();
    const type = this.ferrinManager?.type;
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_SUCC, { type, times, loginRsp: undefined });
  }

  protected reportReconnect(): void {
    this.reports.attrUpLoad(this.attributes.succ);
  }

  protected fireEvent(eventId: number, data: unknown): void {
    eventManager.fireEvent(this, new QvEvt(eventId, data));
  }

  pause(cacheBuffer: QvMsgCacheBuffer): void {
    this.ferrinManager?.pauseSystem(cacheBuffer);
  }

  resume(): void {
    this.ferrinManager?.resumeSystem();
  }

  /** Forgets the requests that wait, unanswered. */
  clearPending(): void {
    this.ferrinManager?.clearPendingCallbacks();
  }

  closeLink(): void {
    this.retryTask.stop();
    if (!this.ferrinManager) return;
    mirvo.logger.info(`${this} closes its link`);
    this.ferrinManager.close();
  }

  // Bringing the link back

  reconnectNow(callback?: ReconnectCallback): void {
    mirvo.logger.info(`${this} reconnects now`);
    if (callback) this.reconnectCallbacks.push(callback);
    this.reconnectLoop(OFFLINE_REASON.PLAY_DO_RECONNECT);
  }

  /** The link tells that it is lost. */
  protected onLinkOffline(reason: number): void {
    mirvo.logger.info(`${this} is offline, reason ${reason}`);
    this.reports.attrUpLoad(this.attributes.offline);
    this.reconnectLoop(reason);
  }

  /** Whoever waits for the link hears nothing more. */
  stopReconnect(): void {
    if (this.retryTask.stop()) mirvo.logger.info(`${this} waits no longer for the network`);
    this.reconnectCallbacks = [];
    this.ferrinManager?.stopPendingConnect();
  }

  /** Takes the place of an earlier loop, whose callers it serves too. */
  protected reconnectLoop(reason: number, count = 1): void {
    const link = this.ferrinManager;
    this.retryTask.stop();
    if (!link) {
      this.endReconnect(QvRetException.NetIsNotConnectWhenSend);
      return;
    }
    // A send that fails from here on starts no loop of its own.
    link.connecting = true;
    const { type } = link;
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT, { type, times: count });
    const isUsable = netStateManager.isNetUsable();
    if (!link.connecting || this.retryTask.isPendingDelayTask()) return; // a listener has ended or begun it anew
    if (!isUsable) {
      mirvo.logger.info(`no network, ${this} waits ${reconnectWait} ms`);
      this.retryTask.resume(reconnectWait, () => this.reconnectLoop(reason, count + 1));
      return;
    }
    mirvo.logger.info(`${this} reconnects, count ${count}`);
    let times = count;
    link.connectWithRetry(
      (result) => {
        if (result === 0) return;
        mirvo.logger.error(`${this} cannot reconnect: ${result}`);
        this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_RECONNECT_FAIL, { type, times });
        this.onReconnectFail(undefined, times, reason);
        this.endReconnect(result);
      },
      this.reconnectTries,
      (attempt) => this.reconnectUrl(link, attempt),
      (url) => {
        mirvo.logger.info(`${this} is connected again`);
        this.onReconnectSucc(url, times, reason);
        this.endReconnect(0);
      },
      (attempt) => {
        times = count + attempt - 1;
        this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT, { type, times });
      },
    );
  }

  private endReconnect(result: number): void {
    for (const callback of this.reconnectCallbacks.splice(0)) callback(result);
  }
}

/** Whether the link may be opened again: it is a hall link that nobody opens, and there is a network. */
export function isHallReconnectable(link: QvFerrinConnection | undefined): link is QvFerrinConnection {
  // The network is asked first: a change that comes to light then has the link opened again by itself.
  return netStateManager.isNetUsable() && link?.type === FERRIN_TYPE.hall && !link.isConnecting();
}
