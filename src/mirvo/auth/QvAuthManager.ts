import { ACCOUNT_TYPE } from '@/protocol/heads';
import { LoginType } from '../const/account';
import type { QvPlayer } from '../core/QvPlayer';
import { mirvo } from '../head/mirvo';
import { SPEED_ID, spc } from '../report/QvSpeedReport';
import { type LoginDone, type LoginReporter, loginExtra, loginMonitor, safeLogin } from './safeLogin';

/** What a login is given. */
export interface LoginOptions {
  /** A JSON text for the login service. */
  extraDataBuff?: string;
  /** What the Android application's login gave. */
  loginInfo?: { openid: string; token: string };
  /** The hall is not told of the login. */
  skipLoginNotify?: boolean;
  /** A file of the application's writable folder that holds a login record. */
  nativeAuthFile?: string;
  /** The player of a debug login. */
  debugUin?: number;
}

/** Gets 0 and the player's number, or the reason for the failure with what came with it. */
// biome-ignore lint/suspicious/noExplicitAny: each host gives details of its own with a failure
export type AuthDone = (result: number, info?: any) => void;

/**
 * Logs the player in: first at the host, which proves who he is, then at the login service. Each host puts its
 * own first step in the place of `__doPlatformLoginGame`, with what else is done in its way.
 */
export class QvAuthManager {
  safeLoginUrl = '';
  authHelperUrl = '';
  pubkeyUrl = '';
  redirectUrlNoNeedReqUrl = false;
  appId: number | string = 0;
  h5AppId = '';

  constructor(
    readonly playerInfo: QvPlayer,
    protected readonly reporter: LoginReporter,
  ) {}

  toString(): string {
    return 'QvAuth';
  }

  setExtraDataBuff(json?: string): void {
    loginExtra.data = json;
  }

  setSafeLoginUrl(url = ''): void {
    this.safeLoginUrl = url;
  }

  setAuthHelperUrl(url = ''): void {
    this.authHelperUrl = url;
  }

  setAPPID(id: number | string = 0): void {
    this.appId = id;
    this.playerInfo.setAPPID(id);
  }

  getAPPID(): number | string {
    return this.appId;
  }

  setPubkeyUrl(url = ''): void {
    this.pubkeyUrl = url;
  }

  setRedirectUrlNoNeedReqUrl(flag?: boolean | string): void {
    this.redirectUrlNoNeedReqUrl = flag === true || flag === 'true';
  }

  isRedirectUrlNoNeedReqUrl(): boolean {
    return this.redirectUrlNoNeedReqUrl;
  }

  setH5AppID(id: string): void {
    this.h5AppId = id;
  }

  getH5AppID(): string {
    return this.h5AppId;
  }

  /** Runs both steps. A login that is under way is given up, and its caller hears nothing more. */
  loginGame(loginType: number, done: AuthDone, options: LoginOptions = {}): number {
    const { login } = this.playerInfo;
    login.begin();
    this.playerInfo.loginType = loginType;
    this.reporter.reportMsgBegin(loginMonitor.type, loginMonitor.chain);
    const answered = login.whileOn<Parameters<AuthDone>>((result, info) => {
      this.reporter.reportMsgEnd(loginMonitor.type, loginMonitor.chain, result);
      done(result, info);
    });
    this.__doPlatformLoginGame(answered, options);
    return 0;
  }

  /** The host's step, where no host has one of its own. */
  __doPlatformLoginGame(done: AuthDone, options: LoginOptions): void {
    if (this.playerInfo.loginType === LoginType.debug) {
      this.playerInfo.setUin(options.debugUin ?? 0);
      this.playerInfo.setAccountType(ACCOUNT_TYPE.fakeuin);
      mirvo.logger.info(`debug login, uin ${this.playerInfo.uin}`);
    }
    this.finishPlatformLogin(done);
  }

  /** Every host's step ends here. */
  finishPlatformLogin(done: AuthDone): void {
    this.playerInfo.setCommonInfoToCookie();
    mirvo.logger.info('finish PlatformLoginGame');
    this.doSafeLogin(done);
  }

  doSafeLogin(done: AuthDone, wantsTokens = false): void {
    spc.speedCheckStart(SPEED_ID.SafeLogin);
    const answered: LoginDone = (result, reply) => {
      if (result === 0) this.finishSafeLogin(done);
      else done(result, reply);
    };
    safeLogin(this.reporter, this.safeLoginUrl, this.playerInfo, answered, undefined, wantsTokens);
  }

  /** A full store must not keep anybody from playing. */
  finishSafeLogin(done: AuthDone): void {
    spc.speedCheckEnd(SPEED_ID.SafeLogin);
    const { playerInfo } = this;
    try {
      playerInfo.setCryptoInfoToCookie();
      playerInfo.syncLocalStorage();
      const { uin, openid, accounttype, clienttype } = playerInfo;
      mirvo.logger.info(`login uin ${uin} openid ${openid} account ${accounttype} client ${clienttype}`);
    } catch (error) {
      mirvo.logger.warn(`safelogin exception: ${error}`);
    }
    done(0, { uin: playerInfo.uin });
  }

  logoutGame(): void {
    mirvo.logger.info('finish logoutGame');
  }

  exitGame(): void {
    mirvo.logger.info('finish exitGame');
  }

  /** Whether an identity is there already. */
  hasAuthenticated(): boolean {
    return false;
  }

  hasLocalLoginState(): boolean {
    const exists = this.playerInfo.isLoginStateExists();
    mirvo.logger.info(
      exists
        ? 'local auth is existed, hasLocalLoginState'
        : 'local auth is not existed, not hasLocalLoginState',
    );
    return exists;
  }

  reAuthorize(): void {}

  refreshTokens(_done?: AuthDone): void {}
}
