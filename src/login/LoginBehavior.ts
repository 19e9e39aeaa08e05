import { assign } from '@/base/assign';
import { within } from '@/base/within';
import { BehaviorBase } from '@/core/behavior/BehaviorBase';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { CustomConfigLoader } from '@/core/config/CustomConfigLoader';
import { StateConfigModel } from '@/core/config/StateConfigModel';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { NuboEventID } from '@/core/const/NuboEventID';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { PopupsController } from '@/core/ui/PopupsController';
import { after } from '@/core/util/after';
import { host } from '@/core/util/host';
import { clock } from '@/engine';
import { CgiUrlManager } from '@/hall/CgiUrlManager';
import { reportStage } from '@/hall/reportStage';
import type { CanLoginReply } from '@/hall/webServices';
import { isInApp } from '@/hosts/android/bridge';
import type { LoginData } from '@/hosts/android/OvraManager';
import type { LoginOptions } from '@/mirvo/auth/QvAuthManager';
import { requestRemoteUrlConfig } from '@/mirvo/config/remoteConfig';
import { QvRetException } from '@/mirvo/const/result';
import { urlConfig } from '@/mirvo/head/urlConfig';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { alertAndQuit, isClosed, isKeptOut, isRefused } from './entrance';
import { funnel } from './funnel';
import { NuboEventTrack } from './reports/NuboEventTrack';

/** How a login has ended. */
export interface LoginResult {
  /** 0: logged in. */
  ret: number;
  obj: unknown;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player is logged in, and the tables are there. */
    MirvoLoginInfo: LoginResult;
    /** The configuration tables are up to date: whoever holds one takes it anew. */
    TablesArrived: undefined;
  }
}

/** Ms that a login waits for the published addresses. */
const ADDRESS_PATIENCE = 5000;
/** Further tries after a failed one, and the seconds before each. */
const RETRIES = 3;
const RETRY_DELAY = 0.5;
/** Ms that a login waits for what the servers know of its player. */
const PATIENCE = 12000;
/** Seconds between two looks whether he is back who has looked at something else. */
const LOOK = 0.5;

const session = () => DataModelManager.getModel('SessionModel');
const account = () => MirvoFacade.getCore().playerInfo.account;
const log = (text: string) => MirvoFacade.getLogger().info(text);

/**
 * The road from a host's login to a player who can play online: where the servers are, whether he may log in from
 * where he is, the login itself, the tables, his age and country. A success is told to all as "MirvoLoginInfo".
 */
export class LoginBehavior extends BehaviorBase {
  /** The web build's lobby has taken the login over. */
  isLogin = false;
  /** Told of a login that has failed for good, in the application. */
  private loginCallBack: ((data: LoginData) => void) | undefined;
  /** Whether the player of the Instant Games host was asked for his country before. */
  private wasAsked = Promise.resolve(false);

  constructor() {
    super('LoginBehavior');
  }

  SetLoginCallback(done: ((data: LoginData) => void) | undefined): void {
    this.loginCallBack = done;
  }

  /** Starts at the beginning; an earlier login that is under way is dropped. */
  login(kind: number, options: LoginOptions): void {
    account().begin();
    // The host is asked beside the servers: a start takes no longer for it.
    if (host.isInstantGame()) this.wasAsked = new Promise((done) => session().readRegionMark(done));
    log(`login kind = ${kind}: waits for the published addresses, up to ${ADDRESS_PATIENCE} ms`);
    whenPublished(() => {
      takeAddresses(kind);
      this.delaylogin(kind, options);
    });
  }

  logout(): void {
    // The next player is another person: neither his age nor what waits to be shown is this one's.
    this.intGlobalInfo();
    PopupsController.getInstance().clear();
    MirvoFacade.getCore().logoutGame();
  }

  /** Forgets age and country. */
  intGlobalInfo(): void {
    assign(session(), { BirthTime: -1, CountryID: 0, CustomCountryID: 0 });
  }

  // Whether the player may log in

  private delaylogin(
    kind: number,
    options: LoginOptions,
    openid = options.loginInfo?.openid ?? '',
    failures = 0,
  ): void {
    assign(StateConfigModel, { loginType: kind, loginObj: options });
    funnel(4, 'login_4_loadStateSetting', 'loadStateSetting');
    StateConfigModel.loadStateSetting(
      account().whileOn(() => {
        funnel(5, 'login_5_reqCheckCanLogin', 'reqCheckCanLoginMsgPara');
        const address = CgiUrlManager.getCgiUrl().EuConfigUrl ?? '';
        const answered = account().whileOn((result: number, reply?: CanLoginReply) => {
          funnel(6, 'login_6_reqCheckCanLogin_ret', `reqCheckCanLoginMsgPara ret = ${result}`);
          log(`can login: ${result} ${reply?.canlogin}`);
          if (result === 0 && reply) this.mayLogin(kind, options, reply);
          else if (failures < RETRIES) {
            later(RETRY_DELAY, () => this.delaylogin(kind, options, openid, failures + 1));
          } else this.fail('label_text.CheckCanLogin_Fail');
        });
        MirvoFacade.getHallManager().reqCheckCanLoginMsgPara(address, openid, answered);
      }),
    );
  }

