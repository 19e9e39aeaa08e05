import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { RichTextCallBack } from '@/core/widgets/RichTextCallBack';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { textOf } from '@/text';
import { ReconnectManager } from './ReconnectManager';

/** Tells a guest what Facebook brings him: he may connect his account, or log in with another one. */
export class FacebookConnectPanel extends UIBaseWindow {
  _Content1!: GameNode;
  _Content2!: GameNode;
  _Content3!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    DataModelManager.getModel('NewFbAwardModel').getAwardData();
    const link = this._Content3.getComponent(RichTextCallBack);
    if (link) link.m_click = () => this.choose(askToLeaveGuest);
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const { freeCoins } = DataModelManager.getModel('NewFbAwardModel');
    setText(this._Content1, textOf('LoginMainLabel.FacebookConnect_Content1'));
    setText(this._Content2, textOf('LoginMainLabel.FacebookConnect_Content2').replace('{num}', freeCoins));
    setText(this._Content3, textOf('LoginMainLabel.FacebookConnect_Content3'));
  }

  _onBtnCloseTouchEnd(): void {
    this.close();
  }

  _onBtnMoreFBTouchEnd(): void {
    this.choose(() => ReconnectManager.getInstance().bindFBAccount());
  }

  private choose(work: () => void): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    work();
    this.close();
  }
}

/** The account at Facebook is another player. */
function askToLeaveGuest(): void {
  const guest = textOf('LoginMainLabel.LoginMainLabel_Continue_AsGuest');
  UIManager.getInstance().alertTips({
    text: textOf('LoginMainLabel.Guest_Stays', { guest }),
    is_double: true,
    confirom_cb: () => ReconnectManager.getInstance().onLoginFacebook(),
  });
}

registerComponent('FacebookConnectPanel', FacebookConnectPanel);
