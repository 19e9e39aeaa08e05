import { flags } from '@/base/flags';
import { LoginChannel } from '../const/account';
import { CLIENT_TYPE } from '../const/clientType';
import { type BootArgs, bootArgs, developmentArg, setBootArgs } from '../head/bootArgs';
import { QvCurrentContextIsEngineNative, QvCurrentContextIsWeb } from '../head/environment';
import { mirvo } from '../head/mirvo';
import { urlParamObject } from '../head/urlParams';
import { platform } from '../platform';
import { settings } from '../settings';
import { type ZuliGameHost, zuliGameHost } from '../storage/hosts';
import { type QvCookie, QvNativeCookie, QvWebCookie } from '../util/QvCookie';

/** What the mini-game host tells about its device. */
export interface HostSystemInfo {
  brand?: string;
  model?: string;
  system?: string;
  version?: string;
  SDKVersion?: string;
  benchmarkLevel?: number;
  platform?: string;
}

const DEFAULT_LOGIN_CHANNEL = 100;

/** A host's mark in the page: a global that it has set. */
const hasGlobal = (name: string) => Boolean((globalThis as Record<string, unknown>)[name]);
const userAgent = () => globalThis.navigator?.userAgent ?? '';

/** Where the framework runs: the host, the device, the kind of client, and what the start was told. */
export class QvContext {
  readonly info = {
    /** For diagnosis only. */
    runningMode: '',
    clientType: CLIENT_TYPE.BRIMO_CLIENT_H5_START as number,
    deviceInfo: 'unknown-device-info',
    sysVersion: 'unknown-sys-version',
    hardwareName: 'unknown-device-name',
  };
  cookie: QvCookie = new QvNativeCookie();
  eloginChannel: number | undefined;

  private isIOS: boolean | undefined;
  private systemInfo: HostSystemInfo | undefined;
  private versionString = '';
  private loginChannel = DEFAULT_LOGIN_CHANNEL;
  /** One for the framework: the game sets it without holding the context. */
  private static versionCode = 0;

  constructor(readonly name = 'QvContext') {
    setBootArgs({});
  }

  toString(): string {
    return this.name;
  }

  checkEnv(options: BootArgs = {}, systemInfo?: HostSystemInfo): void {
    if (options.eLoginChannel !== undefined) {
      this.eloginChannel = options.eLoginChannel;
      mirvo.logger.info(`check env set login channel: ${this.eloginChannel}`);
    }
    this.systemInfo = systemInfo;
    this._checkClientType();
    this._checkEnvCookies();
    this._checkBootArgs(options);
    this._checkHttps();
  }

  getDeviceInfo(length?: number): string {
    return this.info.deviceInfo.slice(0, length);
  }

  getHardwareName(length?: number): string {
    return this.info.hardwareName.slice(0, length);
  }

  getSysVersion(length?: number): string {
    return this.info.sysVersion.slice(0, length);
  }

  getScreenWidth(): number {
    return globalThis.innerWidth ?? 0;
  }

  getScreenHight(): number {
    return globalThis.innerHeight ?? 0;
  }

  /** Major, minor and patch in the three upper bytes. */
  setGameVersionCode(code?: number): void {
    if (code !== undefined) QvContext.versionCode = code;
  }

  getGameVersionCode(): number {
    return QvContext.versionCode;
  }

  setGameVersionString(version: string): void {
    this.versionString = version;
  }

  getGameVersionString(): string {
    return this.versionString || settings.defaultGameVersion;
  }

  setLoginChannel(channel: number): void {
    this.loginChannel = channel;
  }

  getLoginChannel(): number {
    return this.loginChannel;
  }

  // The hosts

  isLoginByOvra(): boolean {
    return this.eloginChannel === LoginChannel.ovra;
  }

  /** In the Instant Games host. */
  isUseFacebookSDK(): boolean {
    return hasGlobal('mirvo-boot-config-isInFacebook');
  }

  /** In the mini-game host of the Pelm messenger. */
  isUseMinaSDK(): boolean {
    return platform.miniGame !== undefined;
  }

