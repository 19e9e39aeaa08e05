import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { textOf } from '@/text';
import { achievements, setShareGamePanel } from './achievements';
import { isExperienceOffered, requestAddExp } from './experience';
import { shareSuccess } from './shareSuccess';

/** Offers to tell others what the player has achieved in a match. */
export class ShareGamePanel extends UIBaseWindow {
  /** The picture on show, and the same one as it is sent. */
  _ShareImage!: GameNode;
  _ShareSpr!: GameNode;
  _ShareLab!: GameNode;

  private subtype = 0;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, requestAddExp, MessageIDS.MsgID_OnHandleReconnectSucc);
  }

  override ShowWindow(_args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    const { isShowSharePanelType } = DataModelManager.getModel('ShareGameModel');
    const shown = achievements.findIndex(({ type }) => type === isShowSharePanelType);
    const achievement = achievements[shown];
    if (!achievement) return;
    this.subtype = achievement.subtype;
    for (const picture of [this._ShareImage, this._ShareSpr]) {
      const signs = picture.find('Signs')?.children ?? [];
      for (const [index, sign] of signs.entries()) sign.active = index === shown;
      setText(picture.child('Text'), textOf(achievement.text, { num: achievement.count() }));
    }
    setShareGamePanel(achievement.type);
    this._ShareLab.active = isExperienceOffered();
  }

  _onShareBtnTouchEnd(): void {
    if (!NetworkManager.otherNetworkCheck()) return;
    shareSuccess(this._ShareSpr, this.subtype);
    this.close();
  }

  _onBackBtnTouchEnd(): void {
    this.close();
  }
}
registerComponent('ShareGamePanel', ShareGamePanel);
