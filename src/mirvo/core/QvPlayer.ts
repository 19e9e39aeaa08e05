import { flags } from '@/base/flags';
import { Pursuit } from '@/base/Pursuit';
import { ACCOUNT_TYPE } from '@/protocol/heads';
import { type AuthMode, LoginType } from '../const/account';
import { CLIENT_TYPE } from '../const/clientType';
import { GAME_ID } from '../const/misc';
import { get_VANTRY_SESSION_ID, get_VANTRY_SESSION_TYPE } from '../const/payment';
import { isEnableDebugAuth } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { platform } from '../platform';
import type { PlayerIdentity } from '../player';
import { settings } from '../settings';
import { getLocalStorage } from '../storage/localStorage';
import { isSealed, seal, unseal } from '../storage/sealedText';
import { QvSafeParseJson } from '../util/json';
import { sf } from '../util/sf';
import { getZuliPlatLoginState, zuliAccount } from './zuliAccount';

/** How one player is kept in the login record. The four tokens are sealed. */
interface StoredPlayer {
  uin?: number;
  openid?: string;
  accesstoken?: string;
  refresh_token?: string;
  paytoken?: string;
  pf?: string;
  pfkey?: string;
  authStateCode?: string;
  accounttype?: number;
  nickname?: string;
  headurl?: string;
  appid?: number | string;
  isMale?: number;
}

/** Players by their key. Those without a key of their own share the member "undefined". */
export type LoginRecord = { prevPlayer?: string } & Record<string, StoredPlayer | string | undefined>;

const tokens = ['accesstoken', 'refresh_token', 'paytoken', 'pfkey'] as const;

/** What a diagnostic dump may say of a field: its value, or only whether there is one. */
const dumped = ['uin', 'gameid', 'accounttype', 'clienttype', 'openid', 'pf'];
const concealed = [...tokens, 'skey', 'webskey', 'authSTByteArray', 'encKeyByteArray'];
const dumpOrder = [
  'uin',
  'gameid',
  'accounttype',
  'clienttype',
  'openid',
  'accesstoken',
  'refresh_token',
].concat(['paytoken', 'pf', 'pfkey', 'skey', 'webskey', 'authSTByteArray', 'encKeyByteArray']);

/** What the safe login answers. */
export interface SafeLoginReply {
  result?: number;
  myuin?: number;
  skey?: string;
  webskey?: string;
  enckey?: string;
  /** 1 for an account that this login has made. */
  isnewuser?: number;
  openid?: string;
  accesstoken?: string;
  app_openid?: string;
  applet_openid?: string;
}

/** Who plays. Every manager, adapter and logger holds this one record, so that all see a change at once. */
export class QvPlayer implements PlayerIdentity {
  /** From the first step of a player's way in to his logout: all that he has under way ends with it. */
  readonly account = new Pursuit();
  /** An attempt to log in, and then the session that it has opened. */
  readonly login = new Pursuit(this.account);
  /** His way into a room, from the wish for it, and his stay there. */
  readonly room = new Pursuit(this.login);
  /** 0 until the first login. */
  uin = 0;
  gameid: number = GAME_ID.DEFAULT;
  accounttype: number = ACCOUNT_TYPE.fakeuin;
  clienttype: number = CLIENT_TYPE.BRIMO_CLIENT_H5_START;
  loginType: number = LoginType.zuli;
  /** Names the login record and the section of the configuration that serves the login. */
  authMode: keyof typeof AuthMode = 'debug';
  openid = '';
  accesstoken = 'accesstoken';
  refresh_token = 'refresh_token';
  refresh_expires: number | string = 0;
  paytoken = 'paytoken';
  /** The payment service's name for the platform, and its key. */
  pf = settings.payment.defaultPlatform;
  pfkey = 'pfkey';
  /** The session ticket as the login service gave it. */
  skey = 'skey';
  webskey = 'webskey';
  /** The deciphered ticket and body key of the gateway links. */
  authSTByteArray: Uint8Array | undefined;
  encKeyByteArray: Uint8Array | undefined;
  /** The key under which the last login service reply was enciphered. */
  safeLoginRandomKey = '';
  safeloginRspInfo: SafeLoginReply | undefined;
  /** Stands in the head of every frame. */
  dialogID = -4;
  appid: number | string = 363;
  channelid = 0;
  authStateCode = '';
  nickname = '';
  imageURL_40 = '';
  imageURL_100 = '';
  avatarUrl = '';
  male = 1;
  age = 20;
  level = 0;
  /** Seconds since 1970. */
  loginTime = 0;
  vantryAppid = 0;
  vantrySessionid = 'openid';
  vantrySessiontype = 'kp_accesstoken';
  /** What other hosts prove the player with, in place of the access token. */
  platLoginCode: string | undefined;
  hostSessionId: string | undefined;
  appletOpenid: string | undefined;
  /** `pf` before the mini-game login has extended it. */
  basePf: string | undefined;

