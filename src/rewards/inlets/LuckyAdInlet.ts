import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { AdiconTypes, ReportType } from '@/login/reports/SnsType';
import { AdManager } from '../AdManager';
import { SharePresentModel } from '../SharePresentModel';
import { ActivityInletBase } from './ActivityInletBase';
import type { InletRow } from './ActivityInletModel';
import { isShowEntryByKey } from './isShowEntryByKey';

/** Leads to the lucky wheel. */
export class LuckyAdInlet extends ActivityInletBase {
  private isOffered = false;

  override init(row: InletRow): void {
    super.init(row);
    const check = () => {
      this.isOffered = isShowEntryByKey('isShowSpinAd') && SharePresentModel.isShowLottery();
      this.updateUI();
    };
    MessageCenter.addListen(this, check, MessageIDS.MsgID_UpdateLotteryRedDot);
    check();
  }

  override updateUI(): void {
    super.updateUI();
    const dot = this.node.findDeep('_AdRedPoint');
    if (dot) dot.active = SharePresentModel.isLottery();
    const ads = DataModelManager.getModel('AdsModel');
    const wheel = AdManager.getInstance().getIdLucky();
    const left = ads.getWatchTotal(wheel) - ads.getWatchCount(wheel);
    setText(this.node.child('_LeftTimesText'), String(left));
  }

  override isShow(): boolean {
    return this.isOffered && super.isShow();
  }

  protected override onClick(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_SharePresent);
    SNSReport.notifyReport(ReportType.AdiconType, AdiconTypes.AT_MainAdicon);
    this.eventReport('custom_luckywheel_click');
  }
}
registerComponent('LuckyAdInlet', LuckyAdInlet);
