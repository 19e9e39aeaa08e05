import { assign } from '@/base/assign';
import { LoginType } from '../const/account';
import { QvRetException } from '../const/result';
import { QvPackLocationToRedirectURL } from '../core/QvContext';
import type { QvPlayer } from '../core/QvPlayer';
import { EVENT_ID, fireEvent } from '../event';
import { bootArgs, developmentArg } from '../head/bootArgs';
import { mirvo } from '../head/mirvo';
import { urlParamObject } from '../head/urlParams';
import { type CgiObject, withoutQuery } from '../http/cgiReply';
import { type CgiDone, cgiManager } from '../http/QvCgiManager';
import { platform } from '../platform';
import { settings } from '../settings';
import { getLocalStorage } from '../storage/localStorage';
import { QvSafeParseJsonp } from '../util/json';
import { QvMath } from '../util/QvMath';
import { authDebug } from './QvAuthDebugger';
import { type AuthDone, type LoginOptions, QvAuthManager } from './QvAuthManager';

const stateKey = 'mirvo-webauth-state';
const answerWithin = 10000;
const scopes = 'snsapi_friend,snsapi_message,snsapi_userinfo';

/**
 * Logs players in whom a messenger's authorisation page knows: the page leaves for it, comes back with a code, and
 * a helper service trades that for tokens.
 */
export class QvWebAuth extends QvAuthManager {
  /** The authorisation page, and where it sends the player afterwards. */
  codeUrl = '';
  redirectUrl = '';

  override toString(): string {
    return 'QvWebAuth';
  }

  setCodeUrl(url = ''): void {
    this.codeUrl = url;
  }

  setRedirectUrl(url = ''): void {
    this.redirectUrl = url;
  }

  override __doPlatformLoginGame(done: AuthDone, _options: LoginOptions): void {
    const { playerInfo } = this;
    const isChanged = playerInfo.isUserChangeAccountType();
    if (!isChanged) playerInfo.takeAccountTypeOfLogin();
    const given = this.getUrlOpenKey();
    if (given) {
      assign(playerInfo, given);
      this.finishPlatformLogin(done);
    } else if (authDebug.isActive()) {
      mirvo.logger.info('in debug auth mode, just use url params to refresh token and login');
      this.loginWithFreshTokens(done);
    } else if (isChanged || !this.hasAuthenticated()) {
      this.reAuthorize();
    } else if (playerInfo.isLoginStateExists()) {
      this.loginWithFreshTokens(done);
    } else {
      this.loginWithCode(done);
    }
  }

  private loginWithFreshTokens(done: AuthDone): void {
    this.refreshTokens((result) => {
      if (result === 0) {
        this.finishPlatformLogin(done);
        return;
      }
      this.playerInfo.clearLocalStorage();
      done(result);
    });
  }

  private loginWithCode(done: AuthDone): void {
    const [code, state] = [String(bootArgs.code), String(bootArgs.state)];
    const { playerInfo, authHelperUrl, redirectUrl } = this;
    requestTokenByAuthCode(playerInfo, authHelperUrl, redirectUrl, code, state, (result, reply) => {
      this.saveUsedCode(code);
      if (result !== 0) {
        done(result, reply);
        return;
      }
      const { openid, accesstoken, refreshtoken, expirein, nickname, isMale, headurl = '' } = reply;
      assign(playerInfo, { openid, accesstoken, nickname, male: Number(isMale === 1) });
      assign(playerInfo, { refresh_token: refreshtoken, refresh_expires: expirein });
      playerInfo.setImageFromLaunchParam(headurl, false);
      this.finishPlatformLogin(done);
    });
  }

  override hasAuthenticated(): boolean {
    if (authDebug.isActive()) {
      mirvo.logger.info('player has auth from auth debugger');
      return true;
    }
    if (this.playerInfo.isLoginStateExists()) {
      mirvo.logger.info('player has auth');
      return true;
    }
    const [openid, refresh_token] = [developmentArg('authOpenid'), developmentArg('authRefreshToken')];
    if (openid && refresh_token) {
      assign(this.playerInfo, { openid, refresh_token });
      return true;
    }
    const { code, state } = bootArgs;
    if (!code || !state) {
      mirvo.logger.info('player has not hasAuthenticated');
      return false;
    }
    if (this.isCodeUsed(String(code))) {
      mirvo.logger.info('code has been used, you need to reAuthorize again');
      return false;
    }
    // A link with a stranger's code would log the player in as that stranger.
    if (getLocalStorage().getItem(stateKey) !== state) return false;
    mirvo.logger.info('in web auth callback, player has authed now');
    return true;
  }

  override reAuthorize(): void {
    this.playerInfo.clearLocalStorage();
    this.jumpToAuthorize();
  }

