import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import type { GameNode } from '@/engine';

/** What a question about the player's data says, and what follows each answer. */
export interface ConsentRecord {
  content?: string;
  YesLabel?: string;
  NoLabel?: string;
  YesCallback?: () => void;
  NoCallback?: () => void;
}

/** Asks what the record says that it was opened with. */
export abstract class ConsentWindow<Record extends ConsentRecord> extends UIBaseWindow {
  _Content!: GameNode;

  protected record = {} as Record;

  override ShowWindow(record = {} as Record, callback?: (window: GameNode) => void): void {
    this.record = record;
    this.write();
    super.ShowWindow(undefined, callback);
  }

  /** Puts the texts of the record on the window. */
  protected abstract write(): void;

  /** The window goes first: what follows may open it again. */
  protected answer(then?: () => void): void {
    this.close();
    then?.();
  }
}
