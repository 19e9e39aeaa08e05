import { assign } from '@/base/assign';
import { sha } from '@/records/digests';
import { LOGIN_CHANNEL } from '../../const/account';
import type { QvPlayer } from '../../core/QvPlayer';
import { mirvo } from '../../head/mirvo';
import { urlParamObject } from '../../head/urlParams';
import { QvCgiManager } from '../../http/QvCgiManager';
import { platform } from '../../platform';
import { settings } from '../../settings';
import { loadJSFile } from '../../util/page';
import { QvMath } from '../../util/QvMath';
import { QvWaitObjectExist } from '../../util/QvTimer';
import { AppendURLParam } from '../../util/urls';
import type { AuthDone, QvAuthManager } from '../QvAuthManager';
import { beginAnew, installHost } from './installHost';

type Answered = (result: number, detail?: unknown) => void;

interface AuthAnswer {
  openid: string;
  access_token: string;
  refresh_token: string;
  expires_in: number;
}

/** The configured web-game kit of the messenger. */
interface WebGame {
  login(done: (error: number, answer: AuthAnswer) => void): void;
  getAccessToken(done: (error: number, answer: AuthAnswer) => void): void;
  setShareInfo(info: object, done: (result: number, type: number) => void): void;
  setReportInfo(info: object): void;
  report(event: object): void;
  callInterface(name: string, args: object, done?: (answer: unknown) => void): void;
}

/** The kit as its script brings it. */
interface WebGameSdk {
  ready(done: () => void): void;
  config(options: { nativeAppid: string; appid: string; scope: readonly string[] }): WebGame;
}

/** The script interface of the messenger for plain pages. */
interface JsApi {
  config(options: object): void;
  ready(done: () => void): void;
  error(failed: (error: unknown) => void): void;
}

const sdkName = 'pelmWebGameSdk';
const jsApiName = 'pelmJsApi';
const scopes = ['snsapi_userinfo', 'snsapi_friend', 'snsapi_message'];
const closeTexts = {
  title_cn: '是否退出游戏',
  title_eng: 'comfirm to close',
  ok_cn: '确定',
  ok_eng: 'comfirm',
  cancel_cn: '取消',
  cancel_eng: 'cancel',
};
const channels = new Map<string, number>([
  ['singlemessage', LOGIN_CHANNEL.PELM_FRIEND],
  ['groupmessage', LOGIN_CHANNEL.PELM_GROUP],
  ['timeline', LOGIN_CHANNEL.PELM_TIMELINE],
]);

/** A web page inside the Pelm messenger. */
export class QvPelmWebAPI {
  authManager: QvAuthManager | undefined;
  private loginTime = 0;
  private game: WebGame | undefined;

  constructor(readonly playerInfo: QvPlayer) {}

  setupPlatform(authManager: QvAuthManager): void {
    this.authManager = authManager;
    QvCgiManager.beforeSendHook = () => this.playerInfo.promiseCookieVaild();
    if (mirvo.context?.isUseWebGameSdk()) this.setupWebGameLogin(authManager);
    else mirvo.logger.info('a page of the messenger without its web-game kit');
  }

  private setupWebGameLogin(authManager: QvAuthManager): void {
    installHost(authManager, {
      __doPlatformLoginGame: (done) => {
        this.playerInfo.takeAccountTypeOfLogin();
        if (this.game) this.doPelmApiLogin(done);
        else this.loadAndLogin(authManager, done);
      },
      refreshTokens: () => this.refresh(() => {}),
      logoutGame: () => this.logoutReport(() => this.closeWebView()),
      reAuthorize: () => beginAnew(this.playerInfo),
    });
  }

  private loadAndLogin(authManager: QvAuthManager, done: AuthDone): void {
    this.loadWebGameSdk((result) => {
      if (result !== 0) {
        done(-100);
        return;
      }
      const [appId, nativeAppId] = [authManager.getH5AppID(), String(authManager.getAPPID())];
      this.configWebGameSdk(appId, nativeAppId, scopes, () => this.doPelmApiLogin(done));
    });
  }

  private doPelmApiLogin(done: AuthDone): void {
    this.login((result) => {
      if (result !== 0) {
        done(-1);
        return;
      }
      this.setCloseConfirmDialog(true);
      this.authManager?.finishPlatformLogin(done);
    });
  }

  loadWebGameSdk(done: Answered): void {
    QvWaitObjectExist(globalThis, sdkName, 100, 30, (result) => {
      if (result === 0) {
        done(0);
        return;
      }
      loadJSFile(settings.messengers.webGameSdk, (loaded) => {
        const isThere = loaded === 0 && sdkName in globalThis;
        if (!isThere) mirvo.logger.error('the web-game kit did not load');
        done(isThere ? 0 : -1);
      });
    });
  }

