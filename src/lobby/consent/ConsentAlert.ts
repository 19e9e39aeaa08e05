import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import type { GameNode } from '@/engine';

/** What an alert about the player's data says, and what follows each answer. */
export interface ConsentRecord {
  content?: string;
  YesLabel?: string;
  NoLabel?: string;
  YesCallback?: () => void;
  NoCallback?: () => void;
}

/** A question with two answers. */
export abstract class ConsentAlert<Record extends ConsentRecord = ConsentRecord> extends UIBaseWindow {
  _Content!: GameNode;
  _BtnYes!: GameNode;
  _BtnNo!: GameNode;
  _BtnYesLabel!: GameNode;
  _BtnNoLabel!: GameNode;

  protected record = {} as Record;

  override ShowWindow(record = {} as Record, callback?: (window: GameNode) => void): void {
    this.record = record;
    this.write();
    super.ShowWindow(undefined, callback);
  }

  /** Puts the texts of the record on the window. */
  protected write(): void {
    const { content = '', YesLabel = '', NoLabel = '' } = this.record;
    setText(this._Content, content);
    setText(this._BtnYesLabel, YesLabel);
    setText(this._BtnNoLabel, NoLabel);
  }

  /** The window goes first: what follows may open it again. */
  protected answer(then?: () => void): void {
    UIManager.getInstance().HideWindow(this.curWindowId);
    then?.();
  }

  _onBtnYesTouchEnd(): void {
    this.answer(this.record.YesCallback);
  }

  _onBtnNoTouchEnd(): void {
    this.answer(this.record.NoCallback);
  }
}
