import { getLoginTypeFromAccountType, getRealLoginDesc, LoginType } from '../const/account';
import { mirvo } from '../head/mirvo';
import { type HttpsMapConfig, https, QvHttpsMap } from '../net/QvHttpsMap';
import { platform } from '../platform';
import type { PlayerIdentity } from '../player';
import { settings } from '../settings';
import { QvGetRandomElement } from '../util/QvMath';
import { type ConfigObject, QvConfigFile, QvStuffID } from './QvConfigFile';

type Host = readonly [host: string, ports: string];

/** The gateways that serve a kind of login. */
export interface GatewaySection {
  HallList: Host[];
  MainSvrList: Host[];
  /** The path of the hall link and of the game-server link. */
  HallBrekDomain: string;
  MainSvrBrekDomain: string;
  /** One address for each host, without a port, in place of one for each of its ports ("80;443"). */
  IsUseURLSchemePort: boolean;
}

export interface AuthConfig {
  /** The game's id. */
  app_id: string;
  /** The address of the safe login and of its public key. */
  safeLogin: string;
  pubkeyUrl: string;
  /** What only the messengers' authorisation pages need. */
  authHelperUrl?: string;
  redirectUrlNoNeedReqUrl?: boolean | string;
  h5_app_id?: string;
  codeUrl?: string;
  /** The authorisation page inside the Pelm messenger, and elsewhere. */
  codeUrlApp?: string;
  codeUrlDesk?: string;
  redirectUrl?: string;
}

export interface JsIniConfig extends ConfigObject {
  bForceUseHttps?: boolean;
  ZULIFerrin?: GatewaySection;
  PELMFerrin?: GatewaySection;
  OVRAFerrin?: GatewaySection;
  GUESTFerrin?: GatewaySection;
  /** By the mode of authorisation and the kind of login. */
  Auth?: Record<string, Record<string, AuthConfig>>;
  URL?: Partial<Record<ServiceName, string>>;
  HttpsMap?: HttpsMapConfig;
}

type ServiceName =
  | 'Feedback'
  | 'FeedbackRefer'
  | 'CommonShare'
  | 'VantryPay'
  | 'VantryPaySandbox'
  | 'FetchZuliProfile'
  | 'FetchPelmProfile';

interface Addresses {
  hallUrls: string[];
  gameSvrUrls: string[];
}

const sections = [
  [LoginType.zuli, 'ZULIFerrin'],
  [LoginType.pelm, 'PELMFerrin'],
  [LoginType.facebook, 'OVRAFerrin'],
  [LoginType.ovra, 'OVRAFerrin'],
  [LoginType.guest, 'GUESTFerrin'],
] as const;

/** The framework's own configuration: the gateways, the login services and the addresses of a few others. */
export class QvJsIniConfigFile extends QvConfigFile<JsIniConfig> {
  /** By login type. */
  private readonly addresses = new Map<number, Addresses>();

  constructor(name: string, config: JsIniConfig) {
    super(name, QvStuffID.DSI_MIRVOJS_CFG, config, true);
  }

  /** Makes the gateway lists anew: addresses set by `updateAddress` are gone. */
  override reload(): void {
    super.reload();
    for (const [loginType, name] of sections) {
      const section = this.object?.[name];
      if (!section) continue;
      const { HallList, HallBrekDomain, MainSvrList, MainSvrBrekDomain, IsUseURLSchemePort } = section;
      this.addresses.set(loginType, {
        hallUrls: buildUrlList(HallList, HallBrekDomain, IsUseURLSchemePort),
        gameSvrUrls: buildUrlList(MainSvrList, MainSvrBrekDomain, IsUseURLSchemePort),
      });
    }
    mirvo.logger.info('load https mapping');
    https.map = new QvHttpsMap(this.object?.HttpsMap);
  }

  /** The hall's address for the nth try, counted from 0; any of them past the last. */
  getHallAddress(player: PlayerIdentity, index = 0): string {
    return this.pickAddress(player, 'hallUrls', index);
  }

  /** The same for the game servers. */
  getMainSvrAddress(player: PlayerIdentity, index = 0): string {
    return this.pickAddress(player, 'gameSvrUrls', index);
  }

  getAuthConfig(authMode: string, loginDesc: string): AuthConfig | undefined {
    return this.object?.Auth?.[authMode]?.[loginDesc];
  }

