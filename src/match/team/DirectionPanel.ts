/*
 * Fills a dialog from one message and keeps its two callbacks until a button is touched. The
 * callbacks decide what follows, and a button without one just closes the window.
 */
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { type GameNode, registerComponent } from '@/engine';

interface Message {
  titleText?: string;
  DetailText?: string;
  yesText?: string;
  noText?: string;
  yesFinish?: () => void;
  noFinish?: () => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_Direction: Message;
  }
}

const YES_X = 150;

/** Tells something with a title, and one or two ways to go on. */
export class DirectionPanel extends UIBaseWindow {
  _Title!: GameNode;
  _Detail!: GameNode;
  _YesLabel!: GameNode;
  _NoLabel!: GameNode;
  _YesBtn!: GameNode;
  _NoBtn!: GameNode;

  private m_YesFinish?: () => void;
  private m_NoFinish?: () => void;

  override ShowWindow(message: Message = {}): void {
    super.ShowWindow();
    const { titleText = '', DetailText = '', yesText = 'Yes', noText = 'No' } = message;
    setText(this._Title, titleText);
    setText(this._Detail, DetailText);
    setText(this._YesLabel, yesText);
    setText(this._NoLabel, noText);
    // Without `noFinish` the No button is hidden, even if `noText` is given, and Yes moves from x
    // = 150 to 0.
    this._NoBtn.active = message.noFinish !== undefined;
    this._YesBtn.x = message.noFinish ? YES_X : 0;
    // Overwritten on each showing, also with undefined, so that no callback of an earlier message
    // is left.
    this.m_YesFinish = message.yesFinish;
    this.m_NoFinish = message.noFinish;
  }

  /**
   * With a callback the panel doesn't close itself here; that is left to the callback.
   */
  _onYesBtnTouchEnd(): void {
    if (this.m_YesFinish) this.m_YesFinish();
    else this.close();
  }
  _onNoBtnTouchEnd(): void {
    if (this.m_NoFinish) this.m_NoFinish();
    else this.close();
  }
}

registerComponent('DirectionPanel', DirectionPanel);
