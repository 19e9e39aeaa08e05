import { OFFLINE_REASON } from '../const/links';
import { QvRetException } from '../const/result';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, eventManager, QvEvt } from '../event';
import { developmentArg } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { QvPlatAPI } from '../report/QvPlatAPI';
import { settings } from '../settings';
import type { QvJsIniConfigFile } from '../storage/QvJsIniConfigFile';
import { QvDelayTask } from '../util/QvTimer';
import { toGatewayUrl } from './createWebSocket';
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
  /** The number of the present loop; it changes when the loop is ended from outside. */
  private loop = 0;
  /** Who waits for the link. */
  protected reconnectCallbacks: ReconnectCallback[] = [];

  constructor(
    readonly playerInfo: QvPlayer,
    readonly mirvocfg: QvJsIniConfigFile,
  ) {
    this.reports = new QvPlatAPI(playerInfo);
  }

  abstract toString(): string;
  /** Makes a new link in place of the present one. */
  abstract createLink(): Link;
  /** The configured address for a try, the first of which is 1. */
  protected abstract configuredUrl(link: Link, attempt: number): string;

  protected addressOf(link: Link, attempt: number): string {
    const isTest = developmentArg('isTestRetryConnectToFerrin') !== undefined;
    const unreachable = isTest ? settings.unreachableGateways[attempt - 1] : undefined;
    return toGatewayUrl(unreachable ?? this.configuredUrl(link, attempt));
  }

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
    this.endLoop();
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
    this.endLoop();
    this.ferrinManager?.stopPendingConnect();
  }

  private endLoop(): void {
    this.loop++;
    this.reconnectCallbacks = [];
    if (this.retryTask.stop()) mirvo.logger.info(`${this} waits no longer for the network`);
  }

  /** Takes the place of an earlier loop, whose callers it serves too. */
  protected reconnectLoop(reason: number, count = 1): void {
    const link = this.ferrinManager;
    this.retryTask.stop();
    if (!link) {
      this.endReconnect(QvRetException.NetIsNotConnectWhenSend);
      return;
    }
    const loop = ++this.loop;
    // The question may bring a change of the network to light, on which the link is lost and a new loop begins.
    const isUsable = netStateManager.isNetUsable();
    if (loop !== this.loop) return;
    // A send that fails from here on starts no loop of its own.
    link.connecting = true;
    const { type } = link;
    /** Ms until the last try has failed. */
    const patience = (attempt: number) => (this.reconnectTries - attempt) * link.connectTimeout;
    const first = { type, times: count, patience: patience(1) };
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT, first);
    if (loop !== this.loop || !link.connecting) return; // a listener has closed the link, or opens it anew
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
      (attempt) => this.addressOf(link, attempt),
      (url) => {
        mirvo.logger.info(`${this} is connected again`);
        this.onReconnectSucc(url, times, reason);
        this.endReconnect(0);
      },
      (attempt) => {
        times = count + attempt - 1;
        const next = { type, times, patience: patience(attempt) };
        this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_TRY_TO_RECONNECT, next);
      },
    );
  }

  protected endReconnect(result: number): void {
    for (const callback of this.reconnectCallbacks.splice(0)) callback(result);
  }
}
