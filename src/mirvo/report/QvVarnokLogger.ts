/*
 * Runs the cycle of connecting, announcing the player and cleaning up on one gateway link that is
 * shared with the monitor. The constructor only wires the link; `checkConnect` starts the cycle.
 * Each attempt first clears what the last one left, then waits for a valid network, and success
 * leads to `onOpen`, which starts the hellos and the monitor's timer. A lost link only clears the
 * state, while a send error starts a new attempt at once.
 */
import { msgid } from '@/protocol/msgid';
import type { QvBuffer } from '@/records';
import { svrtype } from '@/records/svrtype';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import type { PlayerIdentity } from '../player';
import { settings } from '../settings';
import type { QvFileSystem } from '../storage/QvFileSystem';
import { QvDelayTask, QvIntervalTask } from '../util/QvTimer';
import type { GatewayLink } from './GatewayLink';
import { QvMonitor } from './QvMonitor';
import { CLIENT_INFO, CNotifyCmdCfg, CNotifyHello, TClientInfo } from './varnokMessages';

const helloInterval = 120000;
const retryDelay = 3000;
const connectTimeout = 300000;
const mostTries = 2;
/** Told to the log service, which makes nothing of them. */
const logFileSize = 1024;
const logLevel = 2;

/** A link of its own to the log service: it says who is there and carries the monitor reports. */
export class QvVarnokLogger {
  readonly monitor: QvMonitor;
  /**
   * True from `onOpen` until `close`. It is still false during an attempt, so a `checkConnect`
   * made then starts over.
   */
  private connected = false;
  private readonly helloTask = new QvIntervalTask('QvVarnok-hello', helloInterval, () =>
    this.sendVarnokHello(),
  );
  private readonly retryTask = new QvDelayTask('RetryConnectVarnokDelayTask');

  constructor(
    private readonly playerInfo: PlayerIdentity,
    private readonly logLink: GatewayLink,
    private readonly isNetworkValid: () => boolean,
    fileSystem: QvFileSystem,
  ) {
    this.monitor = new QvMonitor(playerInfo, logLink, fileSystem);
    logLink.setPlainMode();
    logLink.connectTimeout = connectTimeout;
    // Nothing reopens a lost link by itself: the next report does.
    logLink.setOfflineDelegate(() => this.close());
    logLink.setSendErrorDelegate(() => this.reconnect());
  }

  toString(): string {
    return 'varnokLogger';
  }

  /** Opens the link, or makes sure that an open one works. */
  checkConnect(): void {
    if (this.connected) this.onOpen();
    else this.reconnect();
  }

  /**
   * Clears the state on this side and does not ask the link itself to shut. `reconnect` calls it
   * before the first opening too, so it must work with nothing registered or running.
   */
  close(): void {
    this.connected = false;
    this.logLink.unregisterMsgCallback(msgid.ID_S2C_NOTIFE_VARNOK_CONFIG);
    if (this.helloTask.isTaskRunning()) this.helloTask.stop();
    this.retryTask.stop();
  }

  private reconnect(): void {
    this.close();
    if (!settings.logLinkUrl) return;
    if (this.isNetworkValid()) {
      this.logLink.connectWithRetry(
        undefined,
        mostTries,
        () => settings.logLinkUrl,
        () => this.onOpen(),
      );
    } else {
      mirvo.logger.info(`current network is not valid, delay reconnect wait ${retryDelay}`);
      // The retry comes back here and checks the network again, so this repeats until the network
      // is valid, the address is empty or `close` stops the task.
      this.retryTask.resume(retryDelay, () => this.reconnect());
    }
  }

  /**
   * Also runs on a link that is already open: the hello then serves as the test, since a send
   * error leads to `reconnect`.
   */
  private onOpen(): void {
    this.connected = true;
    this.logLink.registerMsgCallback(msgid.ID_S2C_NOTIFE_VARNOK_CONFIG, onConfigNotify);
    this.helloTask.resume();
    this.sendVarnokHello();
    this.monitor.restartSendTimer();
  }

  private sendVarnokHello(): void {
    mirvo.logger.debug('notify to Varnok hello');
    const { uin, openid, gameid, accounttype, clienttype, loginTime } = this.playerInfo;
    const hello = new CNotifyHello();
    hello.m_unUin.tvalue = uin;
    hello.m_iAccountType.tvalue = accounttype;
    hello.m_iAppID.tvalue = gameid;
    hello.m_uiClientType.tvalue = clienttype;
    hello.m_uiVersion.tvalue = mirvo.context?.getGameVersionCode() ?? 0;
    hello.m_szConfigMD5.tvalue = '';
    hello.m_shClinetDetailInfo.tvalue = [
      clientInfo(CLIENT_INFO.OPENID, 'szOpenID', openid),
      clientInfo(CLIENT_INFO.LOGIN_TIME, 'iLoginTime', loginTime),
      clientInfo(CLIENT_INFO.TIME, 'iTime', Math.floor(platform.now() / 1000)),
      clientInfo(CLIENT_INFO.LOG_FILE_SIZE, 'iLogFileSize', logFileSize),
      clientInfo(CLIENT_INFO.LOG_LEVEL, 'iLogLevel', logLevel),
    ];
    // A throw must not leave here, or `onOpen` would end before it restarts the monitor's timer.
    try {
      this.logLink.sendNotify(msgid.ID_C2S_HELLO_TO_VARNOK, svrtype.FE_APPSTATUS, hello);
    } catch (error) {
      mirvo.logger.debug('Varnok hello not sent: %s', error); // the next one follows soon
    }
  }
}

type ClientInfo = InstanceType<typeof TClientInfo>;
type InfoMember = 'szOpenID' | 'iLoginTime' | 'iTime' | 'iLogFileSize' | 'iLogLevel';

/**
 * `kind` and `member` must match as in `valueMembers`, because the encoder picks the member by
 * kind. Kind 20 with `iTime` would write the unset `iLoginTime` and drop the value.
 */
function clientInfo<Member extends InfoMember>(
  kind: number,
  member: Member,
  value: ClientInfo[Member]['tvalue'],
): ClientInfo {
  const info = new TClientInfo();
  info.ClientInfoType.tvalue = kind;
  info[member].tvalue = value;
  return info;
}

/** The log service may send a configuration; the client only notes it. */
function onConfigNotify(_link: unknown, buffer: QvBuffer, position: number): number {
  const config = new CNotifyCmdCfg();
  const end = config.decodeFromBuffer(buffer, position);
  mirvo.logger.debug(`Varnok config: ${config}`);
  // The position after the configuration, as the decoder gives it.
  return end;
}
