import { assign } from '@/base/assign';
import { authDebug } from '../auth/QvAuthDebugger';
import type { AuthDone, LoginOptions } from '../auth/QvAuthManager';
import { loginMonitor } from '../auth/safeLogin';
import { LoginType } from '../const/account';
import { get_VANTRY_PF } from '../const/payment';
import { QvRetException } from '../const/result';
import { EVENT_ID, fireEvent } from '../event';
import { QvCurrentContextIsEngineNative, QvCurrentContextIsWeb } from '../head/environment';
import { mirvo } from '../head/mirvo';
import { cgiManager } from '../http/QvCgiManager';
import { QvLogger } from '../log/QvLogger';
import { ATTR_ID } from '../report/QvPlatAPI';
import { SPEED_ID, spc } from '../report/QvSpeedReport';
import { settings } from '../settings';
import { getFileSystem } from '../storage/fileSystem';
import type { AuthConfig } from '../storage/QvJsIniConfigFile';
import { QvSafeParseJson } from '../util/json';
import { doDelayTask } from '../util/QvTimer';
import { pelmSizes } from './headImages';
import type { LoginRecord } from './PlayerLogins';
import type { QvCore } from './QvCore';
import type { QvPlayer } from './QvPlayer';

/** Between the farewell and the end of the link, so that the farewell leaves. */
const farewellTime = 100;

/** What is counted and measured for a kind of login. */
interface LoginCounts {
  login: number;
  failure: number;
  speed: number;
}

const pelmCounts: LoginCounts = {
  login: ATTR_ID.LOGIN_WITH_PELM,
  failure: ATTR_ID.LOGIN_WITH_PELM_FAIL,
  speed: SPEED_ID.PelmLogin,
};
const otherCounts: LoginCounts = {
  login: ATTR_ID.LOGIN_WITH_ZULI,
  failure: ATTR_ID.LOGIN_WITH_ZULI_FAIL,
  speed: SPEED_ID.ZuliLogin,
};

/**
 * Logs in at the host and at the login service, and opens the hall. The caller hears once how it went, unless the
 * login is given up by a newer one or a logout; an event tells everybody else of a success.
 */
export function loginGame(core: QvCore, loginType: number, done: AuthDone, options: LoginOptions): void {
  const { authManager, playerInfo, cfgs, hallManager, PlatAPI } = core;
  const isPelm = loginType === LoginType.pelm;
  const counts = isPelm ? pelmCounts : otherCounts;
  const fail = (result: number, why: string, info?: unknown) => {
    core.reportMsgEnd(loginMonitor.type, loginMonitor.login, result, '', why);
    done(result, info);
  };
  core.reportMsgBegin(loginMonitor.type, loginMonitor.login);
  cgiManager.setHallManager(hallManager);
  const auth = cfgs.mirvocfg.getAuthConfigOf(loginType, playerInfo);
  if (!auth) {
    mirvo.logger.error(`no configuration for login type ${loginType}`);
    fail(QvRetException.AuthParamError, 'login fail');
    return;
  }
  prepareLogin(core, loginType, auth, options);
  if (isPelm) core.headImageSizes = pelmSizes;
  PlatAPI.attrUpLoad(counts.login);
  spc.speedCheckStart(SPEED_ID.Login);
  spc.speedCheckStart(counts.speed);

  const openHall = (info: unknown) => {
    playerInfo.login.holds(() => leaveHall(core));
    hallManager.connectHall((result) => {
      if (result !== 0) {
        PlatAPI.attrUpLoad(ATTR_ID.CONNECT_HALL_FERRIN_FAIL);
        fail(result, 'connect hall fail', info);
        return;
      }
      if (!options.skipLoginNotify) {
        mirvo.logger.info('mirvo send notify login');
        hallManager.fillDeviceInfo();
        hallManager.notifyPlayerLogin();
      }
      core.updateConfigObjects({ ...cfgs });
      playerInfo.updateLoginTime();
      if (isPelm) core.refreshTokensTask.resume();
      core.reportMsgEnd(loginMonitor.type, loginMonitor.login, 0);
      spc.speedCheckEnd(SPEED_ID.Login);
      spc.speedCheckEnd(counts.speed);
      spc.speedBatchReport();
      done(0, info);
      fireEvent(EVENT_ID.EVENT_ID_INNER_LOGIN_GAME_FINISH);
    });
  };

  const answered: AuthDone = (result, info) => {
    if (result === 0) {
      if (authDebug.isActive()) nameDebugPlayer(playerInfo);
      const { openid, uin, appid, gameid, accounttype, clienttype } = playerInfo;
      assign(QvLogger, { openid, uin, appid: Number(appid), gameid, accounttype, clienttype });
      openHall(info);
      return;
    }
    // The answer may hold keys: it is not logged.
    mirvo.logger.error(`login failed: ${result}`);
    if (result === QvRetException.WaitCgiRspTimeout) PlatAPI.attrUpLoad(ATTR_ID.WAIT_CGI_RSP_TIMEOUT);
    PlatAPI.attrUpLoad(counts.failure);
    fail(result, 'login fail', info);
  };

  const start = () => {
    playerInfo.pf = get_VANTRY_PF(playerInfo.clienttype);
    if (core._onLoginSuccVantrySetup) {
      mirvo.logger.info('game logic will initialize vantry related info');
      core._onLoginSuccVantrySetup(playerInfo);
    }
    authManager.loginGame(loginType, answered, options);
  };
  const { nativeAuthFile } = options;
  if (nativeAuthFile && QvCurrentContextIsEngineNative()) {
    playerInfo.login.begin();
    void handleNativeAuthFile(playerInfo, nativeAuthFile).then(playerInfo.login.whileOn(start));
  } else start();
}

