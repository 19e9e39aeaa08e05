import { ConstDefine } from '@/core/const/ConstDefine';
import { LoginType } from '@/core/const/PublicEnum';
import { UserLocalDataKey } from '@/core/const/UserLocalDataKey';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { tell } from '@/core/ui/tell';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { NetworkManager } from '@/hall/NetworkManager';
import { isInApp } from '@/hosts/android/bridge';
import { type BindData, type LoginData, OvraManager } from '@/hosts/android/OvraManager';
import { LoginType as FrameworkLogin } from '@/mirvo/const/account';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';
import { failed, IReconnect, login, PATIENCE, session } from './IReconnect';
import type { LoginResult } from './LoginBehavior';
import { firstName, optionsOfApp } from './scene/loginOptions';

/** Ms that a player waits for the servers, once the application has answered. */
const SERVERS_PATIENCE = 15_000;
/** Ms that a player may take to choose his account at Facebook. */
const CHOICE_PATIENCE = 120_000;
/** That account at Facebook has a player already. */
const TAKEN = [-302, -307, -308];

const channels = new Map<number, string>([
  [LoginType.FBLogin, 'Facebook'],
  [LoginType.GuestLogin, 'Guest'],
  [LoginType.GoogleLogin, 'Google'],
]);

const ovra = () => OvraManager.getInstance();
const windows = () => UIManager.getInstance();

/** Logs in again with what the application remembers, and changes the account. */
export class AndroidReconnect extends IReconnect {
  /** The player has logged out to log in differently: when that fails, he is led back to the login. */
  private static isReturning = false;

  override start(): void {
    const isKnown = [UserLocalDataKey.LocalData_Uin, UserLocalDataKey.LocalDate_LoginType].every(
      (key) => LocalManager.getString(key) !== null,
    );
    if (!isKnown) {
      askToLogIn();
      return;
    }
    windows().showLoading({
      text: textOf('Tips.Tips_NetWork_Connection'),
      showDelay: 0,
      closeTime: (PATIENCE + SERVERS_PATIENCE) / 1000,
    });
    if (this.isSlow) {
      this.waitForServers();
      return;
    }
    super.start();
    this.quickLogin(channels.get(session().lastOnlineLoginType) ?? 'Facebook');
  }

  /** When the servers take too long the player goes on, and may still be logged in behind the lobby. */
  private waitForServers(): void {
    this.begin(SERVERS_PATIENCE, () => {
      this.letRun();
      windows().hideLoading();
      tellFailure();
    });
  }

  private quickLogin(channel: string): void {
    ovra().SetLoginCallback((data) => this.onOvraLoginCallBack(data));
    // The servers may refuse whom the application knows.
    login().SetLoginCallback(() => this.onMirvoLoginEnd(failed));
    ovra().OvraQuickLogin(channel);
  }

  onOvraLoginCallBack(data?: LoginData): void {
    if (!this.isReconnecting) return; // it has taken too long
    const [result, , , name, photo] = data ?? [];
    if (data && Number(result) === 1) {
      // An account without a name keeps the one it has.
      if (name && name !== '0') session().userNickName = firstName(name);
      if (photo) {
        session().userPotraitUrl = photo;
        DataModelManager.getModel('PersonalInfoModel').PlatProfile = photo;
      }
      if (!AndroidReconnect.isReturning) this.waitForServers();
      login().login(FrameworkLogin.ovra, optionsOfApp(data, ConstDefine.OvraLoginType.Facebook));
      return;
    }
    this.onMirvoLoginEnd(failed);
  }

  override onMirvoLoginEnd(result: LoginResult): void {
    const isReturning = AndroidReconnect.isReturning;
    const isAwaited = this.isReconnecting;
    AndroidReconnect.isReturning = false;
    if (isReturning && result.ret === 0) noteFacebook();
    super.onMirvoLoginEnd(result);
    if (result.ret === 0) return;
    if (isReturning) returnToLogin();
    else if (isAwaited) tellFailure();
  }

  /** Lets the account at Facebook lead to this guest. */
  bindFBAccount(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    if (!isInApp() || session().userLoginType !== LoginType.GuestLogin) {
      MirvoFacade.getLogger().info('only guests are bound to an account');
      return;
    }
    ovra().SetBindCallback((data) => this.onBindFBAccount(data));
    ovra().Ovra_Guest_Bind_FB();
  }

  onBindFBAccount(data: BindData = []): void {
    windows().hideLoading();
    const [result, , reason, , token, name, photo] = data;
    if (Number(result) === 1) {
      takeAccount(String(token), name, photo);
      return;
    }
    session().isGuestPlayer = true;
    if (!TAKEN.includes(Number(reason))) {
      tell(textOf('AlertText.Bind_FB_Account'));
      return;
    }
    tell(textOf('AlertText.Bind_FB_Account2'), () => {
      session().isGuestPlayer = false;
      ovra().SetLogoutCallback(returnToLogin);
      ovra().Ovra_Logout();
    });
  }

  /** Leaves this account for the one at Facebook. */
  onLoginFacebook(): void {
    windows().showLoading({ showDelay: 0 });
    ovra().SetLogoutCallback(() => {
      session().clearUserInfo(); // nothing of the guest passes on to the other player
      AndroidReconnect.isReturning = true;
      this.begin(CHOICE_PATIENCE);
      this.quickLogin('Facebook');
    });
    ovra().Ovra_Logout();
  }
}

const tellFailure = () => toast(textOf('Tips.Tips_Longin_Fail'));

function askToLogIn(): void {
  windows().alertTips({
    text: textOf('AlertText.Common_Netword_Fail_Reconnect'),
    is_double: true,
    confirom_cb: () => SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name),
  });
}

function returnToLogin(): void {
  session().clearUserInfo();
  SceneManager.loadSceneResource(SceneManager.LoginApp_Scene_Name, () => windows().hideLoading());
}

/** From now on the player logs in with Facebook. */
function noteFacebook(): void {
  session().userLoginType = LoginType.FBLogin;
  session().lastOnlineLoginType = LoginType.FBLogin;
}

/** The guest is now known at Facebook, too. An account without a name or a picture leaves him those that he has. */
function takeAccount(token: string, givenName: unknown, givenPhoto: unknown): void {
  const game = session();
  const name = firstName(String(givenName || game.userNickName));
  const photo = String(givenPhoto || game.userPotraitUrl || '');
  MirvoFacade.getCore().getSelfInfoData().accesstoken = token;
  game.isNewUser = false; // who has played before need not be shown how to begin
  noteFacebook();
  game.userNickName = name;
  game.userPotraitUrl = photo;
  const profile = DataModelManager.getModel('PersonalInfoModel');
  profile.PlatProfile = photo;
  profile.NickName = name;
  MirvoFacade.setMirvoPlayerName(name, photo);
  MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd);
}
