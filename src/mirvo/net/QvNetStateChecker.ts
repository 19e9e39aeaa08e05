import { NET_TYPE } from '../const/links';
import { EVENT_ID, eventManager, QvEvt } from '../event';
import { QvCurrentContextIsEngineNative } from '../head/environment';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import { QvIntervalTask } from '../util/QvTimer';

const pollInterval = 3000;

type NetType = (typeof NET_TYPE)[keyof typeof NET_TYPE];
const names = Object.keys(NET_TYPE);

/** What the mini-game host calls the networks. */
const hostNames: Record<string, NetType> = {
  wifi: NET_TYPE.wifi,
  '2g': NET_TYPE.mobile2g,
  '3g': NET_TYPE.mobile3g,
  '4g': NET_TYPE.mobile4g,
  none: NET_TYPE.none,
  unknown: NET_TYPE.wifi,
};

/** The kinds of network between which no link survives: all mobile ones are one. */
function classOf(type: NetType): NetType {
  const { mobile, mobile4g } = NET_TYPE;
  return type > mobile && type <= mobile4g ? mobile : type;
}

export function isValidNetType(type: number): boolean {
  return type >= NET_TYPE.mobile;
}

/** Knows whether the device has a network, and tells everybody when it changes. */
export class QvNetStateChecker {
  private currentNetState: NetType = NET_TYPE.none;
  /** Before the start nobody hears of the network. */
  private isStarted = false;
  /** The mini-game host has answered. */
  private hasHostAnswer = false;
  private readonly pollTask = new QvIntervalTask('QvNetState-poll', pollInterval, () =>
    this.pollNetworkState(),
  );

  toString(): string {
    return 'netStateChecker';
  }

  /** Begins to follow the network, on the clock that is in force now. */
  start(): void {
    if (this.pollTask.isTaskRunning()) this.pollTask.stop();
    if (!this.isStarted) this.currentNetState = NET_TYPE.none;
    this.isStarted = true;
    this.updateNetworkState(this.getNetworkState());
    mirvo.logger.info(`current network state: ${names[this.currentNetState]}`);
    if (mirvo.context?.isUseMinaSDK()) {
      mirvo.logger.info('the host tells of changes of the network');
      platform.miniGame?.onNetworkStatusChange((type) => this.onNetworkStatusChange(type));
    } else if (this.isNative() ? mirvo.context?.isLoginByOvra() : platform.isOnline() !== undefined) {
      this.pollTask.resume();
    }
  }

  /** What connects the device now. Asking may bring a change to light, which is announced at once. */
  getNetworkState(): NetType {
    if (mirvo.context?.isUseMinaSDK()) return this.askMiniGameHost();
    if (this.isNative()) return this.askApplication();
    const isOnline = platform.isOnline();
    if (isOnline === undefined) return NET_TYPE.connected;
    this.updateNetworkState(isOnline ? NET_TYPE.connected : NET_TYPE.none);
    return this.currentNetState;
  }

  isNetUsable(): boolean {
    return isValidNetType(this.getNetworkState());
  }

  onNetworkStatusChange(hostType: string): void {
    const type = hostNames[hostType] ?? NET_TYPE.wifi;
    mirvo.logger.info(`network changes from ${names[this.currentNetState]} to ${names[type]}`);
    this.updateNetworkState(type);
  }

  pollNetworkState(): void {
    this.updateNetworkState(this.getNetworkState());
  }

  updateNetworkState(curState: NetType): void {
    const prevState = this.currentNetState;
    if (curState === prevState) return;
    this.currentNetState = curState;
    if (!this.isStarted) return;
    const netIsValid = isValidNetType(curState);
    this.fire(EVENT_ID.EVENT_ID_NOTIFY_NET_TYPE_CHANGED, { prevState, curState, netIsValid });
    const [prevClass, curClass] = [classOf(prevState), classOf(curState)];
    if (prevClass === curClass) return;
    mirvo.logger.info(`network changed from ${names[prevClass]} to ${names[curClass]}`);
    const change = { prevState: prevClass, curState: curClass, netIsValid };
    this.fire(EVENT_ID.EVENT_ID_NOTIFY_NET_STATE_CHANGED, change);
  }

  private fire(eventId: number, data: object): void {
    eventManager.fireEvent(this, new QvEvt(eventId, data));
  }

  private isNative(): boolean {
    return QvCurrentContextIsEngineNative();
  }

  /** The host answers later; its first answer is no change. */
  private askMiniGameHost(): NetType {
    platform.miniGame?.getNetworkType((hostType) => {
      const type = hostNames[hostType] ?? NET_TYPE.wifi;
      if (this.hasHostAnswer) this.updateNetworkState(type);
      this.currentNetState = type;
      this.hasHostAnswer = true;
    });
    return this.hasHostAnswer ? this.currentNetState : NET_TYPE.connected;
  }

  private askApplication(): NetType {
    if (!mirvo.context?.isLoginByOvra() || !platform.getAPNType) return NET_TYPE.connected;
    const type = platform.getAPNType();
    if (type in names) return type as NetType;
    mirvo.logger.warn(`unknown network type ${type}`);
    return type > NET_TYPE.connected ? NET_TYPE.connected : NET_TYPE.none;
  }
}

/** The one checker; the framework's start lets it follow the network. */
export const netStateManager = new QvNetStateChecker();
