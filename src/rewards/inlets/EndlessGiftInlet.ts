import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import '../activities/EndlessGiftModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';

const gifts = () => DataModelManager.getModel('EndlessGiftModel');

/** Leads to the chain of gifts, while it has some. */
export class EndlessGiftInlet extends ActivityInletBase {
  _RedPoint!: GameNode;
  _RedCount!: GameNode;
  _TimeLab!: GameNode;

  override init(row: InletRow): void {
    super.init(row);
    this.updateRedPoint();
    MessageCenter.addListen(this, this.updateRedPoint, MessageIDS.MsgID_FetchEndlessGiftResp);
    MessageCenter.addListen(this, this.updateTime, MessageIDS.MsgID_UpdateEndlessGiftTime);
  }

  protected override onBegin(): void {
    gifts().reqFetchEndlessGift(() => gifts().noticeEndlessLeftTime());
  }

  override isShow(): boolean {
    return super.isShow() && !gifts().getFinishState() && gifts().getEnlessOpenState();
  }

  private updateRedPoint(): void {
    const count = gifts().getAwardCount();
    this._RedPoint.active = count > 0;
    setText(this._RedCount, String(count));
  }

  private updateTime({ leftTime, timeStr }: { leftTime: number; timeStr: string }): void {
    setText(this._TimeLab, leftTime > 0 ? timeStr : '0 s');
  }

  protected override onClick(): void {
    gifts().reqFetchEndlessGift(() => {
      if (this.node.activeInTree) UIManager.getInstance().ShowWindow(windowID.WindowID_EndlessGiftPanel);
    });
  }
}
registerComponent('EndlessGiftInlet', EndlessGiftInlet);
