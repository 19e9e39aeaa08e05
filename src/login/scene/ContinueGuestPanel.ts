/*
 * Offers a choice between a Facebook login and guest play, and passes either one through the
 * consent check first. Once consent is there, the window closes, the login scene shows its waiting
 * view and the application's login starts. The accepted flag lives in the session model, which the
 * login scene reads and writes too.
 */
import { LoginType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { OvraManager } from '@/hosts/android/OvraManager';
import { textOf } from '@/text';
import { FBEVENTReport } from '../reports/FBEVENTReport';
import { theLogin } from './theLogin';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** What to do when the player agrees. */
    WindowID_AgreementPanel: (() => void) | undefined;
  }
}

const PLACE = 3;
const NO_AWARD = 'LoginMainLabel.LoginMainLabel_Continue_Express';

const session = () => DataModelManager.getModel('SessionModel');

/** Asks whether somebody really wants to play as a guest, or rather logs in with Facebook. */
export class ContinueGuestPanel extends UIBaseWindow {
  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const award = DataModelManager.getModel('NewFbAwardModel');
    // Comes before showFbAward and guestText are read, as the text below is chosen by them.
    award.getAwardData();
    setText(this.node.child('dec'), award.showFbAward ? award.guestText : textOf(NO_AWARD));
    this.node.findDeep('LoginBtn')?.on('click', this.chooseFacebook);
    this.node.findDeep('GuestPlayBtn')?.on('click', this.chooseGuest);
    this.node.findDeep('btn_close_blue')?.on('click', this.close, this);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    this.node.siblingIndex = PLACE;
    super.ShowWindow(args, callback);
  }

  override HideWindow(callback?: () => void): void {
    // Leaving without a choice must bring the login buttons back; outside a login scene nothing
    // happens here.
    theLogin()?.showPanel();
    super.HideWindow(callback);
  }

  /**
   * An arrow field keeps `this`, since the click handler is registered without a target.
   */
  private readonly chooseFacebook = () =>
    withConsent(() => {
      // Without a network the window stays open, and neither the event nor the login goes out.
      if (!NetworkManager.otherNetworkCheck()) return;
      FBEVENTReport.EventReport('custom_guest_facebook_login');
      this.leaveFor(() => OvraManager.getInstance().OvraFBLogin());
    });

  private readonly chooseGuest = () =>
    withConsent(() => {
      // The former player's records are not the guest's.
      if (session().userLoginType === LoginType.FBLogin) session().clearUserInfo();
      this.leaveFor(() => OvraManager.getInstance().OvraGuestLogin());
      FBEVENTReport.EventReport('custom_guest_guest_login');
    });

  private leaveFor(login: () => void): void {
    this.close();
    // Has to follow the close: HideWindow calls showPanel, which switches the waiting mask off
    // again.
    theLogin()?.showWaiting();
    login();
    MessageCenter.sendMessage(MessageIDS.MsgID_GusetPanelLogin);
  }
}

/** Nobody logs in who has not accepted the terms. */
function withConsent(work: () => void): void {
  if (session().isPrivacyPolicy) {
    work();
    return;
  }
  const accepted = () => {
    // Set before the work runs. The message lets the login scene's toggle follow, so both places
    // show the same consent.
    session().isPrivacyPolicy = true;
    MessageCenter.sendMessage(MessageIDS.MsgID_IsPrivacyPolicy, true);
    work();
  };
  // The callback travels as the window's argument, so the chosen login starts only if that window
  // calls it.
  UIManager.getInstance().ShowWindow(windowID.WindowID_AgreementPanel, accepted, null, undefined, false);
}

registerComponent('ContinueGuestPanel', ContinueGuestPanel);
