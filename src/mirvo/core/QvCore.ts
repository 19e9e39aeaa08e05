import type { QvStruct } from '@/records';
import { authDebug, QvAuthDebugger } from '../auth/QvAuthDebugger';
import type { AuthDone, LoginOptions } from '../auth/QvAuthManager';
import { QvWebAuth } from '../auth/QvWebAuth';
import { generateQvConfigFiles, type QvConfigFiles, reloadQvConfigFiles } from '../config/configFiles';
import { LoginType } from '../const/account';
import { QvRetException } from '../const/result';
import { EVENT_ID, eventManager, type Listener, onEvent, type QvEventCallback } from '../event';
import type { QvGameRoomManager } from '../gamesvr/QvGameRoomManager';
import type { QvGameSvrFerrin } from '../gamesvr/QvGameSvrFerrin';
import { QvHallManager } from '../hall/QvHallManager';
import { type BootArgs, bootArgs } from '../head/bootArgs';
import * as profiler from '../head/debug';
import { mirvo } from '../head/mirvo';
import { urlConfig } from '../head/urlConfig';
import { isEnableProfile } from '../head/urlParams';
import { type CgiDone, cgiManager, type QvCgiOption } from '../http/QvCgiManager';
import { caFile } from '../net/createWebSocket';
import {
  linkDefaults,
  type MessageHead,
  type MsgCallback,
  QvFerrinConnection,
  type Reply,
} from '../net/QvFerrinConnection';
import { https, QvHttpsMap } from '../net/QvHttpsMap';
import { QvMsgCacheBuffer } from '../net/QvMsgCacheBuffer';
import { netStateManager } from '../net/QvNetStateChecker';
import { platform } from '../platform';
import { QvPlatAPI } from '../report/QvPlatAPI';
import { spc } from '../report/QvSpeedReport';
import { QvVarnokLogger } from '../report/QvVarnokLogger';
import { getFileSystem } from '../storage/fileSystem';
import { QvIntervalTask } from '../util/QvTimer';
import { gameServerCode } from './gameServerCode';
import { type HallServices, hallServices, rareServices } from './hallServices';
import * as images from './headImages';
import { type HostAdapters, loginChannelOf, setupPlatformBehavior } from './hostAdapters';
import { handleNativeAuthFile, loginGame, logoutGame } from './login';
import type { Done } from './operations';
import { PauseReasons } from './PauseReasons';
import * as share from './platformShare';
import { type HostSystemInfo, QvContext } from './QvContext';
import { QvPlayer } from './QvPlayer';

/** What the game says of itself. */
export interface CoreOptions {
  customBootArgs?: BootArgs;
  /** Where the player came from; found out when absent. */
  nVersionChannel?: number;
  strGameVersion?: string;
  /** Major, minor and patch number in the three upper bytes. */
  nGameVersionCode?: number;
  /** How long web services may take to answer, in ms. */
  cgiMaxWaitTime?: number;
  /** Certificates for hosts that know none. */
  strCAFilePath?: string;
  /** Runs before each login, to complete what the payment service wants to know. */
  onLoginSuccVantrySetup?: (player: QvPlayer) => void;
}

/** A new token before the old one ends, in ms. */
const refreshTokensIntervals = 5400000;

/**
 * The game's one door to the framework: it logs in and out, and hands all else to the managers of the two links, to
 * the web services and to the events.
 */
