import { clock, type TimerId } from '@/base/clock';
import { within } from '@/base/within';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { deployment } from '@/core/const/deployment';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { application } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { callHost } from './bridge';
import { OvraShop } from './OvraShop';

/**
 * What the application's login gives: 1 for a success, the open id and its token, the name ("0" for none) and the
 * address of the picture.
 */
export type LoginData = readonly [
  result?: number,
  openid?: string,
  token?: string,
  name?: string,
  photo?: string,
];

/** What binding a guest to a Facebook account gives: [1, , , , new token, name, picture], or the reason at index 2. */
export type BindData = readonly unknown[];

/** The notices that the application shows for the game's maker. */
export interface NoticeAnswer {
  nuboRetCode: number;
  noticesNum: number;
  noticesList: unknown[];
}

/** How often a share's answer looks whether the player is back, in ms. */
const sharePoll = 200;

/** Ms that the application may take to log a player out: the game has let him go already. */
const LOGOUT_PATIENCE = 5000;

const kinds = new Map<string, number>([
  ['Facebook', LoginType.FBLogin],
  ['Guest', LoginType.GuestLogin],
  ['Google', LoginType.GoogleLogin],
]);

const session = () => DataModelManager.getModel('SessionModel');

/**
 * The Android application that holds the game. The game calls it here, and it calls the operations named "on..." when
 * an answer takes time. What is stored as a callback stays until the next one takes its place.
 */
export class OvraManager extends OvraShop {
  private static instance: OvraManager | undefined;

  static getInstance(): OvraManager {
    OvraManager.instance ??= new OvraManager();
    return OvraManager.instance;
  }

  /** The application was opened again, by a link; whoever reads the link clears it. */
  IsNewIntent = false;
  private packageVersion = '';
  private loginDone: ((data: LoginData) => void) | undefined;
  private bindDone: ((data: BindData) => void) | undefined;
  private logoutDone: ((result: number) => void) | undefined;
  private logoutAnswered = (result: number) => this.finishLogout(result);
  private noticeDone: ((answer: NoticeAnswer) => void) | undefined;
  private permissionDone: ((result: number) => void) | undefined;
  private shareTimer: TimerId | undefined;

  // Login

  SetLoginCallback(done: (data: LoginData) => void): void {
    this.loginDone = done;
  }

  SetBindCallback(done: (data: BindData) => void): void {
    this.bindDone = done;
  }

  SetLogoutCallback(done: (result: number) => void): void {
    this.logoutDone = done;
  }

  OvraFBLogin(): void {
    this.noteLogin(LoginType.FBLogin);
    callHost('Prepare_FBLogin');
  }

  OvraGoogleLogin(): void {
    this.noteLogin(LoginType.GoogleLogin);
    callHost('Prepare_GoogleLogin');
  }

  OvraGuestLogin(): void {
    this.noteLogin(LoginType.GuestLogin);
    callHost('Prepare_GuestLogin');
  }

  private noteLogin(type: number): void {
    session().isGuestPlayer = type === LoginType.GuestLogin;
    this.noteLoginType(type);
  }

  private noteLoginType(type: number): void {
    session().userLoginType = type;
    session().lastOnlineLoginType = type;
  }

  /** Logs in again as before: "Facebook", "Guest" or "Google". Any other name fails at once. */
  OvraQuickLogin(name?: string): void {
    const type = kinds.get(name ?? '');
    if (name === undefined || type === undefined) {
      this.loginDone?.([name === undefined ? -1 : 0]);
      return;
    }
    this.noteLoginType(type);
    callHost('QuickLogin', name);
  }

  Ovra_Guest_Bind_FB(): void {
    callHost('Bind_FBAccount');
  }

  Ovra_Logout(): void {
    LogicUnitManager.getBehavior<{ logout(): void }>('LoginBehavior')?.logout();
    const finish = (result: number) => this.finishLogout(result);
    const answered = within(LOGOUT_PATIENCE, finish, () => finish(0));
    this.logoutAnswered = (result) => {
      // The application may log him out by itself, too.
      this.logoutAnswered = finish;
      answered(result);
    };
    callHost('LoginOut');
  }

  OnOvraLogin(_result: number, data: LoginData): void {
    this.presence.whenBack(() => this.loginDone?.(data));
  }

  OnBind_FBAccount(_result: number, data: BindData): void {
    this.presence.whenBack(() => this.bindDone?.(data), true);
  }

  OnOvraLogout(result: number): void {
    this.logoutAnswered(result);
  }

  private finishLogout(result: number): void {
    this.presence.whenBack(() => {
      if (!this.logoutDone) return;
      MirvoFacade.getCore().logoutGame();
      MirvoFacade.getHallManager().reqMissionLogout();
      this.logoutDone(result);
    });
  }

  // Friends

  /** `channel` is a value of `ShareChannelId`; `kind` adds text (0), link (2) or picture (4) to dialog (1) or not. */
  ShareFriend(
    channel: number,
    kind: number,
    title: string,
    content: string,
    link: string,
    image: string,
    thumbnail: string,
  ): void {
    callHost('ShareFriend', channel, kind, title, content, link, image, thumbnail);
  }

  InviteFriend(title: string, content: string): void {
    callHost('InviteFriend', title, content);
  }

  GetFriendList(): void {
    callHost('GetFriendsList');
  }