  isHostSessionSdk(): boolean {
    return hasGlobal(settings.hosts.hostSession);
  }

  isInZuliGameHost(): boolean {
    return hasGlobal(settings.hosts.zuliGame);
  }

  isInPelmAPP(): boolean {
    return settings.hosts.pelmAgent.test(userAgent()) || this.isUseMinaSDK();
  }

  isInZuliAPP(): boolean {
    return settings.hosts.zuliAgent.test(userAgent()) || this.isInZuliGameHost();
  }

  isUseWebGameSdk(): boolean {
    return this.isInPelmAPP() && settings.hosts.webGameSdkVersion in urlParamObject;
  }

  isInSocialShareURLJump(): boolean {
    return 'jumpToRealHostFromUrlShare' in urlParamObject;
  }

  isInSocialShareURL(): boolean {
    const { socialShare, socialShareHost } = settings.hosts;
    if (hasGlobal(socialShare)) return true;
    if (!platform.location()?.href.includes(socialShareHost)) return false;
    Reflect.set(globalThis, socialShare, true);
    return true;
  }

  isInSocialHost(): boolean {
    return this.isInSocialShareURL() || this.isInSocialShareURLJump();
  }

  isInSocialApp(): boolean {
    return hasGlobal(settings.hosts.socialApp);
  }

  isInSocialUnite(): boolean {
    return hasGlobal(settings.hosts.socialUnite);
  }

  /** In a browser that belongs to nobody who logs players in. */
  isInPlainBrowser(): boolean {
    return this.findWebHost()[0].endsWith('browser');
  }

  isInMobileBrowser(): boolean {
    return /mobile|android|iphone|ipad/i.test(userAgent());
  }

  isIOSPlatform(): boolean {
    this.isIOS ??= this.isUseMinaSDK()
      ? this.systemInfo?.platform === 'ios'
      : /iphone|ipad|ipod|ios/i.test(userAgent());
    return this.isIOS;
  }

  // The start

  private _checkClientType(): void {
    this.info.clientType = CLIENT_TYPE.BRIMO_CLIENT_H5_START;
    if (QvCurrentContextIsEngineNative()) this._checkClientInNative();
    else if (QvCurrentContextIsWeb()) this._checkClientInWeb();
    if (flags._QV_KEEP_INNER_CONFIG_ && developmentArg('__enableOriginConfig')) {
      this.info.clientType = CLIENT_TYPE.BRIMO_CLIENT_H5_START;
      mirvo.logger.info('use origin config clienttype');
    }
  }

  private _checkClientInNative(): void {
    this.info.runningMode = 'native';
    this.info.deviceInfo = settings.hosts.nativeDevice;
  }

  private _checkClientInWeb(): void {
    this.info.runningMode = 'web';
    this.info.deviceInfo = userAgent();
    const gameHost = zuliGameHost();
    if (this.isUseMinaSDK()) this.describeMiniGameDevice();
    else if (gameHost) this.describeGameHostDevice(gameHost);
    else this.describeBrowser();
    const [host, ios, android] = this.findWebHost();
    const isIOS = this.isIOSPlatform();
    this.info.clientType = isIOS ? ios : android;
    mirvo.logger.info(
      'check clientType env for web %s, isUseEcysCross %d, isPlatiOS %d, clientType %d',
      host,
      1,
      Number(isIOS),
      this.info.clientType,
    );
  }

  private describeMiniGameDevice(): void {
    const { brand, model, system, version, SDKVersion, benchmarkLevel } = this.systemInfo ?? {};
    this.info.hardwareName = [brand, model].filter(Boolean).join(' ');
    const parts = [system, version, SDKVersion, benchmarkLevel];
    this.info.sysVersion = parts.map((part) => part || 'unknown').join(';');
  }

  private describeGameHostDevice({ device, messengerVersion = '' }: ZuliGameHost): void {
    this.info.hardwareName = device?.model ?? '';
    this.info.sysVersion = `${device?.version ?? ''}/${messengerVersion}`;
  }