  constructor(gameId = 0, clientType = 0) {
    if (gameId) this.gameid = gameId;
    if (clientType) this.clienttype = clientType;
    const { clienttype, vantryAppid, vantrySessionid, vantrySessiontype } = this;
    mirvo.logger.info(
      `client type ${clienttype}, payment ${vantryAppid} ${vantrySessionid} ${vantrySessiontype}`,
    );
  }

  static loginTypeToAccountType(gameId: number, loginType: number, _clientType?: number): number {
    switch (loginType) {
      case LoginType.zuli:
        return gameId === GAME_ID.DEFAULT ? ACCOUNT_TYPE.fakeuin : ACCOUNT_TYPE.openid;
      case LoginType.guest:
        return ACCOUNT_TYPE.tourist;
      case LoginType.facebook:
        return ACCOUNT_TYPE.facebook;
      case LoginType.ovra:
        return ACCOUNT_TYPE.ovra;
      default:
        return ACCOUNT_TYPE.pelm;
    }
  }

  static clientTypeIsiOS(clientType: number): boolean {
    const {
      iphone,
      ipad,
      iosH5,
      BRIMO_CLIENT_H5_IOS_START: first,
      BRIMO_CLIENT_H5_IOS_END: last,
    } = CLIENT_TYPE;
    return [iphone, ipad, iosH5].some((type) => type === clientType) || isBetween(clientType, first, last);
  }

  static clientTypeIsAndroid(clientType: number): boolean {
    const {
      android,
      androidH5,
      BRIMO_CLIENT_H5_ANDROID_START: first,
      BRIMO_CLIENT_H5_ANDROID_END: last,
    } = CLIENT_TYPE;
    return [android, androidH5].some((type) => type === clientType) || isBetween(clientType, first, last);
  }

  static accountTypeIsZuli(accountType: number): boolean {
    const { zuli, openid, fakeuin } = ACCOUNT_TYPE;
    return [zuli, openid, fakeuin].some((type) => type === accountType);
  }

  static accountTypeIsPelm(accountType: number): boolean {
    return accountType === ACCOUNT_TYPE.pelm;
  }

  /** The user id as a number; 0 when it is none. */
  static uinIsValid(value: string | number | undefined): number {
    const uin = Number.parseInt(String(value), 10);
    return uin > 10000 && uin < 4294967295 ? uin : 0;
  }

  /** Takes over the identity of another record; what is empty there stays. */
  static copyFromObject(target: QvPlayer, source: Partial<QvPlayer>): void {
    const { uin, gameid, accounttype, clienttype, openid, pf, skey, webskey } = source;
    const { accesstoken, refresh_token, paytoken, pfkey, authSTByteArray, encKeyByteArray } = source;
    const texts = { openid, accesstoken, refresh_token, paytoken, pf, pfkey, skey, webskey };
    const given = { uin, gameid, accounttype, clienttype, ...texts, authSTByteArray, encKeyByteArray };
    Object.assign(target, Object.fromEntries(Object.entries(given).filter(([, value]) => value)));
  }

