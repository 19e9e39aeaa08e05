import { setText } from '@/core/ui/setText';
import { type GameNode, registerComponent } from '@/engine';
import { ConsentAlert } from './ConsentAlert';
import type { ConsentRecord } from './ConsentWindow';
import { writeLinked } from './links';

interface TitledRecord extends Omit<ConsentRecord, 'content'> {
  Title?: string;
  Content?: string;
  /** What the link of the text opens. */
  Textclick?: () => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertEuropeanPanel: TitledRecord;
  }
}

/** One of the questions that a player has to say yes to before he can play. */
export class AlertEuropeanPanel extends ConsentAlert<TitledRecord> {
  _TitleLabel!: GameNode;

  protected override write(): void {
    super.write();
    const { Title = '', Content = '', Textclick } = this.record;
    setText(this._TitleLabel, Title);
    writeLinked(this._Content, Content, Textclick);
  }

  /** The question stays beneath what the refusal leads to: the player may think it over. */
  override _onBtnNoTouchEnd(): void {
    this.record.NoCallback?.();
  }
}
registerComponent('AlertEuropeanPanel', AlertEuropeanPanel);
