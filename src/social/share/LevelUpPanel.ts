/*
 * Shows the level that a score stands for and offers to share it. InitWindowOnLoad sets
 * curWindowId, by which both buttons hide the window through UIManager, so it has to run before
 * them. Sharing first notes which experience is requested, then reports and starts the share, and
 * hides the window without waiting for an outcome. HideWindow sends a message once the base class
 * has done its part.
 */
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';
import { ShareKind } from '../invite/ShareInviteManager';
import { sharePicture } from '../invite/sharePicture';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The player's experience. */
    WindowID_LevelUpPanel: [score: number];
  }
}

const Z_INDEX = 3;
/** What the servers call the experience for sharing a new level. */
const SHARED_LEVEL = 452005;
const { SST_Level_Up } = ShareSubTypes;

const share = () => DataModelManager.getModel('ShareGameModel');
/**
 * 0 stands in while no user number is known.
 */
const uin = () => DataModelManager.getModel('GameInfoModel').userUin ?? 0;

/** Congratulates a player on a new level, which he can share. */
export class LevelUpPanel extends UIBaseWindow {
  _LevelUpLab!: GameNode;
  _Level!: GameNode;
  _ShareTips!: GameNode;
  _SharePic!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.curWindowId = windowID.WindowID_LevelUpPanel;
    this.node.zIndex = Z_INDEX;
  }

  override ShowWindow([score]: [score: number], callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    // A score without level data counts as level 1; the empty object keeps the destructuring from
    // failing on a missing result.
    const { level = 1 } = PlayerLevelCfgModel.getPlayerShowData(score) ?? {};
    setText(this._LevelUpLab, `${textOf('label_text.PersonalInfo_Level')}${level}`);
    setText(this._Level, String(level));
    // The hint needs both: the share model allows it, and the device's record for this player says
    // so.
    this._ShareTips.active = share().isShowTips && LocalManager.getErrorShare(uin());
  }

  /** What waited for this window may follow. */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdateLevelProgress);
  }

  _onBtnReturnTouchEnd(): void {
    UIManager.getInstance().HideWindow(this.curWindowId);
  }

  _onBtnShareTouchEnd(): void {
    // When the network check fails nothing is noted or shared, and the window stays open for
    // another touch.
    if (!NetworkManager.otherNetworkCheck()) return;
    // Noted in the model and on the device before the share starts, so both already hold the ID
    // when sharing begins.
    share().requestExpID = SHARED_LEVEL;
    LocalManager.setExpStatu(SHARED_LEVEL, uin());
    SNSReport.notifyReport(ReportType.ShareSnsType, SST_Level_Up);
    const text = textOf('GameTxpText.ShareLevelTips');
    // Called before the window is hidden, because the node it is given is part of this window.
    sharePicture(this._SharePic, SST_Level_Up, text, ShareKind.MINI_MESSENGER);
    UIManager.getInstance().HideWindow(this.curWindowId);
  }
}
registerComponent('LevelUpPanel', LevelUpPanel);