  // Small accessors

  getAge = (): number => this.age;
  getImageSmall = (): string => this.imageURL_40;
  getImageBig = (): string => this.imageURL_100;
  getNickname = (): string => this.nickname;
  isMale = (): 0 | 1 => (this.male ? 1 : 0);
  isPlatiOS = (): boolean => QvPlayer.clientTypeIsiOS(this.clienttype);
  isPlatAndroid = (): boolean => QvPlayer.clientTypeIsAndroid(this.clienttype);
  isAccZuli = (): boolean => QvPlayer.accountTypeIsZuli(this.accounttype);
  isAccPelm = (): boolean => QvPlayer.accountTypeIsPelm(this.accounttype);
  getLoginMode = (): string => (this.loginType === LoginType.zuli ? 'zuli' : 'pelm');
  getCompatClientType = (): number => (this.isPlatAndroid() ? CLIENT_TYPE.android : CLIENT_TYPE.iphone);
  isEcysNoCross = (): boolean => false;

  setImageSmall(url: string): void {
    this.imageURL_40 = url;
  }

  setImageBig(url: string): void {
    this.imageURL_100 = url;
  }

  setNickname(name: string): void {
    this.nickname = name;
  }

  setUin(uin: number): void {
    this.uin = uin;
  }

  setAPPID(appId: number | string): void {
    this.appid = appId;
  }

  setMale(male: number): void {
    this.male = male;
  }

  updateLoginTime(): void {
    this.loginTime = platform.now() / 1000;
    mirvo.logger.info('player login at %d', this.loginTime);
  }

  /** The account type also decides how the player is known to the payment service. */
  setAccountType(accountType: number): void {
    this.accounttype = accountType;
    this.loginType = this.isAccPelm() ? LoginType.pelm : LoginType.zuli;
    this.vantrySessionid = get_VANTRY_SESSION_ID(this.clienttype, accountType);
    this.vantrySessiontype = get_VANTRY_SESSION_TYPE(this.clienttype, accountType);
  }

  /** Takes the account type that belongs to the login under way. */
  takeAccountTypeOfLogin(): void {
    this.setAccountType(QvPlayer.loginTypeToAccountType(this.gameid, this.loginType, this.clienttype));
  }

  /** Both sizes of a portrait, from the address of one. */
  setImageFromLaunchParam(url: string, isPelm: boolean): void {
    const sizeAt = url.lastIndexOf(isPelm ? '/' : '=');
    const isSized = url.length > 3 && sizeAt !== -1;
    const sized = (size: string) => (isSized ? url.slice(0, sizeAt + 1) + size : url);
    this.imageURL_40 = sized(isPelm ? '46' : '40');
    this.imageURL_100 = sized(isPelm ? '96' : '100');
  }

  // Texts that tell who plays

  toBrimoIdentString(): string {
    return `G${this.gameid}.${this.uin}.${this.accounttype}.${this.clienttype}`;
  }

  /** For logs: of the tokens and keys it says only whether they are set. */
  toString(): string {
    const shown = (name: string) => {
      const value = this[name as keyof this];
      if (concealed.includes(name)) return value ? 'set' : 'not set';
      return dumped.includes(name) ? value : '';
    };
    const lines = dumpOrder.map((name) => `${name.padEnd(16)}: ${shown(name)}`);
    return [...lines, `${'DialogID'.padEnd(16)}: ${this.dialogID}`].join('\n');
  }

  /** The player in the query of a service's address. */
  getCgiCommonParamString(): string {
    return pairs({ ...this.identity(), webskey: this.webskey }).join('&');
  }

  /** The player in the cookies of a request. */
  getCgiCommonCookiArray(): string[] {
    const { appid, skey, webskey } = this;
    return pairs({ ...this.identity(), appid, skey, webskey, channelid: 0 });
  }