export class QvCore {
  readonly version = '1.0.0';
  // `initialize` makes all of these; nothing works before it.
  cfgs!: QvConfigFiles;
  playerInfo!: QvPlayer;
  msgCacheBuffer!: QvMsgCacheBuffer;
  hallManager!: QvHallManager;
  authManager!: QvWebAuth;
  varnokManager!: QvVarnokLogger;
  PlatAPI!: QvPlatAPI;
  /** The host's own operations, if it has any. */
  hosts: HostAdapters = {};
  headImageSizes: images.ImageSizes = images.zuliSizes;
  readonly refreshTokensTask = new QvIntervalTask('refreshTokens', refreshTokensIntervals, () =>
    this.refreshTokens(),
  );
  _onLoginSuccVantrySetup: CoreOptions['onLoginSuccVantrySetup'];
  /** A link that belongs to nobody else. */
  sconn: QvFerrinConnection | undefined;
  private readonly pauses = new PauseReasons((reason) => this.resume(reason));
  /** Absent until the player has first to do with a room. */
  private rooms: QvGameRoomManager | undefined;

  /** Makes the whole framework for a game; a second call does nothing. */
  initialize(
    gameId: number,
    options: CoreOptions = {},
    context = new QvContext(`MIRVO-Version-${this.version}`),
    systemInfo?: HostSystemInfo,
  ): number {
    if (this.playerInfo) return 0;
    this.startProfile('InitMirvo');
    const { customBootArgs, cgiMaxWaitTime, strCAFilePath, strGameVersion = '', nGameVersionCode } = options;
    if (cgiMaxWaitTime) cgiManager.defaultTimeout = cgiMaxWaitTime;
    if (strCAFilePath) {
      caFile.path = strCAFilePath;
      mirvo.logger.info(`input CA: ${strCAFilePath}`);
    }
    mirvo.context = context;
    context.checkEnv(customBootArgs, systemInfo);
    context.setGameVersionString(strGameVersion);
    context.setGameVersionCode(nGameVersionCode);
    this._onLoginSuccVantrySetup = options.onLoginSuccVantrySetup;

    this.cfgs = generateQvConfigFiles(gameId);
    const { mirvocfg } = this.cfgs;
    this.playerInfo = new QvPlayer(gameId, context.info.clientType);
    this.playerInfo.authMode = 'WebAuth';
    this.playerInfo.recoverFromLocalStorage();
    this.msgCacheBuffer = new QvMsgCacheBuffer();
    this.hallManager = new QvHallManager(this.playerInfo, mirvocfg);
    const { playerInfo } = this;
    this.authManager = new QvWebAuth(playerInfo, this);
    const isNetUsable = () => netStateManager.isNetUsable();
    const logLink = new QvFerrinConnection(playerInfo);
    this.varnokManager = new QvVarnokLogger(playerInfo, logLink, isNetUsable, getFileSystem());
    this.PlatAPI = new QvPlatAPI(playerInfo);
    netStateManager.start();
    authDebug.current = new QvAuthDebugger(bootArgs, playerInfo);

    const appId = this.getMinaAppid();
    this.hosts = setupPlatformBehavior(context, playerInfo, this.authManager, appId, customBootArgs);
    const { appStoreAPI } = this.hosts;
    if (appStoreAPI) this.payByVantryWeb = (...order) => appStoreAPI.payByVantryWeb(...order);
    if (bootArgs.isRuntimeBrowserHost) this.setupRuntimeBrowserBehavior();
    this.setupLoginChannel(options.nVersionChannel);
    this.endProfile('InitMirvo');
    // A plain page has no login: nobody to report of.
    if (this.hasHost()) this.varnokManager.checkConnect();
    return 0;
  }

  /** Whether a host is there that can log a player in. */
  hasHost(): boolean {
    return Object.keys(this.hosts).length > 0;
  }

  setupLoginChannel(channel = loginChannelOf(this.hosts)): void {
    this.hallManager.setLoginChannel(channel);
    mirvo.context?.setLoginChannel(channel);
    mirvo.logger.info(`setup login channel as ${channel}`);
  }