  configWebGameSdk(
    appid: string,
    nativeAppid: string,
    scope: readonly string[] = scopes,
    done?: Answered,
  ): void {
    const sdk = Reflect.get(globalThis, sdkName) as WebGameSdk;
    sdk.ready(() => {
      this.game = sdk.config({ nativeAppid, appid, scope });
      done?.(0, this.game);
    });
  }

  setCloseConfirmDialog(on: boolean): void {
    const dialog = { switch: String(on), ...closeTexts };
    this.game?.callInterface('setCloseWindowConfirmDialogInfo', dialog, (answer) =>
      mirvo.logger.info('close dialog: %s', JSON.stringify(answer)),
    );
  }

  login(done: Answered): void {
    const answered = this.playerInfo.login.whileOn((error: number, answer: AuthAnswer) => {
      if (error === 0) this.reportLogin();
      this.takeAnswer(error, answer, done);
    });
    this.game?.login(answered);
  }

  refresh(done: Answered): void {
    this.game?.getAccessToken((error, answer) => this.takeAnswer(error, answer, done));
  }

  private takeAnswer(error: number, answer: AuthAnswer, done: Answered): void {
    if (error !== 0) {
      mirvo.logger.error(`pelm login answered ${error}`);
      done(-1);
      return;
    }
    const { openid, access_token: accesstoken, refresh_token, expires_in: refresh_expires } = answer;
    assign(this.playerInfo, { openid, accesstoken, refresh_token, refresh_expires });
    done(0, this.playerInfo);
  }

  closeWebView(): void {
    this.game?.callInterface('closeWindow', {});
  }

  openUrl(url: string, done?: (answer: unknown) => void): void {
    this.game?.callInterface('openUrlWithExtraWebview', { url, openType: '1' }, done);
  }

  setShareInfo(info: { params?: object } & object, done: Answered): void {
    this.game?.setShareInfo(info, (result, type) => {
      if (result !== 0) {
        done(result);
        return;
      }
      this.reportShare(type, info.params);
      done(0, type);
    });
  }

  setCommonReportInfo(
    game_version: string,
    role_id: string,
    role_name: string,
    zone_id: string,
    server_id: string,
    user_level: number,
  ): void {
    this.game?.setReportInfo({ game_version, role_id, role_name, zone_id, server_id, user_level });
  }

  private reportLogin(): void {
    this.loginTime = platform.now() / 1000;
    const { level: user_level } = this.playerInfo;
    this.game?.report({ type: 'login', user_level, is_from_share: false, login_type: 1 });
  }

  private reportShare(share_type: number, custom: object = {}): void {
    const { level: user_level } = this.playerInfo;
    this.game?.report({
      type: 'share',
      network: 1,
      user_level,
      share_type,
      msg_type: 1,
      custtom_json: custom,
    });
  }

  logoutReport(done: Answered): void {
    const online_time = this.loginTime ? platform.now() / 1000 - this.loginTime : 0;
    this.loginTime = 0;
    const { level: user_level } = this.playerInfo;
    this.game?.report({ type: 'logout', network: 1, user_level, online_time, logout_reason: 1 });
    done(0);
  }

  sendLinkToFriend(touser: string, title: string, description: string, thumb_url: string, url: string): void {
    const address = AppendURLParam(
      settings.messengers.messageUrl,
      `access_token=${this.playerInfo.accesstoken}`,
    );
    const body = JSON.stringify({ msgtype: 'link', touser, link: { title, description, url, thumb_url } });
    platform.request(
      { url: address, method: 'POST', body, headers: { 'Content-Type': 'text/plain' } },
      () => {},
    );
  }

  getLoginChannel(): number {
    return channels.get(String(urlParamObject.from).toLowerCase()) ?? LOGIN_CHANNEL.PELM_FRIEND;
  }

  /** Opens the messenger's script interface to a plain page, which signs itself with a ticket. */
  static configPelmJsApi(
    appId: string,
    _second: unknown,
    ticket: string,
    jsApiList: readonly string[],
    done: Answered,
  ): void {
    const api = Reflect.get(globalThis, jsApiName) as JsApi | undefined;
    if (!api) {
      mirvo.logger.error('the page has no script interface of the messenger');
      done(-1);
      return;
    }
    const timestamp = platform.now();
    const nonceStr = QvMath.getRandomString(10);
    const page = platform.location()?.href ?? '';
    const signed = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${page}`;
    const signature = sha(signed.replace(/[\r\n]/g, ''));
    api.config({ debug: false, appId, timestamp, nonceStr, signature, jsApiList });
    api.ready(() => done(0));
    api.error((error) => {
      mirvo.logger.error(`messenger script interface: ${error}`);
      done(-2, error);
    });
  }
}
