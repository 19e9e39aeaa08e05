import { authDebug } from '../auth/QvAuthDebugger';
import type { AuthDone } from '../auth/QvAuthManager';
import type { QvWebAuth } from '../auth/QvWebAuth';
import { LoginType } from '../const/account';
import { eventManager, type Listener, type QvEventCallback } from '../event';
import { bootArgs } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { cgiManager } from '../http/QvCgiManager';
import { QvFerrinConnection } from '../net/QvFerrinConnection';
import type { QvMsgCacheBuffer } from '../net/QvMsgCacheBuffer';
import { spc } from '../report/QvSpeedReport';
import { gameServerCode } from './gameServerCode';
import * as images from './headImages';
import { handleNativeAuthFile } from './login';
import { OfferedRequests } from './OfferedRequests';
import type { Done } from './operations';
import { PauseReasons } from './PauseReasons';
import * as share from './platformShare';
import type { QvContext } from './QvContext';
import type { QvPlayer } from './QvPlayer';

/** What the framework offers to games, and this one does not use: `QvCore` has it all, and adds what is used. */
export abstract class CoreOffers extends OfferedRequests {
  abstract playerInfo: QvPlayer;
  abstract msgCacheBuffer: QvMsgCacheBuffer;
  abstract authManager: QvWebAuth;
  abstract headImageSizes: images.ImageSizes;

  abstract closeAndReConnectToGameSvr(done?: Done): void;
  abstract getHttpsCompatURL(url: string): string;

  // Rest, and go on

  protected readonly pauses = new PauseReasons((reason) => this.resume(reason));

  /** From now on messages of the game server wait. The framework rests until every reason is taken back. */
  pause(reason: string): void {
    mirvo.logger.info(`call pause with reason ${reason}`);
    this.pauses.add(reason);
    eventManager.pause();
    this.msgCacheBuffer.setPaused(true);
    this.hallManager.pause(this.msgCacheBuffer);
    this.rooms?.pause(this.msgCacheBuffer);
  }

  resume(reason: string): void {
    mirvo.logger.info(`call resume with reason ${reason}`);
    if (!this.pauses.remove(reason)) return;
    eventManager.resume();
    this.msgCacheBuffer.setPaused(false);
    this.msgCacheBuffer.replayWSMsgEvent();
    // What was held back may have paused the framework again.
    if (this.msgCacheBuffer.isPaused) return;
    this.hallManager.resume();
    this.rooms?.resume();
  }

  setAutoResumeInterval(interval: number): void {
    this.pauses.setAutoResumeInterval(interval);
  }

  clearCacheAndAllPauseState(): void {
    this.pauses.clear();
    this.resetCacheState();
    this.msgCacheBuffer.setPaused(false);
    eventManager.resume();
    this.rooms?.resume();
  }

  resetCacheState(): void {
    this.msgCacheBuffer.clearCache();
    this.rooms?.clearPending();
  }

  clearCacheStateAndReconnectToGameSrv(done?: Done): void {
    this.resetCacheState();
    this.closeAndReConnectToGameSvr(done);
  }

  setMaxCacheMsgCount(count: number): void {
    this.msgCacheBuffer.setMaxCacheMsgCount(count);
  }

  /** In spite of its name: whether there is room. */
  isMsgCacheBufferFull(): boolean {
    return this.msgCacheBuffer.hasRoom();
  }

  // Who plays

  getContext(): QvContext | undefined {
    return mirvo.context;
  }

  exitGame(): void {
    this.authManager.exitGame();
    this.hallManager.closeLink();
  }

  /** Logs in without opening the hall. */
  startSession(_first: unknown, _second: unknown, done: AuthDone): void {
    this.authManager.loginGame(LoginType.zuli, done, {});
  }

  getPrevLoginType(): number {
    const isPelm = this.hasLocalLoginState()
      ? this.playerInfo.isAccPelm()
      : String(bootArgs.state ?? '').startsWith('fromPelmAuth');
    return isPelm ? LoginType.pelm : LoginType.zuli;
  }

  hasLocalLoginState(): boolean {
    return this.authManager.hasLocalLoginState();
  }

  hasAuthenticated(): boolean {
    return this.authManager.hasAuthenticated();
  }

  reAuthorize(): void {
    this.authManager.reAuthorize();
  }

  clearAuthState(): void {
    this.playerInfo.clearLocalStorage();
  }

  handleNativeAuthFile(fileName: string): Promise<void> {
    return handleNativeAuthFile(this.playerInfo, fileName);
  }

