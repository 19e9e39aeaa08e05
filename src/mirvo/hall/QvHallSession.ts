import { msgid } from '@/protocol/msgid';
import {
  CNotifyLogin,
  CNotifyLogOut,
  type CReportClientInfo,
  CVarnokHello,
} from '@/protocol/platform/appStatus';
import {
  CNotifyClientExeCommond,
  CNotifyPunishInfoMsgPara,
  Dismissal,
  dismissal,
  NEC_FIRST_CMD_ID,
} from '@/protocol/platform/clientCommand';
import { CNotifyMsgNum, CNtfMoneyChangeMsg } from '@/protocol/platform/postSvr';
import type { QvStruct, StructClass } from '@/records';
import { svrtype } from '@/records/svrtype';
import { FERRIN_TYPE } from '../const/links';
import type { Done } from '../core/operations';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, eventManager, QvEvt } from '../event';
import { mirvo } from '../head/mirvo';
import { type MessageHead, QvFerrinConnection, type Reply } from '../net/QvFerrinConnection';
import { QvLogicManager } from '../net/QvLogicManager';
import { netStateManager } from '../net/QvNetStateChecker';
import { platform } from '../platform';
import { ATTR_ID } from '../report/QvPlatAPI';
import type { QvJsIniConfigFile } from '../storage/QvJsIniConfigFile';
import { QvDelayTask, QvIntervalTask } from '../util/QvTimer';
import { type DeviceInfo, describeDevice, fillDeviceInfo, type GameDeviceInfo } from './deviceInfo';

/** The rests between two rounds of tries while the hall stays away, in ms. */
const rests = { first: 10_000, longest: 60_000 };

/** The bytes of a server time. */
const timeLength = 4;

/** A notice that tells who is there. */
type StatusNotice = InstanceType<
  typeof CVarnokHello | typeof CNotifyLogin | typeof CNotifyLogOut | typeof CReportClientInfo
>;

/** The player's session at the hall: one link, which comes back by itself until it is closed. */
export class QvHallSession extends QvLogicManager<QvFerrinConnection> {
  protected readonly attributes = {
    offline: ATTR_ID.HALL_FERRIN_OFFLINE,
    succ: ATTR_ID.HALL_FERRIN_RECONNECT_SUCC,
    fail: ATTR_ID.HALL_FERRIN_RECONNECT_FAIL,
  };
  private helloInterval = 60000;
  private readonly helloTask = new QvIntervalTask('QvHall-hello', this.helloInterval, () => this.sendHello());
  /** Between login and logout. */
  private isWanted = false;
  /** Before the next round of tries. */
  private rest = rests.first;
  private readonly restTask = new QvDelayTask('QvHall-rest');
  /** Goes along with every notice of who is there. */
  deviceInfo: DeviceInfo = describeDevice();
  private gameDeviceInfo: GameDeviceInfo | undefined;
  /** By how much this device's clock is ahead of the server's, in seconds. */
  private svrTimeOffset = 0;

  constructor(playerInfo: QvPlayer, mirvocfg: QvJsIniConfigFile) {
    super(playerInfo, mirvocfg);
  }

  override toString(): string {
    return 'hallManager';
  }

  /** The hall's events arrive while the framework is paused, too. */
  protected override fireEvent(eventId: number, data: unknown): void {
    eventManager.fireEvent(this, new QvEvt(eventId, data), FERRIN_TYPE.hall);
  }

  protected configuredUrl(_link: QvFerrinConnection, attempt: number): string {
    return this.mirvocfg.getHallAddress(this.playerInfo, attempt - 1);
  }

  // The link

  override createLink(): QvFerrinConnection {
    this.closeLink();
    this.ferrinManager = new QvFerrinConnection(this.playerInfo);
    return this.ferrinManager;
  }

  /** Opens a new link; 0 when it stands. */
  connectHall(done?: (result: number) => void): void {
    const link = this.createLink();
    this.isWanted = true;
    this.installDelegates();
    // Who looks away before the link stands comes back to another one: that serves him, too.
    if (done) this.reconnectCallbacks.push(done);
    link.connectWithRetry(
      (result) => this.endReconnect(result),
      this.connectTries,
      (attempt) => this.addressOf(link, attempt),
      () => this.startSession(),
    );
  }

