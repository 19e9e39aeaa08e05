import { deployment } from '@/core/const/deployment';
import { host } from '@/core/util/host';
import { openUrl } from '@/core/util/pages';
import { registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { isShowRateUs } from '@/player/askForRating';
import { ActivityInletBase } from './ActivityInletBase';

const TOUCHED = 100000;

/** Leads to the game's page in the store, where players rate it. */
export class RateInlet extends ActivityInletBase {
  override isShow(): boolean {
    return super.isShow() && isShowRateUs();
  }

  protected override onClick(): void {
    if (!host.openStore()) openUrl(deployment.storeUrl);
    SNSReport.notifyReport(ReportType.GoogleEvaluationType, TOUCHED);
  }
}
registerComponent('RateInlet', RateInlet);
