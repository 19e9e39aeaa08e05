import { AdModeKey, SaveAdCount } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { EditBox, type GameNode, registerComponent, Toggle } from '@/engine';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';

interface LeaveQuestion {
  /** The question. */
  mainText?: string;
  /** The name that the saved game would get. */
  editName?: string;
  /** Captions of the buttons. */
  confirmText?: string;
  cancelText?: string;
  /** Leaves without saving. */
  confirmCallback?: () => void;
  /** Saves the game under the name in the box, and leaves. */
  setIsChecked?: (name: string) => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertLeaveLocalGamePanel: LeaveQuestion;
  }
}

/** Asks whether to leave a local game, and whether to save it under a name of one's own. */
export class AlertLeaveLocalGamePanel extends UIBaseWindow {
  _messageLab!: GameNode;
  _SavedNameEdit!: GameNode;
  /** What becomes of the game: the box for its name and where to find it, or that it is lost. */
  _Kept!: GameNode;
  _Lost!: GameNode;
  _KeptLab!: GameNode;
  _CheckBtn!: GameNode;
  _BtnYesLabel!: GameNode;
  _BtnNoLabel!: GameNode;

  private m_alertInfo: LeaveQuestion = {};

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this._CheckBtn.on('toggle', this.showNote, this);
    this._SavedNameEdit.on('editing-ended', this.editEndCallBack, this);
  }

  override get isPassing(): boolean {
    return true;
  }

  override ShowWindow(question: LeaveQuestion): void {
    super.ShowWindow();
    this.m_alertInfo = question;
    this.nameBox.text = question.editName ?? '';
    setText(this._messageLab, question.mainText ?? '');
    setText(this._BtnYesLabel, question.confirmText ?? textOf('AlertText.Button_Common_Yes'));
    setText(this._BtnNoLabel, question.cancelText ?? textOf('AlertText.Button_Common_No'));
    const list = textOf('label_text.Title_Load_Game');
    setText(this._KeptLab, textOf('SaveGame.Kept_Note', { list }));
    this.showNote();
    AdManager.getInstance().loadBannerAds250(SaveAdCount.BannerExitLocal, AdModeKey.Local);
  }

  /** However he leaves the question, the match goes on without a banner. */
  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    AdManager.getInstance().closeBannerAds();
  }

  _onBtnYesTouchEnd(): void {
    const { confirmCallback, setIsChecked } = this.m_alertInfo;
    this.close();
    if (this.isSaving) setIsChecked?.(this.nameBox.text);
    else confirmCallback?.();
  }

  _onBtnNoTouchEnd(): void {
    this.close();
  }

  private get isSaving(): boolean {
    return this._CheckBtn.getComponent(Toggle)?.isChecked === true;
  }

  private get nameBox(): EditBox {
    return this._SavedNameEdit.part(EditBox);
  }

  /** Tells what "yes" does to the game. */
  private showNote(): void {
    this.SetNodeState([this._Kept, this._Lost], [this.isSaving, !this.isSaving]);
  }

  /** A game without a name is called by the time. */
  private editEndCallBack(name: string): void {
    if (!name) this.nameBox.text = DataModelManager.getModel('GameInfoModel').gameSavedName;
  }
}

registerComponent('AlertLeaveLocalGamePanel', AlertLeaveLocalGamePanel);
