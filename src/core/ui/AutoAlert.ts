/*
 * Shows a one- or two-button alert from a set of options and reports the pressed button through a
 * callback. The options are kept from one showing to the next, since the button handlers and the
 * passing state read them later. Every button takes the same way out: close, then call back.
 */
import { type GameNode, registerComponent } from '@/engine';
import { setText } from './setText';
import { UIBaseWindow } from './UIBaseWindow';

export interface AutoAlertOptions {
  title?: string;
  msg?: string;
  /** A picture between message and buttons. */
  msgSpr?: GameNode;
  /** With it the alert has two buttons. */
  confirmEvent?: () => void;
  cancelEvent?: () => void;
  singleEvent?: () => void;
}

declare module '../const/windowID' {
  interface WindowArgs {
    WindowID_AutoAlert: AutoAlertOptions;
  }
}

/** An alert with a title and, if wanted, a picture; its buttons say yes, no and OK. */
export class AutoAlert extends UIBaseWindow {
  _title!: GameNode;
  _TitleRoom!: GameNode;
  _MessageLab!: GameNode;
  _MessageSpr!: GameNode;
  _SingleBtn!: GameNode;
  _ConfirmBtn!: GameNode;
  _CancelBtn!: GameNode;

  private options: AutoAlertOptions = {};

  /**
   * Without options it empties title and message and drops the earlier callbacks.
   */
  override ShowWindow(options: AutoAlertOptions = {}): void {
    super.ShowWindow();
    this.options = options;
    const { title = '', msg = '', msgSpr } = options;
    // Only confirmEvent counts: with just cancelEvent given, the single button shows and calls
    // singleEvent.
    const two = options.confirmEvent !== undefined;
    this.SetNodeState([this._SingleBtn, this._ConfirmBtn, this._CancelBtn], [!two, two, two]);
    setText(this._title, title);
    this._TitleRoom.active = title !== '';
    setText(this._MessageLab, msg);
    this._MessageSpr.active = msgSpr !== undefined;
    if (msgSpr) this.showPicture(msgSpr);
  }

  override get isPassing(): boolean {
    return this.options.confirmEvent !== undefined;
  }

  _onSingleBtnTouchEnd(): void {
    this.answer(this.options.singleEvent);
  }

  _onConfirmBtnTouchEnd(): void {
    this.answer(this.options.confirmEvent);
  }

  _onCancelBtnTouchEnd(): void {
    this.answer(this.options.cancelEvent);
  }

  private showPicture(picture: GameNode): void {
    // Loops over a copy, as destroying may change the child list; a picture passed again survives,
    // any other is destroyed.
    for (const old of [...this._MessageSpr.children]) if (old !== picture) old.destroy();
    this._MessageSpr.addChild(picture);
    this._MessageSpr.height = picture.height;
  }

  private answer(then?: () => void): void {
    // Closing comes first, so a callback may open the next window without this close following it.
    this.close();
    then?.();
  }
}

registerComponent('AutoAlert', AutoAlert);