  private mayLogin(kind: number, options: LoginOptions, reply: CanLoginReply): void {
    // Who plays beside a slow login is left in peace, and may find the game open after his match.
    if (isRefused(reply) && SceneManager.getDestination() === SceneManager.Game_Scene_Name) {
      SceneManager.whenInLobby(account().whileOn(() => this.delaylogin(kind, options)));
      return;
    }
    // A scene that is on its way would take with it what he has to read.
    if (isRefused(reply) && SceneManager.isChanging()) {
      later(RETRY_DELAY, () => this.mayLogin(kind, options, reply));
      return;
    }
    if (isKeptOut(reply)) return;
    assign(session(), { CountryID: reply.countryid ?? 0, cityId: reply.cityid ?? 0 });
    reportStage(GAME_STATE_TYPE.GST_GET_COUNTRY_CODE);
    if (isClosed(reply)) return;
    const { CountryID } = session();
    log(`country = ${CountryID}`);
    if (host.isInstantGame() && !session().isLocalFinishAge) {
      const known = account().whileOn((wasAsked: boolean) =>
        wasAsked ? this.loginGame(kind, options) : this.askRegion(kind, options),
      );
      this.wasAsked.then(known);
      return;
    }
    if (CountryID !== 0) session().isLocalFinishAge = true;
    this.loginGame(kind, options);
  }

  /** Asks the player for his country, his age and his consents. The window resumes the login when he has answered. */
  private askRegion(kind: number, options: LoginOptions): void {
    PopupsController.getInstance().addShowPopup({
      windowId: windowID.WindowID_RegionPanel,
      isBackHide: false,
      // Nobody is kept out by a question that he cannot see; the next login asks it again.
      failed: account().whileOn(() => {
        session().BirthTime = clock.now();
        this.loginGame(kind, options);
      }),
    });
  }

  // The login

  /** Logs in; windows that have held a login up come back here. */
  loginGame(kind: number, options: LoginOptions, succeeded?: () => void, failures = 0): void {
    funnel(7, 'login_7_loginGame', 'loginGame');
    const tryAgain = (ret: number) => {
      // A hall that cannot be reached has been tried for long already.
      if (failures < RETRIES && ret !== QvRetException.ConnectToFerrinTimeout) {
        later(RETRY_DELAY, () => this.loginGame(kind, options, succeeded, failures + 1));
      } else this.fail('label_text.Mirvo_Login_Game_Fail');
    };
    const answered = account().whileOn((ret: number, obj?: unknown) => {
      log(`loginGame ret = ${ret}`);
      MirvoFacade.getCore().endProfile('loginGame');
      funnel(8, 'login_8_loginGame_ret', `loginGame ret = ${ret}`);
      noteNewPlayer();
      session().loginRes = ret;
      if (ret === 0) {
        session().isElsewhere = false;
        NuboEventTrack.eventReport(NuboEventID.login, { openid: MirvoFacade.getCore().playerInfo.openid });
        whenInFront(() => {
          MirvoFacade.getHallManager().reqMissionLogin();
          this.customConfigLoader({ ret, obj }, () => tryAgain(QvRetException.ReqMsgWaitRspTimeout));
          succeeded?.();
        });
      } else tryAgain(ret);
    });
    MirvoFacade.getCore().loginGame(kind, answered, options);
  }

  private fail(text: string): void {
    if (isInApp() && this.loginCallBack) this.loginCallBack([0]);
    else alertAndQuit(text, 'AlertText.Button_Common_Confirm');
  }

  // What a logged-in player needs