  /** Told to the game once the player is back in it and the hall can be reached. */
  onShareFriend(result: number): void {
    clock.clearInterval(this.shareTimer);
    this.shareTimer = undefined;
    const tell = () => {
      if (session().isInBackground || !MirvoFacade.getCore().isHallFerrinOpened()) return false;
      clock.clearInterval(this.shareTimer);
      MessageCenter.sendMessage(MessageIDS.MsgID_InviteMask, result);
      return true;
    };
    if (!tell()) this.shareTimer = clock.setInterval(tell, sharePoll);
  }

  onInviteFriend(): void {}

  onGetFriendList(friends: readonly unknown[] = []): void {
    MirvoFacade.getLogger().info(`the application names ${friends.length} friends`);
  }

  // Notices

  /** `scene`: 1 before the login, 2 after it. */
  LoadNoticeData(scene: number, region = 0): void {
    callHost('LoadNoticeData', scene, region);
  }

  SetLoadNoticeDataCallback(done: (answer: NoticeAnswer) => void): void {
    this.noticeDone = done;
  }

  onLoadNoticeData(answer: NoticeAnswer): void {
    this.noticeDone?.(answer);
  }

  ShowNotice(): void {
    callHost('ShowNotice');
  }

  // The device and the application

  CheckAPPInstall(packageName: string): boolean {
    return callHost('CheckAPPInstall', packageName) === true;
  }

  CheckNetworkState(): boolean {
    return callHost('CheckNetworkState') === true;
  }

  GetDeviceModel(): string | undefined {
    return callHost('GetDeviceModel') as string | undefined;
  }

  GetAndroidVersion(): string | undefined {
    return callHost('GetAndroidVersion') as string | undefined;
  }

  GetPackageVersionName(): string | undefined {
    this.packageVersion ||= (callHost('GetVersionName') as string | undefined) ?? '';
    return this.packageVersion || undefined;
  }

  GetIsFirstOpenMode(): boolean {
    return callHost('GetIsFirstOpenMode') === true;
  }

  SetFirstOpenMode(): void {
    session().isFirstOpenMode = false;
    callHost('SetFirstOpenMode');
  }

  CloseSplashScreen(): void {
    callHost('CloseSplashScreen');
  }

  /** Where push messages for this device go. */
  GetFireBaseDeviceToken(): string {
    return (callHost('GetDeviceToken') as string | undefined) ?? '';
  }

  GetPermissions(id: string): void {
    callHost('GetPermissions', id);
  }

  SetGetPermissionsCallBack(done: (result: number) => void): void {
    this.permissionDone = done;
  }

  onGetPermissions(result: number): void {
    this.presence.whenBack(() => this.permissionDone?.(result));
  }

  // Links, pages and the end

  /** The parameters of the link that has opened the application. */
  GetUnvarnishedInfo(): Map<string, string> {
    const text = (callHost('GetUnVarnishedInfo') as string | undefined) ?? '';
    const isAddress = /http.*\?/s.test(text);
    const query = isAddress ? text.slice(text.lastIndexOf('?') + 1) : text;
    const items = query.split('&').filter((item) => item.includes('='));
    return new Map(
      items.map((item) => [item.slice(0, item.indexOf('=')), item.slice(item.indexOf('=') + 1)]),
    );
  }

  /** Shows a page over the game. Only our own pages learn who the player is. */
  showWebView(url: string, withLogin: boolean, toolbar = 1): void {
    callHost('OpenWithWebview', url, withLogin && isPlayerPage(url) ? this.getLoginParam() : '', toolbar);
  }

  /** Who plays, for our own pages. It opens the account: never to be logged. */
  getLoginParam(): string {
    const player = MirvoFacade.getCore().getSelfInfoData();
    const { openid, accesstoken, uin, skey, webskey, accounttype, pf, pfkey, paytoken, clienttype } = player;
    const who = { openid, accesstoken, uin, skey, webskey, accounttype, pf, pfkey, paytoken, clienttype };
    const { gameid, appid, channelid } = player;
    // The two that the record lacks go along empty, as the pages expect them.
    const query = { ...who, clientip: '', gameid, appid, channelid, systemversion: '' };
    return `?${Object.entries(query)
      .map(([name, value]) => `${name}=${value}`)
      .join('&')}`;
  }

  openGooglePlay(): void {
    callHost('OpenGoogleStore');
  }

  onExitGame(): void {
    callHost('onExitGame');
  }

  /** The back key was pressed. The game closes a window, leaves the match, or asks whether to end: then it calls `onExitGame`. */
  onBackPressed(): void {
    application.emit('keydown', 'GoBack');
  }

  onPause(): void {
    this.presence.leave();
    MessageCenter.sendMessage(MessageIDS.MsgID_OnPause);
    application.emit('hide');
  }

  onResume(): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_OnResume);
    application.emit('show');
    this.presence.comeBack();
  }

  onNewIntent(): void {
    this.IsNewIntent = true;
  }

  // Analytics

  EventTracking(event: string, parameters: string): void {
    callHost('EventTracking', event, parameters);
  }

  NuboEventReport(event: string, channel: string, parameters: string): void {
    callHost('NuboEventReport', event, channel, parameters);
  }

  SetScreenName(name: string): void {
    callHost('SetScreenName', name);
  }

  SetUserProperty(property: string): void {
    callHost('SetUserProperty', property);
  }
}

function isPlayerPage(url: string): boolean {
  const { protocol, host } = new URL(url, 'http://nowhere');
  return protocol === 'https:' && deployment.playerPageHosts.includes(host);
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Whether the player has earned the reward of a video; the Instant Games host names the place of one that he has. */
    GetReawardedAds: boolean | readonly [result: 0, placement: string];
    /** The player is back, maybe from a share: 1 shared, 0 closed, 3 failed. */
    InviteMask: number | undefined;
  }
}
