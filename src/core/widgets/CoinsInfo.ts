import { Component, type Label, registerComponent } from '@/engine';
import { FormatCoins2 } from '../util/amounts';
import { textOf } from '../util/textOf';

/** What a table costs and what can be won there. */
export class CoinsInfo extends Component {
  Win!: Label;
  WinCoins!: Label;
  Entry!: Label;
  EntryCoins!: Label;

  /** Amounts, or texts that stand for them. */
  init(win: number | string, entry: number | string): void {
    this.Win.text = textOf('label_text.Common_Choose_Win');
    this.WinCoins.text = amountText(win);
    this.Entry.text = textOf('label_text.Common_Choose_Entry');
    this.EntryCoins.text = amountText(entry);
  }
}

function amountText(amount: number | string): string {
  return (typeof amount === 'number' ? amount && FormatCoins2(amount) : amount) || '--';
}

registerComponent('CoinsInfo', CoinsInfo);