  /** Tells the messenger's service who plays. */
  reportPelmUser(): void {
    const { nickname, avatarUrl } = this.playerInfo;
    cgiManager.setHallManager(this.hallManager);
    const nick = encodeURIComponent(btoa(encodeURIComponent(nickname)));
    const query = `nick=${nick}&gender=${this.playerInfo.isMale()}&head=${encodeURIComponent(avatarUrl)}`;
    const commonReport = 1043;
    cgiManager.sendCgiOverHall('', query, '', commonReport, 1);
  }

  // Events and reports

  addMIRVOEventListener<Data>(eventId: number, callback: Listener<Data>, target?: unknown): QvEventCallback {
    return eventManager.addListener(eventId, callback, target);
  }

  removeMIRVOEventListener(eventId: number, listener: QvEventCallback | undefined): void {
    eventManager.removeListener(eventId, listener);
  }

  removeAllMIRVOEvent(): void {
    eventManager.removeAllListeners();
  }

  setupSpeedChecker(flag1: number, flag2: number, flag3: number): void {
    spc.setupFlag(flag1, flag2, flag3);
  }

  getSameRegionImageURL(url: string): string {
    return cgiManager.getSameRegionImageURL(url);
  }

  // Portraits

  getHeadUrlByIndex(url: string, index: number): string {
    const sized = images.sizedHeadUrl(url, index, this.headImageSizes);
    return images.hasSizeQuery(url) ? sized : this.getHttpsCompatURL(sized);
  }

  getHeadUrlSmall(url: string): string {
    return this.getHeadUrlByIndex(url, 0);
  }

  getHeadUrlBig(url: string): string {
    return this.getHeadUrlByIndex(url, 1);
  }

  getImageSizeSmall(): number {
    return this.headImageSizes[0];
  }

  getImageSizeBig(): number {
    return this.headImageSizes[1];
  }

  isURLHasSizeInfo = images.isURLHasSizeInfo;
  dropSizeInfo = images.dropSizeInfo;
  static getSizeFromURL = images.getSizeFromURL;

  // The hosts' own operations

  getPlatFormShareURL(): string {
    return share.getPlatFormShareURL(this.hosts, this.authManager.getH5AppID());
  }

  setupPlatformCommmonShareInfo(...info: Tail<typeof share.setupPlatformCommmonShareInfo>): void {
    share.setupPlatformCommmonShareInfo(this.hosts, ...info);
  }

  setupPlatformCb(done: () => void): void {
    share.setupPlatformCb(this.hosts, done);
  }

  isSupportCloseGame(): boolean {
    const { pelmAPI, zuliAPI, appStoreAPI, pelmMinaAPI, gameHostAPI } = this.hosts;
    return Boolean(pelmAPI || zuliAPI || appStoreAPI || pelmMinaAPI || gameHostAPI);
  }

  closeWebView(): void {
    const { zuliAPI, pelmAPI, appStoreAPI } = this.hosts;
    (zuliAPI ?? pelmAPI ?? appStoreAPI)?.closeWebView();
  }

  sendToDeskTop(title: string, url: string, icon: string, done?: (answer: unknown) => void): void {
    const { zuliAPI, appStoreAPI } = this.hosts;
    if (zuliAPI) zuliAPI.addShortcut(title, url, icon, done);
    else if (appStoreAPI) appStoreAPI.addShortcut(done);
    else mirvo.logger.error('in a env not support send to desktop');
  }

  isLanuchFromDesktop(): boolean {
    return (this.hosts.zuliAPI ?? this.hosts.appStoreAPI)?.isLanuchFromDesktop() ?? false;
  }

  isGameNeedFetchProfileSelf(): boolean {
    if (this.hosts.gameHostAPI && authDebug.isActive()) return false;
    return this.isSupportCloseGame() || (mirvo.context?.isInSocialHost() ?? false);
  }

  // A link of its own

  /** A link that belongs to nobody else. */
  sconn: QvFerrinConnection | undefined;

  /** Opens a link that belongs to nobody else: a plain one, or one to a game server. */
  doOpenSessionConnect(url: string, isPlain: boolean, done?: Done): QvFerrinConnection {
    const link = isPlain
      ? new QvFerrinConnection(this.playerInfo)
      : new (gameServerCode().Link)(this.playerInfo, () => {});
    const mostTries = 3;
    link.connectWithRetry(done, mostTries, () => url);
    this.sconn = link;
    return link;
  }

  doCloseSessionConnect(): void {
    this.sconn?.close();
  }

  getSessionConnect(): QvFerrinConnection | undefined {
    return this.sconn;
  }
}

type Tail<Work> = Work extends (first: never, ...rest: infer Rest) => unknown ? Rest : never;