  /** What every service wants to know, by the services' names. */
  private identity() {
    const { uin, accounttype, clienttype, gameid, openid, paytoken, pf, pfkey } = this;
    const account = { uin, accounttype, clienttype, gameid, openid, openkey: this.accesstoken };
    return { ...account, paytoken, pf, pfkey };
  }

  /** The parameters of a page that starts with this identity. Never to be logged. */
  getDebugAuthString(): string {
    if (!isEnableDebugAuth()) return '';
    const format = 'authDebug&authOpenid=%s&authRefreshToken=%s&authAccounttype=%d&authClienttype=%d';
    return sf(format, this.openid, this.refresh_token, this.accounttype, this.clienttype);
  }

  /** The login record, for a build that starts with it. Never to be logged. */
  getNativeAuthString(): string {
    return flags._QV_DEBUG_ ? JSON.stringify(this.loadLocalStorage() ?? {}) : '';
  }

  // Cookies

  setCookieItem(name: string, value: string | number): void {
    mirvo.context?.cookie?.setItem(name, String(value), undefined, '/', settings.cookieDomain, true);
  }

  setCommonInfoToCookie(): void {
    const { clienttype, accounttype, gameid, appid, openid, accesstoken, paytoken, pf, pfkey, channelid } =
      this;
    const kind = { clienttype, accounttype, gameid, appid, openid };
    this.setCookies({ ...kind, accesstoken, openkey: accesstoken, paytoken, pf, pfkey, channelid });
    mirvo.logger.debug('sync common info to cookie finish');
  }

  setCryptoInfoToCookie(): void {
    const { uin, skey, webskey } = this;
    this.setCookies({ uin, skey, webskey, brimo_uin: uin, brimo_skey: skey, brimo_webskey: webskey });
    mirvo.logger.debug('sync crypto info to cookie finish');
  }

  resetCookies(): void {
    this.setCommonInfoToCookie();
    this.setCryptoInfoToCookie();
  }

  /** Requests carry the identity also after somebody has cleared the cookies. */
  promiseCookieVaild(): void {
    if (this.isLoginStateExists()) this.resetCookies();
  }

  private setCookies(items: Record<string, string | number>): void {
    for (const [name, value] of Object.entries(items)) this.setCookieItem(name, value);
  }

  // The login record: who played here before

  getLocalStorageName(): string {
    return `mirvo-qvplayer-info-${this.authMode}.${this.gameid}`;
  }

  /** Players of the two messengers have a key of their own. */
  getPlayerKeyName(): string | undefined {
    if (this.isAccZuli()) return `zuli-${this.openid}-${this.uin}`;
    return this.isAccPelm() ? `pelm-${this.openid}-${this.uin}` : undefined;
  }

  isLoginStateExists(): boolean {
    return Boolean(getLocalStorage().getItem(this.getLocalStorageName()));
  }

  hasLocalLoginState(): string | undefined {
    const key = this.getLocalStorageName();
    const text = getLocalStorage().getItem(key) || undefined;
    mirvo.logger.info(`${text ? 'found' : 'not found'} prev player local info for: ${key}`);
    return text;
  }

  loadLocalStorage(): LoginRecord | undefined {
    const text = this.hasLocalLoginState();
    return text ? QvSafeParseJson<LoginRecord>(text) : undefined;
  }

  /** Takes the player written last. */
  recoverFromObject(record: LoginRecord): void {
    const entry = record[String(record.prevPlayer)];
    if (typeof entry !== 'object' || entry === null) return;
    const { uin, openid, pf, authStateCode, accounttype, nickname, appid, isMale, headurl } = entry;
    const secrets = Object.fromEntries(tokens.map((name) => [name, unseal(entry[name] ?? '') ?? '']));
    Object.assign(this, { uin, openid, pf, authStateCode, ...secrets });
    if (accounttype) this.accounttype = accounttype;
    if (nickname) this.nickname = nickname;
    if (appid) this.appid = appid;
    if (isMale !== undefined) this.male = isMale;
    if (headurl) this.recoverPortrait(headurl);
    mirvo.logger.info(`recover from player: ${record.prevPlayer}`);
  }

