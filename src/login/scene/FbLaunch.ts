/*
 * Starts a login as soon as the scene loads and moves on when its result is announced. The session
 * model carries the state between the two steps: loginRes stands at -1 until onLoginEnd stores the
 * real result. The listener has to be in place before the login begins.
 */
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { Component, registerComponent } from '@/engine';
import { LoginType as FrameworkLogin } from '@/mirvo/const/account';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { funnel } from '../funnel';
import '../LoginBehavior';
import type { LoginResult } from '../LoginBehavior';
import { optionsOfInstantGame } from './loginOptions';

/** The first scene inside the Instant Games host, which knows the player: he is logged in without a question. */
export class FbLaunch extends Component {
  override onLoad(): void {
    const session = DataModelManager.getModel('SessionModel');
    // The language is the player's own choice from now on.
    LocalManager.setLanguageType(LocalManager.getLanguageType());
    session.loginRes = -1;
    // Registered ahead of the login call, so that even an immediate answer is heard.
    MessageCenter.addListen(this, this.onLoginEnd, MessageIDS.MsgID_MirvoLoginInfo);
    funnel(3, 'login_3_login', 'login');
    LogicUnitManager.getBehavior('LoginBehavior').login(FrameworkLogin.facebook, optionsOfInstantGame());
    session.userLoginType = LoginType.FBLogin;
    session.lastOnlineLoginType = LoginType.FBLogin;
    // The timing is read from a global property and logged as empty text when it is not set.
    MirvoFacade.getLogger().info(
      `start-up of the page: ${Reflect.get(globalThis, 'mirvo-boot-timing') ?? ''}`,
    );
  }

  private onLoginEnd({ ret }: LoginResult): void {
    // The result is only stored here: whatever its value, the same scene is loaded next, and the
    // game scene is preloaded from that load's callback.
    DataModelManager.getModel('SessionModel').loginRes = ret;
    // The lobby comes first.
    SceneManager.loadSceneResource(SceneManager.LoginFb_Scene_Name, () =>
      SceneManager.preloadScene(SceneManager.Game_Scene_Name),
    );
  }
}

registerComponent('FbLaunch', FbLaunch);