/** Hands the login its addresses. */
function prepareLogin(core: QvCore, loginType: number, auth: AuthConfig, options: LoginOptions): void {
  const { authManager } = core;
  authManager.setExtraDataBuff(options.extraDataBuff);
  authManager.setSafeLoginUrl(auth.safeLogin);
  authManager.setAuthHelperUrl(auth.authHelperUrl);
  authManager.setAPPID(auth.app_id);
  authManager.setPubkeyUrl(auth.pubkeyUrl);
  authManager.setRedirectUrlNoNeedReqUrl(auth.redirectUrlNoNeedReqUrl);
  if (auth.h5_app_id) authManager.setH5AppID(auth.h5_app_id);
  const isPelm = loginType === LoginType.pelm;
  if (!QvCurrentContextIsWeb() || !(isPelm || loginType === LoginType.zuli)) return;
  const pelmPage = mirvo.context?.isInPelmAPP() ? auth.codeUrlApp : auth.codeUrlDesk;
  authManager.setCodeUrl(isPelm ? pelmPage : auth.codeUrl);
  authManager.setRedirectUrl(auth.redirectUrl);
}

function nameDebugPlayer(player: QvPlayer): void {
  player.nickname = `Uin-${player.uin}`;
  player.imageURL_40 = player.imageURL_100 = settings.debugPortrait;
}

/** Gives up all that the player has under way; `done` runs when the link to the hall is closed. */
export function logoutGame({ playerInfo, authManager }: QvCore, done?: () => void): void {
  playerInfo.account.giveUp();
  const end = () => {
    authManager.logoutGame();
    spc.speedBatchReport();
    done?.();
  };
  doDelayTask(farewellTime, end, 'logoutDelay');
}

/** Ends the session at the hall: its answers are void, but what is still said before its link closes is sent. */
function leaveHall({ hallManager, refreshTokensTask }: QvCore): void {
  const link = hallManager.ferrinManager;
  refreshTokensTask.stop();
  if (!link?.isOpen()) {
    hallManager.closeLink();
    return;
  }
  link.clearPendingCallbacks();
  hallManager.notifyPlayerLogout();
  const end = () => {
    // Another login may have opened a link of its own.
    if (hallManager.ferrinManager === link) hallManager.closeLink();
  };
  doDelayTask(farewellTime, end, 'leaveHall');
}

/** Takes the player from a file of the application's writable folder. */
export async function handleNativeAuthFile(player: QvPlayer, fileName: string): Promise<void> {
  const path = getFileSystem().getWritablePath() + fileName;
  try {
    if (!/^[\w.-]+$/.test(fileName) || fileName.includes('..')) throw new Error('this is no plain file name');
    mirvo.logger.info(`load auth file ${path}`);
    const record = QvSafeParseJson<LoginRecord>(await getFileSystem().readFileAsync(path));
    if (!record) throw new Error('it holds no login record');
    player.recoverFromObject(record);
    player.syncLocalStorage();
  } catch (error) {
    mirvo.logger.warn('fail to load login state file %s for error %s', path, String(error));
  }
}
