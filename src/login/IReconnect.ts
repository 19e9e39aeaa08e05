import { clock, type TimerId } from '@/base/clock';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import './LoginBehavior';
import type { LoginResult } from './LoginBehavior';

export const session = () => DataModelManager.getModel('SessionModel');
export const login = () => LogicUnitManager.getBehavior('LoginBehavior');

/** Ms that a login may take. */
export const PATIENCE = 30_000;
/** Ms that a slow one is given beside what its player does meanwhile. */
const LONG_PATIENCE = 45_000;
export const failed: LoginResult = { ret: -1, obj: undefined };

/** A way to log in again while the game runs. Each host has one of its own. */
export abstract class IReconnect {
  isReconnecting = false;
  /** A login that the player waits for no longer is still under way. */
  isSlow = false;
  private patience: TimerId | undefined;

  constructor() {
    MessageCenter.addListen(this, this.onMirvoLoginEnd, MessageIDS.MsgID_MirvoLoginInfo);
  }

  start(): void {
    this.begin(PATIENCE);
  }

  /**
   * A login that has not ended after so many ms has failed, whoever owes an answer, and what still comes of it is void,
   * unless `late` gives it more time.
   */
  protected begin(patience: number, late = () => this.giveUp()): void {
    this.isReconnecting = true;
    this.isSlow = false;
    clock.clearTimeout(this.patience);
    this.patience = clock.setTimeout(late, patience);
  }

  private giveUp(): void {
    MirvoFacade.getCore().playerInfo.account.giveUp();
    this.onMirvoLoginEnd(failed);
  }

  /** The player goes on without the servers. His login, also that of the first scene, may still end well. */
  letRun(): void {
    this.isReconnecting = false;
    this.isSlow = true;
    session().loginRes = -1;
    session().userLoginType = LoginType.OfflineLogin;
    login().SetLoginCallback(() => this.onMirvoLoginEnd(failed));
    clock.clearTimeout(this.patience);
    this.patience = clock.setTimeout(() => {
      this.isSlow = false;
    }, LONG_PATIENCE);
    // Whoever is sent away meanwhile has to begin a new one.
    MirvoFacade.getCore().playerInfo.account.holds(() => {
      this.isSlow = false;
    });
  }

  /** Logins of the first scene are none of ours, unless their player has gone on without the servers. */
  onMirvoLoginEnd({ ret }: LoginResult): void {
    const isAwaited = this.isReconnecting;
    this.isSlow = false;
    if (!isAwaited && !session().isOffline) return;
    this.isReconnecting = false;
    clock.clearTimeout(this.patience);
    session().loginRes = ret;
    if (isAwaited) UIManager.getInstance().hideLoading();
    if (ret === 0) this.takePlayer(!isAwaited);
    else session().userLoginType = LoginType.OfflineLogin;
  }

  /** Who has waited for it goes on to what he wanted; nobody else is led anywhere, and a match on this device goes on. */
  protected takePlayer(isLate = false): void {
    const game = session();
    const { uin, accounttype } = MirvoFacade.getCore().getSelfInfoData();
    game.userLoginType = game.lastOnlineLoginType;
    if (game.userLoginType === LoginType.GuestLogin) game.userNickName = `Guest${uin}`;
    game.userUin = uin;
    game.user_accountType = accounttype;
    game.isPrivacyPolicyPanel = false;
    MirvoFacade.setupGrelmInit();
    if (isLate) SceneManager.whenInLobby(() => MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd));
    else MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd, 'again');
  }
}
