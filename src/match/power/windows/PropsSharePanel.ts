/*
 * Swaps between a share button and a note, depending on whether the player in the local seat has
 * `HasPresent` at 0, and carries out the share. InitWindowOnLoad wires the touches, ShowWindow
 * picks the button or the note, and a press on the button runs `share`, which reports it, stores a
 * mark, starts the share and closes the window. Nothing here changes `HasPresent`: the next
 * opening reads it afresh from the player model.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import { EdgeAlign, type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { shareLink } from '@/social/invite/shareLink';
import { sharePicture } from '@/social/invite/sharePicture';
import { textOf } from '@/text';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_PropsSharePanel: undefined;
  }
}

const { SST_PowerUp_GetProp } = ShareSubTypes;

/** How much higher the offer stands on a tall screen. */
const TALL_RISE = 50;

/** Offers an item of each kind, once a game, for sharing the game with friends. */
export class PropsSharePanel extends UIBaseWindow {
  shareBtn!: GameNode;
  /** Says that it was shared already. */
  promptLabel!: GameNode;
  closeBtn!: GameNode;
  /** What is shared. */
  SharePic!: GameNode;
  _Top!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.closeBtn.on('touchend', this.close, this);
    this.shareBtn.on('click', this.share, this);
    const edges = this._Top.getComponent(EdgeAlign);
    // The rise is added to the distance already set, and an unset one counts as 0: 20 becomes 70.
    // It belongs in the one-time setup, since a second run would raise the offer again.
    if (edges && ScreenAdapter.isIphoneX()) edges.bottom = (edges.bottom ?? 0) + TALL_RISE;
  }

  override ShowWindow(): void {
    super.ShowWindow();
    const self = DataModelManager.getModel('PlayerInfoModel').getPlayer(ConstDefine.MyLocalSeatID);
    // Without a player in the local seat the button and the note stay as they were, and the red
    // dot message is not sent.
    if (!self) return;
    this.shareBtn.active = self.HasPresent === 0;
    this.promptLabel.active = !this.shareBtn.active;
    MessageCenter.sendMessage(MessageIDS.MsgID_PropsShareRedDot);
  }

  private share(): void {
    const { gameType, playerNum } = DataModelManager.getModel('GameInfoModel');
    // Every type but `GT_FriendToPlay` is reported as online.
    const mode = gameType === GameTypes.GT_FriendToPlay ? 'friends' : 'online';
    reportEvent('custom_share_power_during_game', { mode, game: 'power', players: playerNum });
    SNSReport.notifyReport(ReportType.ShareSnsType, SST_PowerUp_GetProp);
    // The gift is asked for when the match is taken up again after the share.
    LocalManager.setShareProps(ConstDefine.LocalShareID);
    if (UITool.isAndroid()) shareLink({ shareParams: `subtype=${SST_PowerUp_GetProp}`, isPublic: true });
    else sharePicture(this.SharePic, SST_PowerUp_GetProp, textOf('ShareText.TitlePropsShare'));
    // An instant game asks for the gift at once, besides storing the mark above. Neither share
    // call hands a result back to this method, so the request does not depend on how the share
    // went.
    if (host.isInstantGame()) MirvoFacade.getGameSoManager().requestHandselfProps();
    this.close();
  }
}

registerComponent('PropsSharePanel', PropsSharePanel);