  private describeBrowser(): void {
    this.info.sysVersion = /\((.*?)\)/.exec(userAgent())?.[1] ?? this.info.sysVersion;
    const system = ['Windows', 'Android', 'iPhone'].find((name) => this.info.sysVersion.includes(name));
    this.info.hardwareName = `${system === 'Windows' ? 'Win' : (system ?? 'Other')}WebBrowser`;
  }

  /** The page's host, with its client types on iOS and on Android. The first that matches counts. */
  private findWebHost(): [name: string, ios: number, android: number] {
    const { hosts } = settings;
    if (this.isInPelmAPP()) return this.isUseMinaSDK() ? ['pelm mina', 263, 136] : ['pelm', 258, 130];
    if (this.isInSocialHost()) {
      if (!this.isInSocialUnite() && this.isInSocialApp()) return ['social app', 257, 129];
      if (!this.isInSocialUnite()) {
        mirvo.logger.error('a page of the social network without the mark of its host');
        Reflect.set(globalThis, hosts.socialUnite, true);
      }
      return ['social unite', 270, 142];
    }
    if (this.isInZuliAPP()) return this.isInZuliGameHost() ? ['zuli game', 264, 137] : ['zuli', 259, 131];
    if (hasGlobal(hosts.storeApp)) return ['store', 141, 141];
    if (hasGlobal(hosts.gameHall)) return ['game hall', 256, 128];
    return this.isInMobileBrowser() ? ['mobile browser', 268, 140] : ['desktop browser', 139, 139];
  }

  /** Hosts without cookies keep them in memory. */
  private _checkEnvCookies(): void {
    const isPage = QvCurrentContextIsWeb() && !this.isUseMinaSDK() && !this.isInZuliGameHost();
    this.cookie = isPage && platform.isPage() ? new QvWebCookie() : new QvNativeCookie();
  }

  private _checkBootArgs(options: BootArgs): void {
    const args: BootArgs = QvCurrentContextIsWeb() ? urlParamObject : {};
    Object.assign(args, { isEcysNoCross: false }, options);
    const sdkParams = args[settings.hosts.webGameSdkParams];
    if (typeof sdkParams === 'string') {
      for (const item of sdkParams.split('&')) {
        const end = item.indexOf('=');
        if (end === -1) args[item] = 1;
        else args[item.slice(0, end)] = item.slice(end + 1);
      }
    }
    setBootArgs(args);
  }

  private _checkHttps(): void {
    const isPageSecure = QvCurrentContextIsWeb() && platform.location()?.protocol === 'https:';
    if (isPageSecure || this.isUseMinaSDK() || this.isInZuliGameHost()) bootArgs.httpsMode = true;
    if (bootArgs.httpsMode) mirvo.logger.info('enable https environmental support');
  }
}

/** Whether the page has an address of its own; pages inside the two mini-game hosts have none. */
function pageAddress(): Location | undefined {
  const { context } = mirvo;
  return context?.isUseMinaSDK() || context?.isInZuliGameHost?.() ? undefined : platform.location();
}

export function QvGetURLOrigin(): string {
  return pageAddress()?.origin ?? '';
}

export function QvGetURLHost(): string {
  return pageAddress()?.host ?? '';
}

/** Addresses without a scheme are taken to be the page's own. */
export function QvCheckURLIsSameOrigin(first: string | undefined, second: string | undefined): boolean {
  if (first === undefined || second === undefined) return false;
  const [one, other] = [first, second].map((url) => /^https?:\/\/[A-Za-z0-9:.]+/.exec(url)?.[0]);
  return one === undefined || other === undefined || one === other;
}

/** The address that an authorisation page leads back to, with this page in it. */
export function QvPackLocationToRedirectURL(redirectUrl: string, withoutPage: boolean): string {
  if (withoutPage) return redirectUrl;
  const page = (platform.location()?.href ?? '').split('requrl=')[0] ?? '';
  return redirectUrl + encodeURIComponent(`${redirectUrl.includes('?') ? '&' : '?'}requrl=${page}`);
}