  /** The maker's browser starts the game again with new tokens. */
  private setupRuntimeBrowserBehavior(): void {
    type Relaunch = { authOpenid: string; authAccesstoken?: string; authRefreshtoken?: string };
    onEvent<Relaunch>(EVENT_ID.EVENT_ID_NOTIFY_PROCESS_RELAUNCH, (_target, { data }) => {
      const { playerInfo } = this;
      if (data.authOpenid !== playerInfo.openid) {
        mirvo.logger.warn(`relaunch for ${data.authOpenid}, but ${playerInfo.openid} plays`);
        return;
      }
      playerInfo.accesstoken = data.authAccesstoken || playerInfo.accesstoken;
      playerInfo.refresh_token = data.authRefreshtoken || playerInfo.refresh_token;
      mirvo.logger.info('relaunch: new tokens');
    });
    mirvo.logger.info('the relaunch listener is installed');
  }

  // Who plays

  getSelfInfoData(): QvPlayer {
    return this.playerInfo;
  }

  getContext(): QvContext | undefined {
    return mirvo.context;
  }

  /** Logs in and opens the hall. A new login waits for the end of the one before. */
  loginGame(loginType: number, done: AuthDone, options: LoginOptions = {}): void {
    loginGame(this, loginType, done, options);
  }

