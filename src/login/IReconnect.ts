import { clock, type TimerId } from '@/base/clock';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { LoginType } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import './LoginBehavior';
import type { LoginResult } from './LoginBehavior';

export const session = () => DataModelManager.getModel('SessionModel');
export const login = () => LogicUnitManager.getBehavior('LoginBehavior');

/** Ms that a login may take. */
export const PATIENCE = 30_000;
export const failed: LoginResult = { ret: -1, obj: undefined };

/** A way to log in again while the game runs. Each host has one of its own. */
export abstract class IReconnect {
  isReconnecting = false;
  private patience: TimerId | undefined;

  constructor() {
    MessageCenter.addListen(this, this.onMirvoLoginEnd, MessageIDS.MsgID_MirvoLoginInfo);
  }

  start(): void {
    this.begin(PATIENCE);
  }

  /** A login that has not ended after so many ms has failed, whoever owes an answer. What still comes of it is void. */
  protected begin(patience: number): void {
    this.isReconnecting = true;
    clock.clearTimeout(this.patience);
    this.patience = clock.setTimeout(() => {
      MirvoFacade.getCore().playerInfo.account.giveUp();
      this.onMirvoLoginEnd(failed);
    }, patience);
  }

  /** Logins of the first scene are none of ours. */
  onMirvoLoginEnd({ ret }: LoginResult): void {
    if (!this.isReconnecting) return;
    this.isReconnecting = false;
    clock.clearTimeout(this.patience);
    session().loginRes = ret;
    UIManager.getInstance().hideLoading();
    if (ret === 0) this.takePlayer();
    else session().userLoginType = LoginType.OfflineLogin;
  }

  protected takePlayer(): void {
    const game = session();
    const { uin, accounttype } = MirvoFacade.getCore().getSelfInfoData();
    if (game.userLoginType === LoginType.GuestLogin) game.userNickName = `Guest${uin}`;
    game.userUin = uin;
    game.user_accountType = accounttype;
    game.isPrivacyPolicyPanel = false;
    MessageCenter.sendMessage(MessageIDS.MsgID_LoginEnd, 'again');
  }
}