  /**
   * Asks for the tables, and at the same time for the player's age and country, which are read by them. Some networks let
   * the hall's link open, and nothing pass: who can play without the servers is not logged in by that.
   */
  private customConfigLoader(result: LoginResult, unheard: () => void): void {
    let isHeard = !isInApp();
    let haveTablesCome = false;
    let takeInfo: (() => void) | undefined;
    const goOn = () => {
      if (!haveTablesCome || !takeInfo) return;
      if (!isHeard) {
        session().loginRes = -1;
        MirvoFacade.getCore().playerInfo.login.giveUp();
        unheard();
        return;
      }
      MessageCenter.sendMessage(MessageIDS.MsgID_TablesArrived, undefined, false);
      CgiUrlManager.loadCgiUrlCfg();
      takeInfo();
      const { BirthTime, CountryID, isOpenChat } = session();
      log(`birth time = ${BirthTime} country = ${CountryID} chat = ${isOpenChat}`);
      whenInFront(() => {
        MessageCenter.sendMessage(MessageIDS.MsgID_MirvoLoginInfo, result);
        MirvoFacade.getHallManager().queryServerTime();
      });
    };
    funnel(9, 'login_9_loadCfgFromSvr', 'customConfigLoader');
    CustomConfigLoader.loadCfgFromSvr(
      account().whileOn((ret) => {
        funnel(10, 'login_10_loadCfgFromSvr_ret', `customConfigLoader ret = ${ret}`);
        haveTablesCome = true;
        isHeard ||= ret === 0;
        goOn();
      }),
    );
    this.getGlobalInfo((take, isAnswered) => {
      takeInfo = take;
      isHeard ||= isAnswered;
      goOn();
    });
    LocalManager.removeEveryDay();
    LocalManager.removeEveryWeek();
  }

  /** Calls back once with what is to be done with the answer, also when there is none. */
  private getGlobalInfo(answered: (take: () => void, isAnswered: boolean) => void): void {
    const since = clock.elapsed();
    const heard = account().whileOn(answered);
    const once = within(PATIENCE, heard, () => heard(() => this.intGlobalInfo(), false));
    funnel(11, 'login_11_reqGlobalInfo', 'ReqGetGlobalInfoMsgPara');
    MirvoFacade.getHallManager().ReqGetGlobalInfoMsgPara((ret, reply) => {
      funnel(12, 'login_12_reqGlobalInfo_ret', `ReqGetGlobalInfoMsgPara ret = ${ret}`);
      log(`global info after ${Math.round(clock.elapsed() - since)} ms`);
      once(() => {
        if (ret !== 0 || !reply || reply.ResultID.tvalue !== 0) this.intGlobalInfo();
        else if (reply.CustomCountryID.tvalue !== 0) {
          session().BirthTime = reply.BirthTime.tvalue;
          session().CountryID = reply.CountryID.tvalue;
          session().CustomCountryID = reply.CustomCountryID.tvalue;
        } else tellGlobalInfo();
      }, ret === 0);
    });
  }
}

/** Goes on as soon as the published addresses are there, or without them when they don't come. */
function whenPublished(work: () => void): void {
  const goOn = account().whileOn(work);
  if (urlConfig.cgiconfigdata) {
    after(0, goOn);
    return;
  }
  urlConfig.arrived = within(ADDRESS_PATIENCE, goOn, goOn);
  // The start of the game may have found no network.
  if (!urlConfig.isComing) requestRemoteUrlConfig();
}

/** Tells the framework where the servers are. */
function takeAddresses(kind: number): void {
  const core = MirvoFacade.getCore();
  const urls = CgiUrlManager.getLoginUrls();
  if (urls) {
    session().curIsUseInnerConfig = urlConfig.curIsUseInnerConfig;
    core.refreshLoginAddress(kind, urls.safeLogin, urls.pubkeyUrl, urls.HallServer, urls.MainServer);
    return;
  }
  log('no published addresses: the built-in ones are used');
  core.reloadQvConfigFiles();
}

/** The server does not know the player's age and country yet. */
function tellGlobalInfo(): void {
  const player = session();
  const { BirthTime, CountryID, CustomCountryID } = player;
  const tell = (birth: number, custom: number) =>
    MirvoFacade.getHallManager().ReqSetGlobalInfoMsgPara(birth, CountryID, custom, (result) =>
      log(`global info is set: ${result}`),
    );
  if (BirthTime !== -1) tell(BirthTime, CustomCountryID);
  else if (host.isInstantGame()) player.BirthTime = 0;
  else {
    assign(player, { BirthTime: clock.now(), CustomCountryID: CountryID });
    tell(player.BirthTime, CountryID);
  }
  if (player.isEuropeanPlayer) player.isOpenChat = false;
}

/** Goes on after some seconds, unless this login was given up. */
function later(seconds: number, work: () => void): void {
  after(seconds, account().whileOn(work));
}

/** Who looks at something else while he is logged in finds all of it when he is back: until then the hall is not asked. */
function whenInFront(work: () => void): void {
  if (session().isInBackground) later(LOOK, () => whenInFront(work));
  else work();
}

function noteNewPlayer(): void {
  const { safeloginRspInfo, openid } = MirvoFacade.getCore().playerInfo;
  if (safeloginRspInfo?.isnewuser === undefined) return;
  session().isNewUser = safeloginRspInfo.isnewuser === 1;
  if (session().isNewUser) NuboEventTrack.eventReport(NuboEventID.completed_registration, { openid });
}

declare module '@/core/behavior/LogicUnitManager' {
  interface Behaviors {
    LoginBehavior: LoginBehavior;
  }
}
LogicUnitManager.register('LoginBehavior', LoginBehavior);
