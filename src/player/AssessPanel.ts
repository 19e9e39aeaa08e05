/*
 * Asks for a store rating and reports both the asking and the agreement to the statistics. The
 * reason given to `ShowWindow` is kept, since the button handler gets no arguments and needs it to
 * pick the matching click value.
 */
import { deployment } from '@/core/const/deployment';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { host } from '@/core/util/host';
import { openUrl } from '@/core/util/pages';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { SNSReport } from '@/login/reports/SNSReport';
import { GoogleEvaluationTypes, ReportType } from '@/login/reports/SnsType';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Why the player is asked: a value of `GoogleEvaluationTypes`. */
    WindowID_AssessPanel: number;
  }
}

const types = GoogleEvaluationTypes;
/** What the statistics are told when the player agrees, by the reason for asking. */
const clicks: { readonly [type: number]: number } = {
  [types.GET_Main7loginRateus]: types.GET_Main7loginRateusClick,
  [types.GET_MainWheelRateus]: types.GET_MainWheelRateusClick,
  [types.GET_GameThreewinRateus]: types.GET_GameThreewinRateusClick,
  [types.GET_GameLevelupRateus]: types.GET_GameLevelupRateusClick,
};

const report = (value: number) => SNSReport.notifyReport(ReportType.GoogleEvaluationType, value);

/** Asks the player to rate the game in the store. */
export class AssessPanel extends UIBaseWindow {
  private type = 0;

  override ShowWindow(type: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(type, callback);
    this.type = type;
    // Without a user id the call is made for 0.
    LocalManager.setLocalShowGoolePlaySwitch(DataModelManager.getModel('SessionModel').userUin ?? 0);
    report(type);
  }

  _onBtnRateTouchEnd(): void {
    this.close();
    // Reported before the network check, so agreement counts even when the store cannot be opened.
    // A reason missing from `clicks` is reported as 0.
    report(clicks[this.type] ?? 0);
    if (!NetworkManager.onlineNetworkCheck()) return;
    // The web address is only the fallback for when the host does not open its store.
    if (!host.openStore()) openUrl(deployment.storeUrl);
  }

  /**
   * Declining sends no report of its own.
   */
  _onBtnLaterTouchEnd(): void {
    this.close();
  }
}
registerComponent('AssessPanel', AssessPanel);
