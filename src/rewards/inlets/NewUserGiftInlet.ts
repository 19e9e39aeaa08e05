import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';
import { isShowEntryByKey } from './isShowEntryByKey';

const gifts = () => DataModelManager.getModel('NewUserActivityModel');

/** Leads to the gifts of a new player's first days. */
export class NewUserGiftInlet extends ActivityInletBase {
  _NewUserGiftRedDot!: GameNode;

  override init(row: InletRow): void {
    super.init(row);
    const showDot = () => {
      this._NewUserGiftRedDot.active = gifts().redDotState;
    };
    MessageCenter.addListen(this, showDot, MessageIDS.MsgID_UpdateUserRedDot);
    showDot();
  }

  override isShow(): boolean {
    const isOffered = gifts().isOpen;
    return isOffered && isShowEntryByKey('isShowNewGift') && super.isShow();
  }

  protected override onClick(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_NewUserGiftPanel);
  }
}
registerComponent('NewUserGiftInlet', NewUserGiftInlet);
