import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '../util/textOf';
import { setButtonColour } from './setButtonColour';
import { setText } from './setText';
import { UIBaseWindow } from './UIBaseWindow';

/** What an alert says and does; a value of another type counts as absent. */
export interface AlertOptions {
  mainText?: string;
  alertTitle?: string;
  /** Caption of a single button. */
  singleText?: string;
  /** Captions of two buttons; one of them is enough to have both. */
  confirmText?: string;
  cancelText?: string;
  singleCallBack?: () => void;
  confirmCallback?: () => void;
  cancelCallback?: () => void;
  /** "Yes" means to leave or to lose something: it is red then, and "no" is green. */
  isLoss?: boolean;
  /** With it the question may stay unanswered: a cross, the back key and a touch beside the window close it, and then call. */
  dismissCallback?: () => void;
  /** Called when the question is not to be seen any more, answered or not. */
  closed?: () => void;
  /** Called once, when the countdown has come to its end. */
  arg0?: () => void;
  /** Where the countdown starts, in seconds, such as "11". */
  arg1?: string;
  /** Starts the countdown; with "1" the seconds stand in the message from the beginning. */
  arg2?: string;
  /** Draw order; 10 unless told. */
  zIndex?: number;
}

declare module '../const/windowID' {
  interface WindowArgs {
    WindowID_Alert: AlertOptions;
  }
}

const Z_INDEX = 10;
const nothing = () => {};

/** A question with two buttons, or a notice with one. */
export class Alert extends UIBaseWindow {
  _MessageLab!: GameNode;
  _title!: GameNode;
  _TitleRoom!: GameNode;
  _SingleBtn!: GameNode;
  _ConfirmBtn!: GameNode;
  _CancelBtn!: GameNode;
  _SingleBtnLabel!: GameNode;
  _ConfirmBtnLabel!: GameNode;
  _CancelBtnLabel!: GameNode;
  _CloseBtn!: GameNode;

  private message = '';
  private seconds = 0;
  private actions = { single: nothing, confirm: nothing, cancel: nothing, count: nothing };
  private dismissed: (() => void) | undefined;
  private closed = nothing;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.node.zIndex = Z_INDEX;
    this.node.findDeep('Mask')?.on('touchend', this.onBackKey, this);
  }

  /** Without options it shows what it showed last. */
  override ShowWindow(options?: AlertOptions): void {
    super.ShowWindow();
    if (!options) return;
    this.unschedule(this.couTime);
    this.end();
    this.closed = action(options.closed);
    this.message = text(options.mainText) ?? '';
    this.actions = {
      single: action(options.singleCallBack),
      confirm: action(options.confirmCallback),
      cancel: action(options.cancelCallback),
      count: action(options.arg0),
    };
    this.dismissed = typeof options.dismissCallback === 'function' ? options.dismissCallback : undefined;
    this._CloseBtn.active = this.dismissed !== undefined;
    this.InitAlert(options);
    if (text(options.arg2) !== undefined) this.startCount(options);
    this.node.zIndex = options.zIndex || Z_INDEX;
  }

  override HideWindow(): void {
    super.HideWindow();
    this.unschedule(this.couTime);
    this.end();
  }

  private end(): void {
    const { closed } = this;
    this.closed = nothing;
    closed();
  }

  override get wantsAnswer(): boolean {
    return !this.dismissed;
  }

  override onBackKey(): boolean {
    if (this.dismissed) this.answer(this.dismissed);
    return true;
  }

  _onCloseBtnTouchEnd(): void {
    this.onBackKey();
  }

  _onSingleBtnTouchEnd(): void {
    this.answer(this.actions.single);
  }

  _onConfirmBtnTouchEnd(): void {
    this.answer(this.actions.confirm);
  }

  _onCancelBtnTouchEnd(): void {
    this.answer(this.actions.cancel);
  }

  private InitAlert({ alertTitle, singleText, confirmText, cancelText, isLoss }: AlertOptions): void {
    const title = text(alertTitle) ?? '';
    setText(this._title, title);
    this._TitleRoom.active = title !== '';
    setText(this._MessageLab, this.message);
    const two = text(confirmText) !== undefined || text(cancelText) !== undefined;
    this.SetNodeState([this._SingleBtn, this._ConfirmBtn, this._CancelBtn], [!two, two, two]);
    const yes = textOf('AlertText.Button_Common_Yes');
    setButtonColour(this._ConfirmBtn, isLoss ? 'red' : 'green');
    setButtonColour(this._CancelBtn, isLoss ? 'green' : 'blue');
    setText(this._SingleBtnLabel, text(singleText) ?? yes);
    setText(this._ConfirmBtnLabel, text(confirmText) ?? yes);
    setText(this._CancelBtnLabel, text(cancelText) ?? textOf('AlertText.Button_Common_No'));
  }

  private startCount({ arg1, arg2 }: AlertOptions): void {
    this.seconds = Number.parseInt(text(arg1) ?? '', 10) || 0;
    this.schedule(this.couTime, 1);
    this.couTime();
    if (arg2 !== '1') setText(this._MessageLab, this.message);
  }

  /** One second of the countdown. */
  private readonly couTime = (): void => {
    this.seconds--;
    setText(this._MessageLab, `${this.message}..${this.seconds}`);
    if (this.seconds > 0) return;
    this.unschedule(this.couTime);
    this.actions.count();
  };

  private answer(then: () => void): void {
    this.close();
    then();
  }
}

function text(value: unknown): string | undefined {
  return typeof value === 'string' ? value : undefined;
}

function action(value: unknown): () => void {
  return typeof value === 'function' ? (value as () => void) : nothing;
}

registerComponent('Alert', Alert);
