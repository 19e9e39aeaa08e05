import { within } from '@/base/within';
import { UISoundManager } from '@/core/audio/UISoundManager';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LOBBY_MUSIC } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { deployment } from '@/core/const/deployment';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { LoginType } from '@/core/const/PublicEnum';
import { UserLocalDataKey } from '@/core/const/UserLocalDataKey';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ResourceLoader } from '@/core/res/ResourceLoader';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { openCompliancePanel, openPrivacyPolicy } from '@/core/util/pages';
import {
  application,
  BoundComponent,
  type Component,
  type GameNode,
  instantiate,
  registerComponent,
  sound,
  Toggle,
} from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportStage } from '@/hall/reportStage';
import { isInApp } from '@/hosts/android/bridge';
import { type LoginData, OvraManager } from '@/hosts/android/OvraManager';
import { LoginType as FrameworkLogin } from '@/mirvo/const/account';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf, watchTexts } from '@/text';
import { FullPicture } from '@/ui';
import '../LoginBehavior';
import type { LoginResult } from '../LoginBehavior';
import { ReconnectManager } from '../ReconnectManager';
import { FBEVENTReport, FirebaseScreenNames } from '../reports/FBEVENTReport';
import { enterOffline, tellLoginFailed } from './lobby';
import { firstName, optionsOfApp } from './loginOptions';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Whether the player accepts the terms. */
    isPrivacyPolicy: boolean;
  }
}

/** Seconds that a returning device gets to wake its sound output. */
const MUSIC_DELAY = 0.5;
/** Ms that the application may take to log a known player in. */
const HOST_PATIENCE = 15_000;
/** Seconds that a known player waits for his login after that; a slower one goes on behind the lobby. */
const PATIENCE = 15;
const CONSENT_SIZE = 18;
/** A login that the application broke off and wants repeated. */
const REPEATED = [1001, 1002];

interface LanguageList extends Component {
  setLanguageTypeSpr(): void;
}

const { OvraLoginType } = ConstDefine;
const { FBLogin, GuestLogin, OfflineLogin, GoogleLogin } = LoginType;

/** By the number of the kind: what the quick login calls it. */
const kindNames = ['Facebook', 'Guest', 'Offline', 'Google'];
const subKeys = new Map<number, number>([
  [FBLogin, OvraLoginType.Facebook],
  [GuestLogin, OvraLoginType.Guest],
  [GoogleLogin, OvraLoginType.Google],
]);

const session = () => DataModelManager.getModel('SessionModel');
const ovra = () => OvraManager.getInstance();
const log = (text: string) => MirvoFacade.getLogger().info(text);
const login = () => LogicUnitManager.getBehavior('LoginBehavior');

/**
 * The first scene of the application. Who has played before is logged in at once, everybody else chooses how. When
 * nothing answers, the way into the lobby is open all the same.
 */
export class Login extends BoundComponent {
  /** The list of languages, once somebody has asked for it. */
  private languages: LanguageList | null = null;
  _LoginPanel!: GameNode;
  _MaskLogin!: GameNode;
  _BtnBack!: GameNode;
  _LoginAward!: GameNode;
  _CoinsNum!: GameNode;
  _PrivacyPolicyToggle!: GameNode;

  /** The application wanted the login repeated, and has not answered otherwise since. */
  private isRepeated = false;

  override onLoad(): void {
    MessageCenter.addListen(this, this.MIRVOLoginCallBack, MessageIDS.MsgID_MirvoLoginInfo);
    MessageCenter.addListen(this, this.updatePrivacyPolicyToggle, MessageIDS.MsgID_IsPrivacyPolicy);
    // Whoever was hidden in another scene logs in here all the same, and only that would have heard that he is back.
    session().isInBackground = false;
    this._LoginPanel.active = false;
    this._MaskLogin.active = false;
    this.initAward();
    this._PrivacyPolicyToggle.on('toggle', (on: boolean) => this.updatePrivacyPolicyToggle(on));
    this.updatePrivacyPolicyToggle(true);
    this.node.findDeep('OfflinePlayBtn')?.on('click', () => this.normalLogin(OfflineLogin));
    application.on('hide', () => UISoundManager.getInstance().pauseMusic(), this);
    application.on('show', () => this.scheduleOnce(this.wakeMusic, MUSIC_DELAY), this);
    ovra().CloseSplashScreen();
    FBEVENTReport.FirebaseSetScreen(FirebaseScreenNames.loginScene);
  }

