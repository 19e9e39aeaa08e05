/*
 * Shows one of two pages: the ways to log in, or the notice for guests with a second choice
 * between Facebook and guest play. Each button goes through report, which records the tap and runs
 * the work. The logins themselves are handlers of the login scene, which hide this window and then
 * start the chosen kind.
 */
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';
import { reportStage } from '@/hall/reportStage';
import { textOf } from '@/text';
import { FBEVENTReport } from '../reports/FBEVENTReport';
import { theLogin } from './theLogin';

/** All ways to log in. Who wants to play as a guest first reads what guests go without. */
export class MoreLoginPanel extends UIBaseWindow {
  SelectLoginMethod!: GameNode;
  GuestMethod!: GameNode;
  _Contents!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.SelectLoginMethod = this.node.child('SelectLoginMethod');
    this.GuestMethod = this.node.child('GuestMethod');
    // Asked for at loading, since the guest page reads freeCoins from this model later.
    DataModelManager.getModel('NewFbAwardModel').getAwardData();
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    // The window may have been left on the guest page, so each opening returns to the first one.
    this.showPage(this.SelectLoginMethod);
  }

  private showPage(page: GameNode): void {
    this.SelectLoginMethod.active = page === this.SelectLoginMethod;
    this.GuestMethod.active = page === this.GuestMethod;
  }

  _onBtnMoreFBLoginTouchEnd(): void {
    // The handler is an arrow field of the login scene and can be passed on its own; with no such
    // scene it is undefined, and the tap is only reported.
    report(GAME_STATE_TYPE.GST_MORE_FACEBOOK, 'custom_more_facebook_login', theLogin()?.onBtnMoreFBTouchEnd);
  }
  _onBtnMoreGoogleLoginTouchEnd(): void {
    report(GAME_STATE_TYPE.GST_MORE_GOOGLE, 'custom_more_google_login', theLogin()?.onBtnMoreGoogleTouchEnd);
  }
  /**
   * Starts no login: it only turns the page and puts the coins into the text, so that with
   * freeCoins at 500 "{num}" becomes "500".
   */
  _onBtnMoreGuestLoginTouchEnd(): void {
    report(GAME_STATE_TYPE.GST_MORE_GUREST, 'custom_more_guest_login', () => {
      this.showPage(this.GuestMethod);
      const { freeCoins } = DataModelManager.getModel('NewFbAwardModel');
      setText(this._Contents, textOf('LoginMainLabel.FacebookConnect_Content2').replace('{num}', freeCoins));
    });
  }
  _onBtnMoreFBTouchEnd(): void {
    const { GST_MORE_GUREST_FACEBOOK } = GAME_STATE_TYPE;
    report(GST_MORE_GUREST_FACEBOOK, 'custom_more_guest_facebook_login', theLogin()?.onBtnMoreFBTouchEnd);
  }
  _onBtnMoreGuestTouchEnd(): void {
    const { GST_MORE_GUREST_GUREST } = GAME_STATE_TYPE;
    report(GST_MORE_GUREST_GUREST, 'custom_more_guest_guest_login', theLogin()?.onBtnMoreGuestTouchEnd);
  }
}

/**
 * The event goes out last, so work that throws leaves the stage reported but not the event.
 */
function report(stage: number, event: `custom_${string}`, work?: () => void): void {
  reportStage(stage);
  work?.();
  FBEVENTReport.EventReport(event);
}

registerComponent('MoreLoginPanel', MoreLoginPanel);