  /** Opens a lost link again, unless that is under way. */
  reconnectHall(): void {
    // The network is asked first: a change that comes to light then has the link opened again by itself.
    if (!netStateManager.isNetUsable() || !this.isWanted || this.ferrinManager?.isConnecting()) return;
    this.installDelegates();
    this.reconnectNow();
  }

  /** From now on nothing opens the link again but a new login. */
  override closeLink(): void {
    this.isWanted = false;
    this.restTask.stop();
    this.endSession();
    this.ferrinManager?.setOfflineDelegate();
    this.ferrinManager?.setSendErrorDelegate();
    this.ferrinManager?.setOldTicketDelegate();
    this.ferrinManager?.setRequestTimeoutDelegate();
    super.closeLink();
  }

  enterInterrupt(delay?: number): void {
    this.ferrinManager?.enterInterrupt(delay);
  }

  leaveInterrupt(): void {
    this.ferrinManager?.leaveInterrupt();
  }

  /** A request that nobody answers tells of a dead link, too. */
  private installDelegates(): void {
    const link = this.ferrinManager;
    link?.setOfflineDelegate((reason) => this.onLinkOffline(reason));
    link?.setSendErrorDelegate(() => this.reconnectNow());
    link?.setOldTicketDelegate(() => this.onOldTicket());
    link?.setRequestTimeoutDelegate(() => {
      if (!link.inInterrupt) this.reconnectHall();
    });
  }

