import { CommonCfgModel } from '@/core/config/CommonCfgModel';
import { LoginType } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { type GameNode, RichText, registerComponent, Sprite } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { InviteContent } from '@/social/invite/InviteContent';
import { ShareInviteManager, ShareKind, ShareType, shareLinks } from '@/social/invite/ShareInviteManager';
import { sharePictureOf } from '@/social/invite/SharePictures';
import { shareLink } from '@/social/invite/shareLink';
import { textOf } from '@/text';
import { logOut } from '../settings/account';

const gift = () => DataModelManager.getModel('InviteGiftModel');

/** Coins for every friend who comes into the game through the player's link. */
export class InvitePresentPanel extends UIBaseWindow {
  _BgReward!: GameNode;
  _Count!: GameNode;
  _Content!: GameNode;
  _Detail!: GameNode;
  _BtnShare!: GameNode;
  _InviteFBSpr!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this._BtnShare.active = this._InviteFBSpr.active = !host.isInstantGame();
    const table = CommonCfgModel.getCommonDataByKey<{ iconUrl?: string[] }>('InvitePanel');
    const address = table?.iconUrl?.[UITool.isIos() ? 1 : 0];
    const successCall = () => {
      if (this.isValid) this._BgReward.active = true;
    };
    if (address) UITool.loadIcon(address, this._BgReward.getComponent(Sprite), { successCall });
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.draw();
    if (gift().getPitNum() === 0) gift().reqInviteData(() => this.isValid && this.draw());
  }

  private draw(): void {
    const num = FormatCoins2(gift().getRewardsNum());
    setText(this._Count, `x${num}`);
    const content = this._Content.getComponent(RichText);
    if (content) content.text = textOf('label_text.Lobby_invite_content', { num });
    const times = gift().getPitNum(); // none while the servers have not told it
    const reward = times > 0 ? `${textOf('label_text.Lobby_invite_detail2', { times })}\n` : '';
    setText(this._Detail, reward + textOf('label_text.Lobby_invite_new'));
  }

  /** A guest could not be told from others by his friends: he connects an account first. */
  _onBtnInviteTouchEnd(): void {
    const isGuest = DataModelManager.getModel('SessionModel').userLoginType === LoginType.GuestLogin;
    if (UITool.isAndroid() && isGuest) {
      UIManager.getInstance().guestShareTips(() => {
        this.close();
        logOut();
      });
      return;
    }
    shareLink({ shareParams: InviteContent.gift(), picture: () => sharePictureOf(this.node) });
    report('custom_invite_act_facebook');
  }

  _onBtnShareTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    const share = {
      type: ShareType.TYPE_DIALOG_TEXT,
      content: shareLinks.LINK_NOTTEXT + InviteContent.gift(),
    };
    ShareInviteManager.shareToApk(share, ShareKind.APK_WHATSAPP);
    report('custom_invite_act_whatsapp');
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    UIManager.getInstance().hideTips();
    gift().reqInviteData();
  }
}

function report(way: 'custom_invite_act_facebook' | 'custom_invite_act_whatsapp'): void {
  reportEvent('custom_invite_act');
  reportEvent(way);
  SNSReport.notifyReport(ReportType.ShareSnsType, ShareSubTypes.SST_Invite);
}

registerComponent('InvitePresentPanel', InvitePresentPanel);
