import type { QvStruct } from '@/records';
import { authDebug, QvAuthDebugger } from '../auth/QvAuthDebugger';
import type { AuthDone, LoginOptions } from '../auth/QvAuthManager';
import { QvWebAuth } from '../auth/QvWebAuth';
import { generateQvConfigFiles, type QvConfigFiles, reloadQvConfigFiles } from '../config/configFiles';
import { EVENT_ID, onEvent } from '../event';
import type { QvGameRoomManager } from '../gamesvr/QvGameRoomManager';
import type { QvGameSvrFerrin } from '../gamesvr/QvGameSvrFerrin';
import * as configUpdates from '../hall/configUpdates';
import type * as dates from '../hall/dates';
import type * as feedback from '../hall/feedback';
import * as mails from '../hall/mails';
import { QvHallManager } from '../hall/QvHallManager';
import * as reports from '../hall/reports';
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
import { QvVarnokLogger } from '../report/QvVarnokLogger';
import { getFileSystem } from '../storage/fileSystem';
import { QvIntervalTask } from '../util/QvTimer';
import { CoreOffers } from './CoreOffers';
import { gameServerCode } from './gameServerCode';
import * as images from './headImages';
import { type HostAdapters, loginChannelOf, setupPlatformBehavior } from './hostAdapters';
import { loginGame, logoutGame } from './login';
import type { Ask, Done, HallAsk, RoomAsk } from './operations';
import { type HostSystemInfo, QvContext } from './QvContext';
import { QvPlayer } from './QvPlayer';
import { whenLoaded } from './whenLoaded';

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
export class QvCore extends CoreOffers {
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
  /** Absent until the player has first to do with a room. */
  protected rooms: QvGameRoomManager | undefined;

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

  /** Logs in and opens the hall. A new login waits for the end of the one before. */
  loginGame(loginType: number, done: AuthDone, options: LoginOptions = {}): void {
    loginGame(this, loginType, done, options);
  }

  /** Ends the session; `done` runs when the hall is closed. */
  logoutGame(done?: () => void): void {
    logoutGame(this, done);
  }

  refreshTokens(): void {
    this.authManager.refreshTokens();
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

  isHallFerrinOpened(): boolean {
    return this.hallManager.ferrinManager?.isOpen() ?? false;
  }

  /** Whether the room's link is open. */
  isGameRoomOpened(): boolean {
    return this.gameRoomManager.ferrinManager?.isOpen() ?? false;
  }

  ReconnectToHallSvr(): void {
    this.hallManager.reconnectHall();
  }

  queryPlayerLockState(...ask: HallAsk<'queryPlayerLockState'>): number {
    return this.hallManager.queryPlayerLockState(...ask);
  }

  updateConfigObjects(...ask: Ask<typeof configUpdates.updateConfigObjects>): number {
    return configUpdates.updateConfigObjects(this.hallManager, ...ask);
  }

  fetchUserMails(...ask: Ask<typeof mails.fetchUserMails>): number {
    return mails.fetchUserMails(this.hallManager, ...ask);
  }

  reqOperateGroupMsg(...ask: Ask<typeof mails.reqOperateGroupMsg>): number {
    return mails.reqOperateGroupMsg(this.hallManager, ...ask);
  }

  notifySNSReport(...ask: Ask<typeof reports.notifySNSReport>): number {
    return reports.notifySNSReport(this.hallManager, ...ask);
  }

  reqCreateDate(...ask: Ask<typeof dates.reqCreateDate>): number {
    return whenLoaded(import('../hall/dates'), (code) => code.reqCreateDate(this.hallManager, ...ask), ask);
  }

  reqQueryDate(...ask: Ask<typeof dates.reqQueryDate>): number {
    return whenLoaded(import('../hall/dates'), (code) => code.reqQueryDate(this.hallManager, ...ask), ask);
  }

  sendPlayerFeedback(...ask: Ask<typeof feedback.sendPlayerFeedback>): number {
    return whenLoaded(
      import('../hall/feedback'),
      (code) => code.sendPlayerFeedback(this.hallManager, ...ask),
      ask,
    );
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

  enterGameRoomBySceneID(...ask: RoomAsk<'enterGameRoomBySceneID'>): number {
    return this.gameRoomManager.enterGameRoomBySceneID(...ask);
  }

  enterGameRoomBySvrInfo(...ask: RoomAsk<'enterGameRoomBySvrInfo'>): number {
    return this.gameRoomManager.enterGameRoomBySvrInfo(...ask);
  }

  comeBackWith(...ask: RoomAsk<'comeBackWith'>): void {
    this.gameRoomManager.comeBackWith(...ask);
  }

  leaveGameRoom(...ask: RoomAsk<'leaveGameRoom'>): number {
    return this.gameRoomManager.leaveGameRoom(...ask);
  }

  sitDown(...ask: RoomAsk<'sitDown'>): number {
    return this.gameRoomManager.sitDown(...ask);
  }

  standUp(...ask: RoomAsk<'standUp'>): number {
    return this.gameRoomManager.standUp(...ask);
  }

  ready(...ask: RoomAsk<'ready'>): number {
    return this.gameRoomManager.ready(...ask);
  }

  reqTalkOnTable(...ask: RoomAsk<'reqTalkOnTable'>): number {
    return this.gameRoomManager.reqTalkOnTable(...ask);
  }

  queryGameSvrInfo(...ask: RoomAsk<'queryGameSvrInfo'>): number {
    return this.gameRoomManager.queryGameSvrInfo(...ask);
  }

  registerGameSvrMsgCallback(
    ...handler: Parameters<typeof QvGameSvrFerrin.registerGameSvrMsgCallback>
  ): void {
    gameServerCode().Link.registerGameSvrMsgCallback(...handler);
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

  /** Enters the match anew and has it sent as it stands. Who has left, or was thrown out by the server, stays out. */
  closeAndReConnectToGameSvr(done?: Done): void {
    this.gameRoomManager.closeLink();
    if (!this.gameRoomManager.isKicked()) this.reConnectToGameSvr(done);
  }

  reConnectToGameSvr(done?: Done): void {
    this.gameRoomManager.stopReconnect();
    this.gameRoomManager.reconnectNow(done);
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
}