  override start(): void {
    // A login of the scene before may have ended meanwhile: then the lobby is on its way.
    if (!isInApp() || SceneManager.isChanging()) return;
    this.loginPrep();
    this.loginExtraDeal();
  }

  override onDestroy(): void {
    login().SetLoginCallback(undefined);
  }

  private initAward(): void {
    const award = DataModelManager.getModel('NewFbAwardModel');
    award.getAwardData();
    this._LoginAward.active = award.showFbAward;
    const name = () => {
      const text = textOf('LoginMainLabel.LoginMainLabel_RewardPrompt');
      setText(this._CoinsNum, text.replace('{coins}', award.freeCoins));
    };
    name();
    this.atEnd(watchTexts(name));
  }

  private readonly wakeMusic = () => {
    sound.resume();
    UISoundManager.getInstance().playMusic(LOBBY_MUSIC);
  };

  /** Logs a known player in without a question. */
  private loginPrep(): void {
    session().loginRes = -1;
    const uin = LocalManager.getString(UserLocalDataKey.LocalData_Uin);
    const stored = LocalManager.getString(UserLocalDataKey.LocalDate_LoginType);
    this.hearHost();
    // A login that fails behind the application's own comes back to this scene, too.
    login().SetLoginCallback((data) => this.OVRALoginCallBack(data));
    if (!NetworkManager.isNetworkValid()) {
      this.showPanel();
      this.loginFailed(true);
      return;
    }
    session().isWorkUserOffLine = false;
    session().isWorkOffline = false;
    if (uin === null || stored === null || session().isElsewhere) {
      // The page may have died behind the application's window: then what he has chosen there still comes.
      if (stored !== null) session().userLoginType = Number(stored);
      this.showPanel();
      return;
    }
    // Who had no network last time is no less known.
    const kind = Number(stored) === OfflineLogin ? session().lastOnlineLoginType : Number(stored);
    this.showWaiting(false);
    this.quickLogin(kindNames[kind]);
  }

  /** Nobody sees a question that he could answer, so that the application is not waited for without end. */
  private quickLogin(name?: string): void {
    const answered = (data?: LoginData) => {
      this.hearHost();
      this.OVRALoginCallBack(data);
      if (Number(data?.[0]) === 1) this.scheduleOnce(this.goOnWithout, PATIENCE);
    };
    ovra().SetLoginCallback(within(HOST_PATIENCE, answered, () => answered([0])));
    ovra().OvraQuickLogin(name);
  }

  /** Whoever reads why he may not play waits for nothing any more. */
  private readonly goOnWithout = () => {
    if (SceneManager.isChanging() || UIManager.getInstance().isShowWindow()) return;
    log('the login takes too long, and goes on behind the lobby');
    this.ignoreHost();
    let isOver = false;
    login().SetLoginCallback(() => {
      isOver = true;
    });
    const way = ReconnectManager.getInstance().getReconnectObj();
    enterOffline(true, () => {
      if (!isOver) way?.letRun();
    });
  };

  private loginExtraDeal(): void {
    const { native_package_channel_id, googleStoreChannelId } = deployment;
    if (native_package_channel_id === googleStoreChannelId) {
      FBEVENTReport.EventReport('custom_app_open_channelid_google');
    }
    session().isFirstOpenMode = ovra().GetIsFirstOpenMode();
  }

