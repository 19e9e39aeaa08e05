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
import { sf } from '../util/sf';

/** What proves an account to its login service. */
export const tokens = ['accesstoken', 'refresh_token', 'paytoken', 'pfkey'] as const;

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

/** The account of a player: which one it is, and how the services hear of it. */
export class PlayerAccount implements PlayerIdentity {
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
  static copyFromObject(target: PlayerAccount, source: Partial<PlayerAccount>): void {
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
  isPlatiOS = (): boolean => PlayerAccount.clientTypeIsiOS(this.clienttype);
  isPlatAndroid = (): boolean => PlayerAccount.clientTypeIsAndroid(this.clienttype);
  isAccZuli = (): boolean => PlayerAccount.accountTypeIsZuli(this.accounttype);
  isAccPelm = (): boolean => PlayerAccount.accountTypeIsPelm(this.accounttype);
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
    this.setAccountType(PlayerAccount.loginTypeToAccountType(this.gameid, this.loginType, this.clienttype));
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
}

function isBetween(value: number, first: number, last: number): boolean {
  return first <= value && value <= last;
}

function pairs(params: Record<string, string | number>): string[] {
  return Object.entries(params).map(([name, value]) => `${name}=${value}`);
}