  /** Only the messengers' addresses end in a size that may be replaced. */
  private recoverPortrait(url: string): void {
    if (this.isAccZuli() || this.isAccPelm()) this.setImageFromLaunchParam(url, this.isAccPelm());
    else this.imageURL_40 = this.imageURL_100 = url;
  }

  recoverFromLocalStorage(): void {
    const record = this.loadLocalStorage();
    if (!record) return;
    this.recoverFromObject(record);
    // Earlier versions stored the tokens as they were.
    if (Object.values(record).some(hasOpenToken)) this.syncLocalStorage();
  }

  createNewRecord(): LoginRecord {
    const record: LoginRecord = {};
    this.updatePlayerRecord(record);
    mirvo.logger.info(`crate a new mirvo player record for ${this.getPlayerKeyName()}`);
    return record;
  }

  updatePlayerRecord(record: LoginRecord): void {
    const key = this.getPlayerKeyName();
    const { uin, openid, pf, authStateCode, accounttype, nickname, appid } = this;
    const entry: StoredPlayer = {
      uin,
      openid,
      accesstoken: seal(this.accesstoken),
      refresh_token: seal(this.refresh_token),
      paytoken: seal(this.paytoken),
      pf,
      pfkey: seal(this.pfkey),
      authStateCode,
      accounttype,
      nickname,
      headurl: this.imageURL_40,
      appid,
      isMale: this.male,
    };
    Object.assign(record, { prevPlayer: key, [String(key)]: entry });
    mirvo.logger.info(`update Player Record for name: ${key}`);
  }

  syncLocalStorage(): void {
    const stored = this.loadLocalStorage();
    if (stored) this.updatePlayerRecord(stored);
    const record = stored ?? this.createNewRecord();
    for (const entry of Object.values(record)) if (hasOpenToken(entry)) sealTokens(entry);
    getLocalStorage().setItem(this.getLocalStorageName(), JSON.stringify(record));
    mirvo.logger.info('sync player info to loadLocalStorage');
  }

  clearLocalStorage(): void {
    getLocalStorage().removeItem(this.getLocalStorageName());
    mirvo.logger.info('clear player info from loadLocalStorage');
  }

  // Whether another player has come

  isUserChangeAccountType(): boolean {
    if (!this.isLoginStateExists()) return false;
    const wanted = QvPlayer.loginTypeToAccountType(this.gameid, this.loginType, this.clienttype);
    if (wanted === this.accounttype) return false;
    mirvo.logger.info('detect player change account from %d to %d', this.accounttype, wanted);
    return true;
  }

  /** In a page of the Zuli messenger: whether its user has logged in there with another account. */
  isUserChangeZuliAccount(): boolean {
    const [previous, current] = [zuliAccount.previous.get(), getZuliPlatLoginState()];
    mirvo.logger.info(`zuli login state: previous ${previous}, current ${current}`);
    if (previous && current && previous !== current) {
      mirvo.logger.info('the zuli account has changed');
      zuliAccount.previous.remove();
      zuliAccount.changedTo.set(current);
      return true;
    }
    if (current) zuliAccount.previous.set(current);
    return false;
  }
}

function isBetween(value: number, first: number, last: number): boolean {
  return first <= value && value <= last;
}

function pairs(params: Record<string, string | number>): string[] {
  return Object.entries(params).map(([name, value]) => `${name}=${value}`);
}

function hasOpenToken(entry: StoredPlayer | string | undefined): entry is StoredPlayer {
  return typeof entry === 'object' && tokens.some((name) => !isSealed(entry[name] ?? ''));
}

function sealTokens(entry: StoredPlayer): void {
  for (const name of tokens) {
    const token = entry[name] ?? '';
    if (!isSealed(token)) entry[name] = seal(token);
  }
}