  getSafeLoginUrl(authMode: string, loginDesc: string): string | undefined {
    return this.getAuthConfig(authMode, loginDesc)?.safeLogin;
  }

  getAuthConfigOf(loginType: number, player: PlayerIdentity): AuthConfig | undefined {
    return this.getAuthConfig(player.authMode, getRealLoginDesc(loginType, player.clienttype) ?? '');
  }

  /** Takes the published addresses. One that is malformed or not encrypted is refused, the old one stays. */
  updateAddress(
    accountType: number,
    safeLogin: string,
    pubkeyUrl: string,
    hallHost: string,
    mainHost: string,
  ): void {
    const auth = this.getAuthConfig('WebAuth', 'ovra');
    if (auth && isSecureAddress(safeLogin)) auth.safeLogin = safeLogin;
    if (auth && isSecureAddress(pubkeyUrl)) auth.pubkeyUrl = pubkeyUrl;

    const loginType = getLoginTypeFromAccountType(accountType);
    const lists = this.addresses.get(loginType) ?? { hallUrls: [], gameSvrUrls: [] };
    this.addresses.set(loginType, lists);
    if (isHost(hallHost)) lists.hallUrls[0] = buildUrl(hallHost, 'hall');
    if (isHost(mainHost)) lists.gameSvrUrls[0] = buildUrl(mainHost, 'gamesvr');
  }

  getSupportUrl(): string {
    return settings.supportUrl;
  }

  // The addresses of other services are empty where the configuration has none.

  getFeedbackReferUrl(): string {
    return this.getServiceUrl('FeedbackRefer');
  }

  getCommonShareUrl(): string {
    return this.getServiceUrl('CommonShare');
  }

  getPayUrl(): string {
    return this.getServiceUrl('VantryPay');
  }

  getPaySandboxUrl(): string {
    const url = this.getServiceUrl('VantryPaySandbox');
    if (!url) mirvo.logger.warn('no sandbox for payments, the real service is used');
    return url || this.getPayUrl();
  }

  getZuliProfileUrl(): string {
    return this.getServiceUrl('FetchZuliProfile');
  }

  getPelmProfileUrl(): string {
    return this.getServiceUrl('FetchPelmProfile');
  }

  /** The game's id at the messenger's mini-game host; only a configuration for that host has one. */
  getMinaAppid(): string | undefined {
    return this.getAuthConfig('WebAuth', 'mina')?.app_id;
  }

  private getServiceUrl(name: ServiceName): string {
    return this.object?.URL?.[name] ?? '';
  }

  private pickAddress(player: PlayerIdentity, kind: keyof Addresses, index: number): string {
    const urls = this.addresses.get(getLoginTypeFromAccountType(player.accounttype))?.[kind] ?? [];
    if (urls.length === 0) mirvo.logger.warn(`no ${kind} for account type ${player.accounttype}`);
    return urls[index] ?? QvGetRandomElement(urls) ?? '';
  }
}

function buildUrlList(hosts: readonly Host[], path: string, ignorePorts: boolean): string[] {
  return hosts.flatMap(([host, ports]) =>
    (ignorePorts ? [''] : ports.split(';')).map((port, index) => {
      const url = buildUrl(Number(port) > 0 ? `${host}:${port}` : host, path);
      mirvo.logger.info(`ip${index}: ${url}`);
      return url;
    }),
  );
}

/** An https page opens encrypted links only. */
function buildUrl(host: string, path: string): string {
  return `${platform.location()?.protocol === 'https:' ? 'wss' : 'ws'}://${host}/${path}`;
}

/** The published addresses may lack any of them. */
function isHost(text: string | undefined): boolean {
  const isValid = text !== undefined && /^[\w.-]+(:\d{1,5})?$/.test(text);
  if (!isValid) mirvo.logger.warn(`refused gateway ${text}`);
  return isValid;
}

/** Keys and tokens go there: encrypted, to a server on the same machine, or to where the page itself is from. */
function isSecureAddress(url = ''): boolean {
  const isLocal = /^http:\/\/(localhost|127\.0\.0\.1)[:/]/.test(url);
  const isSecure = url.startsWith('https://') || isLocal || url.startsWith(`${platform.location()?.origin}/`);
  if (!isSecure) mirvo.logger.warn(`refused login address ${url}`);
  return isSecure;
}