  /** Who has logged in elsewhere while this device had no line: the hall would have told him here. */
  private onOldTicket(): void {
    this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_CLIENT_EXE_CMD, dismissal(Dismissal.loggedInElsewhere));
  }

  protected override onLinkOffline(reason: number): void {
    this.endSession();
    super.onLinkOffline(reason);
  }

  /** Servers that are away come back: the link is tried on, at longer intervals. */
  protected override onReconnectFail(url: string | undefined, times: number, reason: number): void {
    super.onReconnectFail(url, times, reason);
    if (!this.isWanted) return;
    // Without a network it waits for one: a lost link hears of none that comes back.
    this.restTask.resume(this.rest, () => {
      if (!this.ferrinManager?.isConnecting()) this.reconnectNow();
    });
    this.rest = Math.min(2 * this.rest, rests.longest);
  }

  protected override onReconnectSucc(url: string, times: number, reason: number): void {
    this.rest = rests.first;
    this.restTask.stop();
    this.installDelegates();
    this.startSession();
    this.notifyPlayerLogin();
    super.onReconnectSucc(url, times, reason);
  }

  private startSession(): void {
    this.listen(msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND, CNotifyClientExeCommond, (command) => {
      if (command.FirstLvlCmd.tvalue === NEC_FIRST_CMD_ID.E_NECFLC_SYS_INFO) {
        const length = command.ValueLen.tvalue;
        const time = command.Value.SysTimeInfo?.iSysTime.tvalue;
        if (length === timeLength) this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_SVR_TIME, time);
        else mirvo.logger.warn('get invalid system time, len:%d', length);
      }
      this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_CLIENT_EXE_CMD, command);
    });
    this.listen(msgid.ID_S2C_NOTIFE_MSGNUM, CNotifyMsgNum, (orgMsg) =>
      this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_FETCH_POST_MSG, { orgMsg }),
    );
    this.listen(msgid.ID_S2S_MONEY_CHANGE, CNtfMoneyChangeMsg, (change) =>
      this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_MONEY_CHANGED, { moneyType: change.m_shMoneyType.tvalue }),
    );
    this.listen(msgid.ID_S2C_NOTIFY_PUNISH_INFO, CNotifyPunishInfoMsgPara, (punishment) => {
      const { IsPunish, ShowMsgLen, ShowMsg, Reserver } = punishment;
      this.fireEvent(EVENT_ID.EVENT_ID_NOTIFY_PUNISH, {
        IsPunish: IsPunish.tvalue,
        ShowMsgLen: ShowMsgLen.tvalue,
        ShowMsg: ShowMsg.tvalue,
        until: Reserver.tvalue,
      });
    });
    this.startHello();
  }

  private endSession(): void {
    for (const id of [
      msgid.ID_S2C_NOTIFE_CLIENT_EXE_COMMOND,
      msgid.ID_S2C_NOTIFE_MSGNUM,
      msgid.ID_S2S_MONEY_CHANGE,
      msgid.ID_S2C_NOTIFY_PUNISH_INFO,
    ]) {
      this.ferrinManager?.unregisterMsgCallback(id);
    }
    this.helloTask.stop();
  }

  /** What cannot be read is logged, and nobody hears of it. */
  private listen<Notice extends QvStruct>(
    id: number,
    noticeClass: StructClass<Notice>,
    take: (notice: Notice) => void,
  ): void {
    this.ferrinManager?.registerMsgCallback(id, (_link, buffer, position) => {
      const notice = new noticeClass();
      if (notice.safeDecodeFromBuffer(buffer, position) !== undefined) take(notice);
    });
  }

  // Sending

  /** Sends a request to a service behind the hall; -1 without a link, and then nobody is called. */
  sendRequest<Answer extends QvStruct>(
    msgId: number,
    serverType: number,
    request: QvStruct,
    reply?: Reply<Answer>,
    done?: Done<Answer>,
  ): number {
    return this.ferrinManager?.sendRequest(msgId, serverType, request, reply, done) ?? -1;
  }

  /** Sends a request under a head of the caller; with a cache time, in ms, it waits so long for a lost link. */
  sendHallMessage<Answer extends QvStruct>(
    head: MessageHead,
    request: QvStruct,
    reply?: Reply<Answer>,
    done?: Done<Answer>,
    cacheTime?: number,
  ): number {
    return this.ferrinManager?.sendMessageToServer(head, request, reply, done, cacheTime) ?? -1;
  }

  sendNotify(msgId: number, serverType: number, message: QvStruct): number {
    return this.ferrinManager?.sendNotify(msgId, serverType, message) ?? -1;
  }

  // Who is there

  setLoginChannel(channel: number): void {
    this.deviceInfo.LoginChannel.tvalue = channel;
  }

  /** Taken over by the next login. */
  setDeviceInfo(info: GameDeviceInfo): void {
    this.gameDeviceInfo = info;
  }

  fillDeviceInfo(): void {
    fillDeviceInfo(this.deviceInfo, this.playerInfo, this.gameDeviceInfo);
  }

  notifyPlayerLogin(info?: DeviceInfo): number {
    const result = this.sendStatus(msgid.ID_C2S_NOTIFE_LOGIN_TO_APPSTATUS, new CNotifyLogin(), info);
    this.startHello();
    return result;
  }

  /** With it the session is over: the hall closes the link, and tells this player nothing more. */
  notifyPlayerLogout(): number {
    const result = this.sendStatus(msgid.ID_C2S_NOTIFE_LOGOUT_TO_APPSTATUS, new CNotifyLogOut());
    this.endSession();
    this.ferrinManager?.setKicked(true);
    return result;
  }

  sendHello(info?: DeviceInfo): number {
    return this.sendStatus(msgid.ID_C2S_HELLO_TO_APPSTATUS, new CVarnokHello(), info);
  }

  /** In ms; counts from the next start of the hellos. */
  setNotifyHelloInterval(interval: number): void {
    this.helloInterval = interval;
  }

  private startHello(): void {
    if (!this.helloTask.isTaskRunning()) this.helloTask.resume(this.helloInterval);
  }

  /** Sends a notice, with who plays and on what device filled in. */
  sendStatus(msgId: number, notice: StatusNotice, info?: DeviceInfo): number {
    if (info) this.deviceInfo = info;
    const { uin, accounttype, gameid, clienttype, accesstoken, appletOpenid } = this.playerInfo;
    notice.fill({
      M_unUin: uin,
      M_iAccountType: accounttype,
      M_shGameID: gameid,
      M_shClientType: clienttype,
    });
    if (accesstoken) this.deviceInfo.OpenKey.tvalue = accesstoken;
    if (appletOpenid) this.deviceInfo.PelmAppletOpenID.tvalue = appletOpenid;
    notice.M_ucClinetDetailInfo.tvalue = this.deviceInfo.serializeToByteArray();
    return this.sendNotify(msgId, svrtype.FE_APPSTATUS, notice);
  }

  // The server's time

  /** The answer is an event. */
  reqSyncSvrTime(): number {
    const question = new CVarnokHello().fill({ M_iReserver: 1 });
    return this.sendStatus(msgid.ID_C2S_HELLO_TO_APPSTATUS, question);
  }

  /** In seconds since 1970. */
  updateSvrTimeOffset(serverTime: number): void {
    this.svrTimeOffset = platform.now() / 1000 - serverTime;
  }

  /** The server's clock, once its time is known. */
  getLocalTime(): number {
    return Math.floor(platform.now() / 1000 - this.svrTimeOffset);
  }
}
