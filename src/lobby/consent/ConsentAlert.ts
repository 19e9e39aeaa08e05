import { setText } from '@/core/ui/setText';
import type { GameNode } from '@/engine';
import { type ConsentRecord, ConsentWindow } from './ConsentWindow';

/** A question with two answers. */
export abstract class ConsentAlert<
  Record extends ConsentRecord = ConsentRecord,
> extends ConsentWindow<Record> {
  _BtnYes!: GameNode;
  _BtnNo!: GameNode;
  _BtnYesLabel!: GameNode;
  _BtnNoLabel!: GameNode;

  protected write(): void {
    const { content = '', YesLabel = '', NoLabel = '' } = this.record;
    setText(this._Content, content);
    setText(this._BtnYesLabel, YesLabel);
    setText(this._BtnNoLabel, NoLabel);
  }

  _onBtnYesTouchEnd(): void {
    this.answer(this.record.YesCallback);
  }

  _onBtnNoTouchEnd(): void {
    this.answer(this.record.NoCallback);
  }
}
