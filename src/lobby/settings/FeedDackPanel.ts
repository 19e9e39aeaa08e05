import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { EditBox, environment, type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { NET_TYPE } from '@/mirvo/const/links';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { netStateManager } from '@/mirvo/net/QvNetStateChecker';
import { textOf } from '@/text';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Whether it leads back to the settings; it does when nothing is said. */
    WindowID_FeedDackPanel: boolean | undefined;
  }
}

/** What the support service knows these messages by. */
const FEEDBACK_ID = 1244;

/** Makers of phones, by how browsers name them. */
const makers = {
  Xiaomi: /xiaomi/,
  Huawei: /huawei|honor/,
  Samsung: /samsung/,
  Apple: /iphone|ipad|ipod/,
  OPPO: /oppo/,
  vivo: /vivo/,
};

const { APP_ANDROID, MINI_ZP } = ConstDefine.CLIENT_TYPE;
const player = () => MirvoFacade.getCore().playerInfo;

/** Sends what a player writes to the support, with his log. */
export class FeedDackPanel extends UIBaseWindow {
  _EditBox!: GameNode;

  private leadsToSettings = true;

  override ShowWindow(leadsToSettings = true, callback?: (window: GameNode) => void): void {
    super.ShowWindow(leadsToSettings, callback);
    this.leadsToSettings = leadsToSettings;
    const box = this._EditBox.getComponent(EditBox);
    if (box) box.placeholder = textOf('Feedback.Set_Feedbeck_Tips');
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    if (this.leadsToSettings) UIManager.getInstance().ShowWindow(windowID.WindowID_Setting);
  }

  _onBtnSubmitTouchEnd(): void {
    const box = this._EditBox.getComponent(EditBox);
    if (!box || !NetworkManager.onlineNetworkCheck()) return;
    const content = box.text.trim();
    if (!content) {
      box.text = '';
      toast(textOf('Feedback.Set_Feedbeck_Submit_No'), true);
      return;
    }
    const windows = UIManager.getInstance();
    // Nobody sends the same twice because the answer takes long.
    windows.showLoading({ showDelay: 1, closeTime: 20 });
    const { gameid } = player();
    const title = `${gameid}_mina_${MirvoFacade.getVersionNumber()}`;
    const done = (result: number, reply?: { result: number }) => {
      windows.hideLoading();
      if (reply?.result !== 0) {
        // The servers take only some texts an hour from one address.
        const isRefused = result === 0;
        toast(textOf(isRefused ? 'MainChat.Chat_SendTooFast' : 'AlertText.Common_Netword_Fail'));
        return;
      }
      box.text = '';
      if (this.node.active) this.close();
      toast(textOf('Feedback.Set_Feedbeck_Submit_Succeed'));
    };
    MirvoFacade.getCore().sendPlayerFeedback(FEEDBACK_ID, title, reportOf(content), '', true, done);
    MirvoFacade.getLogger().uploadLocalLog();
  }
}

/** The message, with what the support has to know of the player's device. */
function reportOf(content: string): string {
  const { uin, openid, gameid, clienttype } = player();
  const state = netStateManager.getNetworkState();
  const network = Object.entries(NET_TYPE).find(([, type]) => type === state)?.[0] ?? '';
  const values = {
    Uin: uin,
    Openid: openid,
    Content: content,
    NetWork: network.toUpperCase(),
    GameVersion: MirvoFacade.getVersionNumber(),
    PlatForm: environment.system,
    GameID: gameid,
    userAgent: environment.userAgent.toLowerCase(),
    Clienttype: clienttype,
    GameEnvironmentType: environmentOf(clienttype),
  };
  const maker = Object.entries(makers).findLast(([, name]) => name.test(values.userAgent))?.[0] ?? 'Unknown';
  MirvoFacade.getLogger().info(`feedback from a device of ${maker}: ${values.userAgent}`);
  const lines = Object.entries(values).map(([name, value]) => `\n${name}: ${value}`);
  return `${lines.join('')}\n`;
}

function environmentOf(clientType: number): string {
  if (host.isInstantGame()) return clientType === MINI_ZP ? 'FB Mini Game (ZP)' : 'FB Mini Game';
  return clientType === APP_ANDROID ? 'App' : 'Unknown';
}

registerComponent('FeedDackPanel', FeedDackPanel);