  /** Ends the session; `done` runs when the hall is closed. */
  logoutGame(done?: () => void): void {
    logoutGame(this, done);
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

  refreshTokens(): void {
    this.authManager.refreshTokens();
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

  /** Where the configuration lies: addresses that were published. They last until the program ends. */
  refreshLoginAddress(
    loginType: number,
    safeLoginUrl: string,
    pubkeyUrl: string,
    hallHost: string,
    mainHost: string,
  ): void {
    // The test servers read no enciphered bodies.
    if (urlConfig.curIsUseInnerConfig) linkDefaults.isNeedCrypt = false;
    this.reloadQvConfigFiles();
    this.cfgs.mirvocfg.updateAddress(loginType, safeLoginUrl, pubkeyUrl, hallHost, mainHost);
  }

  reloadQvConfigFiles(): void {
    reloadQvConfigFiles(this.cfgs);
  }

  getMinaAppid(): string | undefined {
    return this.cfgs.mirvocfg.getMinaAppid();
  }

  // Events

  addMIRVOEventListener<Data>(eventId: number, callback: Listener<Data>, target?: unknown): QvEventCallback {
    return eventManager.addListener(eventId, callback, target);
  }

  removeMIRVOEventListener(eventId: number, listener: QvEventCallback | undefined): void {
    eventManager.removeListener(eventId, listener);
  }

  removeAllMIRVOEvent(): void {
    eventManager.removeAllListeners();
  }

  // The hall

  /** Sends to a service of the hall; `head` names the message and the service. */
  sendMessageToHall<Answer extends QvStruct>(
    head: MessageHead,
    request: QvStruct,
    reply?: Reply<Answer>,
    done?: Done<Answer>,
    cacheTime?: number,
  ): number {
    return this.hallManager.sendHallMessage(head, request, reply, done, cacheTime);
  }

  /** Gets every message of an id that the hall sends by itself. A new login makes a new link: register again. */
  registerHallMsgCallback(msgId: number, callback: MsgCallback): void {
    const link = this.hallManager.ferrinManager;
    if (link) link.registerMsgCallback(msgId, callback);
    else mirvo.logger.warn(`no hall link to register ${msgId} on`);
  }

  unregisterHallMsgCallback(msgId: number): void {
    this.hallManager.ferrinManager?.unregisterMsgCallback(msgId);
  }

  isHallFerrinOpened(): boolean {
    return this.hallManager.ferrinManager?.isOpen() ?? false;
  }

  isHallFerrinConnecting(): boolean {
    return this.hallManager.ferrinManager?.isConnecting() ?? false;
  }

  ReconnectToHallSvr(): void {
    this.hallManager.reconnectHall();
  }

  /** The profile of the player's messenger. */
  fetchPlayerProfile(done?: Done<QvPlayer>): void {
    this.fetchAccountProfile(done);
  }

  // The game server

  get gameRoomManager(): QvGameRoomManager {
    if (!this.rooms) {
      const { hallManager, playerInfo, cfgs, msgCacheBuffer } = this;
      this.rooms = new (gameServerCode().Rooms)(hallManager, playerInfo, cfgs.mirvocfg, msgCacheBuffer);
      if (msgCacheBuffer.isPaused) this.rooms.pause(msgCacheBuffer);
    }
    return this.rooms;
  }

  getRoomManager(): QvGameRoomManager {
    return this.gameRoomManager;
  }

  registerGameSvrMsgCallback(
    ...handler: Parameters<typeof QvGameSvrFerrin.registerGameSvrMsgCallback>
  ): void {
    gameServerCode().Link.registerGameSvrMsgCallback(...handler);
  }

  unregisterGameSvrMsgCallback(msgId: number): void {
    gameServerCode().Link.unregisterGameSvrMsgCallback(msgId);
  }

  /** Sends an action of the match, `type` of the game's own messages; the answers are events. */
  sendMessageToGameSo(...action: Parameters<QvGameRoomManager['_reqGameSoMsg']>): number {
    return this.gameRoomManager._reqGameSoMsg(...action);
  }

  /** Sends to the game server under a head of the caller. */
  sendMessageToMainSvr(...message: Parameters<QvGameRoomManager['sendPlainMessage']>): number {
    return this.gameRoomManager.sendPlainMessage(...message);
  }

  /** Average delay of the game server, in ms; 0 while unknown. */
  getAverageSpeed(): number {
    return this.rooms?.getAvgSpeed() ?? 0;
  }

  getCurrentGameSvrInfoDesc(): string {
    return this.rooms?.ferrinManager?.toString() ?? 'NOT CONNECT';
  }

  /** Enters the match anew and has it sent as it stands. A player whom the server has thrown out stays out. */
  closeAndReConnectToGameSvr(done?: Done): void {
    this.gameRoomManager.closeLink();
    if (!this.gameRoomManager.isKicked()) this.reConnectToGameSvr(done);
  }

  reConnectToGameSvr(done?: Done): void {
    this.gameRoomManager.stopReconnect();
    this.gameRoomManager.reconnectNow(done);
  }

  stopReConnectToGameSvr(): void {
    this.rooms?.stopReconnect();
  }

  // The web services

  sendCGICommonGetRequest(
    url: string,
    done?: CgiDone,
    referer?: string,
    option?: QvCgiOption | false,
  ): number {
    return cgiManager.sendCgiGet(url, done, referer, undefined, option);
  }

  sendCGICommonPostRequest(
    url: string,
    body: unknown,
    done?: CgiDone,
    referer?: string,
    option?: QvCgiOption | false,
  ): number {
    return cgiManager.sendCgiPost(url, body, done, referer, undefined, option);
  }

  /** Tells a service something; nobody waits for an answer. */
  report(url: string): void {
    cgiManager.report(url);
  }

  getSameRegionImageURL(url: string): string {
    return cgiManager.getSameRegionImageURL(url);
  }

  /** An address in the form that the page may load. */
  getHttpsCompatURL(url: string): string {
    const mapped = bootArgs.httpsMode ? https.map.mapURL(url) : url;
    if (platform.location()?.protocol !== 'https:') return mapped;
    return QvHttpsMap.toWss(QvHttpsMap.toHttps(mapped));
  }

  // Reports

  reportMsg(...report: Parameters<QvVarnokLogger['monitor']['reportMsg']>): void {
    this.varnokManager.monitor.reportMsg(...report);
  }

  reportMsgBegin(type: number, id: number, extra?: string | number): void {
    this.varnokManager.monitor.reportMsgBegin(type, id, extra);
  }

  reportMsgEnd(type: number, id: number, result: number, info1?: string, info2?: string): void {
    this.varnokManager.monitor.reportMsgEnd(type, id, result, info1, info2);
  }

  setupSpeedChecker(flag1: number, flag2: number, flag3: number): void {
    spc.setupFlag(flag1, flag2, flag3);
  }

  startProfile(name: string): void {
    if (isEnableProfile()) profiler.startProfile(name);
  }

  endProfile(name: string): void {
    if (isEnableProfile()) profiler.endProfile(name);
  }

  // The network, and the application in the background

  /** Whether the servers can be reached. A page without a host has none. */
  isNetworkStateValid(): boolean {
    return this.hasHost() && netStateManager.isNetUsable();
  }

  getNetworkState(): number {
    return netStateManager.getNetworkState();
  }

  /** The application goes to the background; after `delay` ms the hall link counts as lost. */
  enterInterrupt(delay?: number): void {
    this.pauses.holdTasks();
    this.hallManager.enterInterrupt(delay);
  }

  leaveInterrupt(): void {
    this.pauses.restartTasks();
    this.hallManager.leaveInterrupt();
  }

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

/** Operations that the managers do as they are asked here. */
const hallOperations = [
  ...(['setDeviceInfo', 'notifyPlayerLogin', 'setNotifyHelloInterval', 'queryMissionStatus'] as const),
  ...(['getLocalTime', 'updateSvrTimeOffset', 'reqSyncSvrTime', 'unlock', 'queryPlayerLockState'] as const),
] as const;
const roomOperations = [
  ...([
    'enterGameRoomBySceneID',
    'enterGameRoomBySvrInfo',
    'enterGameRoomByNodeID',
    'leaveGameRoom',
  ] as const),
  ...(['sitDown', 'standUp', 'changeSeat', 'ready', 'reqViewSeat', 'reqViewFromSitDown'] as const),
  ...([
    'reqSitDownFromView',
    'reqUseItem',
    'reqTalkOnTable',
    'queryGameSvrInfo',
    'queryEndGameInfo',
  ] as const),
  ...(['reportGameInfoToSvr', 'reqEnrollMatch', 'reqCancelEnrollMatch', 'reqSynMatchPlayerInfo'] as const),
  ...(['reqMatchSessionPlayerDetail', 'reqMatchSessionInfo', 'reqGetPlayerRankInfo'] as const),
  ...(['reqKickPlayerInFriendRoom', 'reqFetchRoundFlowInfoInFriendRoom'] as const),
  ...(['reqFetchRoundRankListInFriendRoom', 'reqRenewDate', 'setGameSvrMsgProcessDelegate'] as const),
] as const;

export interface QvCore
  extends HallServices,
    Pick<QvHallManager, (typeof hallOperations)[number]>,
    Pick<QvGameRoomManager, (typeof roomOperations)[number]> {}

function define(name: string, operation: (this: QvCore, ...args: never[]) => unknown): void {
  Object.defineProperty(QvCore.prototype, name, { value: operation, writable: true, configurable: true });
}

for (const [name, service] of Object.entries(hallServices)) {
  define(name, function (...args) {
    return Reflect.apply(service, undefined, [this.hallManager, ...args]);
  });
}
for (const { load, names } of Object.values(rareServices)) {
  for (const name of names) {
    define(name, function (...args) {
      load().then(
        (services) => Reflect.apply(Reflect.get(services, name), undefined, [this.hallManager, ...args]),
        (error) => {
          mirvo.logger.error(`${name} cannot be loaded: ${error}`);
          const done = args.findLast((arg) => typeof arg === 'function') as Done | undefined;
          done?.(QvRetException.NetIsNotConnectWhenSend);
        },
      );
      return 0;
    });
  }
}
for (const [owner, names] of [
  ['hallManager', hallOperations],
  ['gameRoomManager', roomOperations],
] as const) {
  for (const name of names) {
    define(name, function (...args) {
      return Reflect.apply(Reflect.get(this[owner], name), this[owner], args);
    });
  }
}
