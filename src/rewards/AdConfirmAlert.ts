import { AdAlertType } from '@/core/const/PublicEnum';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, registerComponent } from '@/engine';

/** What a video gives, and what follows when the player wants to watch it. */
interface AdQuestion {
  /** Absent where the servers decide how much it is. */
  num?: number | string;
  text: string;
  type: AdAlertType;
  /** The picture of the type `Picture`. */
  picture?: string;
  onConfirm: () => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AdConfirmAlert: AdQuestion;
  }
}

/** Asks before a video, and says what it gives: a number of something, one item of each kind, or a step of a mission. */
export class AdConfirmAlert extends UIBaseWindow {
  _Picture!: GameNode;
  _PictureIcon!: GameNode;
  _PictureNum!: GameNode;
  _Items!: GameNode;
  _Task!: GameNode;
  _TaskNum!: GameNode;
  _Text!: GameNode;

  private onConfirm?: () => void;

  override ShowWindow(question: AdQuestion, callback?: (window: GameNode) => void): void {
    super.ShowWindow(question, callback);
    UIManager.getInstance().hideTips();
    const { num, text, type, picture, onConfirm } = question;
    this.onConfirm = onConfirm;
    setText(this._Text, text);
    this._Picture.active = type === AdAlertType.Picture;
    this._Items.active = type === AdAlertType.Item;
    this._Task.active = type === AdAlertType.Task;
    if (picture) setFrame(this._PictureIcon, picture);
    const count = num === undefined ? '' : `x${num}`;
    setText(this._PictureNum, count);
    setText(this._TaskNum, count);
    for (const item of this._Items.children) {
      const label = item.getChildByName('Num');
      if (label) setText(label, count);
    }
  }

  _onConfirmBtnTouchEnd(): void {
    this.onConfirm?.();
    this.close();
  }
}

registerComponent('AdConfirmAlert', AdConfirmAlert);