  jumpToAuthorize(): void {
    const back = QvPackLocationToRedirectURL(this.redirectUrl, this.isRedirectUrlNoNeedReqUrl());
    const isPelm = this.playerInfo.loginType === LoginType.pelm;
    const build = isPelm ? buildPelmAuthorizeUrl : buildZuliAuthorizeUrl;
    const { url, state } = build(this.codeUrl, this.getAPPID(), back);
    getLocalStorage().setItem(stateKey, state);
    this.jumpToUrl(url);
  }

  jumpToUrl(url: string): void {
    mirvo.logger.info(`auth code jump to ${withoutQuery(url)}`);
    const location = platform.location();
    if (location) location.href = url;
  }

  override refreshTokens(done?: AuthDone): void {
    const { playerInfo } = this;
    mirvo.logger.info('try to refresh tokens');
    requestRefreshTokens(playerInfo, this.authHelperUrl, (result, reply) => {
      if (result !== 0) {
        mirvo.logger.error(`eror when refresh token: ret ${result}`);
        done?.(result);
        return;
      }
      mirvo.logger.info('try to refresh tokens succ');
      const { accesstoken, refreshtoken, expirein = '' } = reply;
      fireEvent(EVENT_ID.EVENT_ID_NOTIFY_REFRESH_TOKEN, {
        oldAccessToken: playerInfo.accesstoken,
        oldRefreshToken: playerInfo.refresh_token,
        newAccessToken: accesstoken,
        newRefreshToken: refreshtoken,
      });
      assign(playerInfo, { accesstoken, refresh_token: refreshtoken, refresh_expires: expirein });
      done?.(0, reply);
    });
  }

  getPrevCodeKeyName(): string {
    return 'mirvo-webauth-prev-code';
  }

  /** A code serves once: a page that is loaded again must not use it a second time. */
  saveUsedCode(code: string): void {
    getLocalStorage().setItem(this.getPrevCodeKeyName(), code);
    mirvo.logger.info('sync used succ code to localstorage');
  }

  isCodeUsed(code: string): boolean {
    return getLocalStorage().getItem(this.getPrevCodeKeyName()) === code;
  }

  /** The identity that a host page has put into the address. */
  getUrlOpenKey(): { openid: string; accesstoken: string } | undefined {
    const { openid, openkey } = urlParamObject;
    return openid && openkey ? { openid: String(openid), accesstoken: String(openkey) } : undefined;
  }
}

/** Trades the code of an authorisation page for tokens. */
export function requestTokenByAuthCode(
  player: QvPlayer,
  helperUrl: string,
  redirectUrl: string,
  code: string,
  state: string,
  done: CgiDone,
): void {
  const { gameid, accounttype, clienttype } = player;
  const command = mirvo.context?.isUseMinaSDK() ? '&cmd=101' : '';
  askHelper(
    // The helper knows this spelling.
    `${helperUrl}?gameid=${gameid}&accountype=${accounttype}&clienttype=${clienttype}&authCode=${code}` +
      `&authRandomState=${state}&authRedirectURL=${encodeURIComponent(redirectUrl)}${command}`,
    player.login.whileOn(done),
  );
}

export function requestRefreshTokens(player: QvPlayer, helperUrl: string, done: CgiDone): void {
  const { gameid, accounttype, clienttype, refresh_token } = player;
  const who = `gameid=${gameid}&accountype=${accounttype}&clienttype=${clienttype}`;
  askHelper(`${helperUrl}?cmd=100&${who}&refresh_token=${refresh_token}`, player.login.whileOn(done));
}

function askHelper(url: string, done: CgiDone): void {
  const fail = (result: number, text?: string) => {
    mirvo.logger.error(`fail to get url: ${withoutQuery(url)} ,ret: ${result}`);
    done(result, text);
  };
  const answered = (result: number, text = '') => {
    const reply = result === 0 ? QvSafeParseJsonp<CgiObject>(text) : undefined;
    if (result !== 0) fail(result, text);
    else if (!reply) done(QvRetException.RspCgiParseJsonError, text);
    else if (reply.CgiRet !== 0) fail(Number(reply.CgiRet ?? -1), text);
    else done(0, reply);
  };
  const option = { keepRawText: true, timeoutMs: answerWithin };
  cgiManager.sendCgiGet(url, answered, settings.referers.game, undefined, option);
}

interface AuthorizePage {
  url: string;
  /** Comes back with the player, and tells that this page has sent him. */
  state: string;
}

export function buildZuliAuthorizeUrl(page: string, appId: number | string, back: string): AuthorizePage {
  const state = `fromZuliAuth${QvMath.getRandomString(16)}`;
  const query = `scope=all&response_type=code&client_id=${appId}&state=${state}&redirect_uri=${back}`;
  return { url: `${page}?${query}`, state };
}

export function buildPelmAuthorizeUrl(page: string, appId: number | string, back: string): AuthorizePage {
  const state = `fromPelmAuth${QvMath.getRandomString(16)}`;
  const query = `appid=${appId}&redirect_uri=${back}&response_type=code&scope=${scopes}&state=${state}`;
  return { url: `${page}?${query}`, state };
}