  /** Whoever is logged in without a question hears the music in the lobby, which need not wait for it. */
  showPanel(): void {
    UISoundManager.getInstance().playMusic(LOBBY_MUSIC);
    // The path on the first ground would run into the buttons.
    const ground = this.node.getComponentInChildren(FullPicture);
    if (ground) ground.picture = 'lobby';
    this._MaskLogin.active = false;
    this._LoginPanel.active = true;
  }

  /** With a way back, where the player himself has started it. */
  showWaiting(hasWayBack = true): void {
    this._BtnBack.active = hasWayBack;
    this._MaskLogin.active = true;
    this._LoginPanel.active = false;
  }

  // What the player can choose

  _onBtnFixedLoginTouchEnd(): void {
    this.choose(GAME_STATE_TYPE.GST_FACEBOOK, FBLogin, 'custom_facebook_login');
  }
  _onBtnDynamicLoginTouchEnd(): void {
    this.choose(GAME_STATE_TYPE.GST_GOOGLE, GoogleLogin, 'custom_google_login');
  }
  _onBtnMoreTouchEnd(): void {
    reportStage(GAME_STATE_TYPE.GST_MORE);
    UIManager.getInstance().ShowWindow(windowID.WindowID_MoreLoginPanel);
  }
  _onPrivacyBtnTouchEnd(): void {
    openPrivacyPolicy();
  }
  _onQuorvelBtnTouchEnd(): void {
    openCompliancePanel();
  }

  _onBtnLanguageTouchEnd(): void {
    if (this.languages) this.languages.setLanguageTypeSpr();
    else
      ResourceLoader.loadRes('prefabs/LanguageSetPanel', 'prefab', (_error, prefab) => {
        if (!prefab || !this.isValid || this.languages) return;
        const list = instantiate(prefab);
        this.node.addChild(list);
        this.languages = list.getComponent<LanguageList>('LanguagePanel');
        this.languages?.setLanguageTypeSpr();
      });
  }

  private choose(stage: number, kind: number, event: `custom_${string}`): void {
    reportStage(stage);
    this.normalLogin(kind);
    FBEVENTReport.EventReport(event);
  }

  onBtnMoreFBTouchEnd = () => this.leaveMore(FBLogin);
  onBtnMoreGuestTouchEnd = () => this.leaveMore(GuestLogin);
  onBtnMoreGoogleTouchEnd = () => this.leaveMore(GoogleLogin);

  private leaveMore(kind: number): void {
    UIManager.getInstance().HideWindow(windowID.WindowID_MoreLoginPanel);
    this.normalLogin(kind);
  }

  updatePrivacyPolicyToggle(accepted: boolean): void {
    log(`privacy policy accepted = ${accepted}`);
    const toggle = this._PrivacyPolicyToggle.getComponent(Toggle);
    if (toggle) toggle.isChecked = accepted;
    session().isPrivacyPolicy = accepted;
  }

  /** Starts the login of a kind; buttons may give its number as a text. */
  normalLogin(given: number | string): void {
    const kind = Number(given);
    const isNetworkValid = NetworkManager.isNetworkValid();
    log(`login kind = ${kind} accepted = ${session().isPrivacyPolicy}`);
    this.isRepeated = false;
    if (kind === OfflineLogin) {
      if (isNetworkValid) this.offlineLogin();
      else this.loginFailed(true);
      return;
    }
    if (!session().isPrivacyPolicy) {
      UIManager.getInstance().showTips({
        hintText: textOf('PrivacyPolicy.SelectNone'),
        fontSize: CONSENT_SIZE,
      });
      return;
    }
    // Who was known until now may choose another account.
    if (session().isElsewhere) session().clearUserInfo();
    if (isNetworkValid) this.showWaiting();
    if (kind === GuestLogin) FBEVENTReport.EventReport('custom_guest_login');
    this.startHostLogin(kind);
  }

  private hearHost(): void {
    ovra().SetLoginCallback((data) => this.OVRALoginCallBack(data));
  }

