import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { RedEnvelopeModel } from '../RedEnvelopeModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';

const PATIENCE = 30;
/** How the analytics name a touch. */
const TOUCH = [1000001, 900500] as const;

/** Leads to the player's red envelopes. */
export class RedEnvelopeInlet extends ActivityInletBase {
  _RedEnvelopeRedDot!: GameNode;

  private isOffered = false;

  override init(row: InletRow): void {
    super.init(row);
    MessageCenter.addListen(this, this.check, MessageIDS.MsgID_UpdateRedEnvelope);
    MessageCenter.addListen(this, this.onReconnect, MessageIDS.MsgID_OnHandleReconnectSucc);
    this.check();
  }

  private check(): void {
    this.isOffered = RedEnvelopeModel.isShowIcon();
    this._RedEnvelopeRedDot.active = RedEnvelopeModel.hasRewarded();
  }

  /** A friend may have joined meanwhile. */
  private onReconnect(): void {
    const isOpen = UIManager.getInstance().getCurWindow(windowID.WindowID_RedEnvelopePanel);
    if (!isOpen && RedEnvelopeModel.isValid()) RedEnvelopeModel.reqQueryRedEvnelopeInfo();
  }

  override isShow(): boolean {
    return this.isOffered && super.isShow();
  }

  protected override onClick(): void {
    const windows = UIManager.getInstance();
    RedEnvelopeModel.reportABTest(...TOUCH);
    windows.showLoading({ showDelay: 0, closeTime: PATIENCE });
    RedEnvelopeModel.reqQueryRedEvnelopeInfo(() => {
      windows.hideLoading();
      if (this.node.activeInTree) windows.ShowWindow(windowID.WindowID_RedEnvelopePanel);
    });
  }
}
registerComponent('RedEnvelopeInlet', RedEnvelopeInlet);