  private ignoreHost(): void {
    ovra().SetLoginCallback(() => {});
  }

  /** Who has chosen an account need not wait for it: whatever still comes of it is void. */
  _onBtnBackTouchEnd(): void {
    this.ignoreHost();
    MirvoFacade.getCore().playerInfo.account.giveUp();
    this.showPanel();
  }

  private startHostLogin(kind: number): boolean {
    this.hearHost();
    if (kind === FBLogin) ovra().OvraFBLogin();
    else if (kind === GuestLogin) ovra().OvraGuestLogin();
    else if (kind === GoogleLogin) ovra().OvraGoogleLogin();
    else return false;
    return true;
  }

  // What comes of it

  /** The application knows who plays, or does not. */
  OVRALoginCallBack(data?: LoginData): void {
    // The player may have gone offline meanwhile: his match goes on.
    if (!this.isValid) return;
    const result = Number(data?.[0] ?? 0);
    log(`the application's login gives ${result}`);
    if (data && result === 1) {
      this.isRepeated = false;
      this.logIn(data);
      return;
    }
    const isRepeated = this.isRepeated || !REPEATED.includes(result);
    this.isRepeated = !isRepeated;
    if (isRepeated || !this.startHostLogin(session().userLoginType)) {
      this.loginFailed(!NetworkManager.isNetworkValid());
    }
  }

  private logIn(data: LoginData): void {
    const [, , , name = '0', photo] = data;
    const kind = session().userLoginType;
    const subKey = subKeys.get(kind);
    if (subKey === undefined) {
      this.offlineLogin(true);
      return;
    }
    if (photo) {
      DataModelManager.getModel('PersonalInfoModel').PlatProfile = photo;
      session().userPotraitUrl = photo;
    }
    login().login(FrameworkLogin.ovra, optionsOfApp(data, subKey));
    if (kind === GuestLogin) return;
    const shown = name === '0' ? textOf('label_text.Button_Common_Guest') : name;
    session().userNickName = firstName(shown);
    MirvoFacade.setMirvoPlayerName(shown, photo ?? '');
  }

  /** The player is logged in, and the tables are there. */
  MIRVOLoginCallBack({ ret }: LoginResult): void {
    session().loginRes = ret;
    MirvoFacade.setupGrelmInit();
    const hall = MirvoFacade.getHallManager();
    reportStage(GAME_STATE_TYPE.GST_LOGIN_SUCCEED);
    const { uin, accounttype } = MirvoFacade.getCore().getSelfInfoData();
    session().userUin = uin;
    session().user_accountType = accounttype;
    if (session().userLoginType === GuestLogin) session().userNickName = `Guest${uin}`;
    SceneManager.loadSceneResource(SceneManager.Select_Scene_Name, () =>
      MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd),
    );
    const deviceToken = ovra().GetFireBaseDeviceToken();
    if (NetworkManager.isNetworkValid() && deviceToken) hall.reqResportDeviceToken(deviceToken);
  }

  /** A known player goes on without the servers; a new one may choose to, unless `mayGoOffline` forbids it. */
  loginFailed(mayGoOffline = true): void {
    log(`login failed, offline = ${mayGoOffline}`);
    this._MaskLogin.active = false;
    if (LocalManager.getString(UserLocalDataKey.LocalData_Uin) !== null) this.offlineLogin(true);
    else if (mayGoOffline) this.askToGoOffline();
    else {
      this.showPanel();
      tellLoginFailed();
    }
  }

  private askToGoOffline(): void {
    UIManager.getInstance().alertTips({
      text: textOf('AlertText.Common_Netword_Fail_Offline'),
      is_double: true,
      confirom_cb: () => this.offlineLogin(true),
      cancel_cb: () => this.showPanel(),
    });
  }

  offlineLogin(hasFailed = false): void {
    log('offline login');
    this.ignoreHost();
    this.showWaiting(false);
    enterOffline(hasFailed);
  }
}

registerComponent('Login', Login);
