/*
 * Shows a single mail with its text, its prizes and one button that either collects or deletes.
 * ShowWindow stores the mail and fills the window; the button later acts on that stored mail.
 * Whether it holds an award is asked of MailModel each time, and that answer decides the button's
 * words, the prize row and what a press does.
 */
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, type Prefab, registerComponent, ScrollView, Sprite } from '@/engine';
import type { MailEntry } from '@/player/MailModel';
import { setIcon } from '@/shop/showGoods';
import { textOf } from '@/text';
import { collectPrizes, deleteMail } from './collect';
import { wordsOf } from './wordsOf';

/**
 * Ties the window's id to its argument, so that opening it with anything but a MailEntry fails
 * type checking.
 */
declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_MailInfo: MailEntry;
  }
}

/** Heights of the text, with prizes below it and without. */
const TEXT_HEIGHT = { withPrizes: 320, alone: 480 };

/** What a mail of the game says, and what lies in it. */
export class MailInfo extends UIBaseWindow {
  _Title!: GameNode;
  _Text!: GameNode;
  _Prizes!: GameNode;
  _ButtonText!: GameNode;

  /** One of the prizes. */
  cell!: Prefab;

  private mail!: MailEntry;

  override ShowWindow(mail: MailEntry, callback?: (window: GameNode) => void): void {
    super.ShowWindow(mail, callback);
    // Has to come before the first use of isAward, which reads this field.
    this.mail = mail;
    const { title, text } = wordsOf(mail);
    setText(this._Title, title);
    setText(this._Text, text);
    setText(this._ButtonText, textOf(`MailPanel.${this.isAward ? 'Mail_collect' : 'MailInfo_delete'}`));
    const goods = DataModelManager.getModel('GoodsModel');
    // Prizes for which GoodsModel finds no style are dropped, as there would be no icon to draw.
    // If none is left, the row is hidden below and the text gets the full 480, even for an award.
    const prizes = mail.content.prizeInfo.flatMap((prize) => {
      const style = goods.CountGetStyle(prize.id, prize.count);
      return style ? [{ style, count: prize.count }] : [];
    });
    const { _Prizes: row } = this;
    row.active = this.isAward && prizes.length > 0;
    showEach(row, this.cell, prizes, (cell, { style, count }) => {
      setIcon(cell.find('Icon')?.getComponent(Sprite), style);
      setText(cell.child('Count'), `x${FormatCoins2(count)}`);
    });
    const view = this._Text.parent as GameNode;
    view.height = row.active ? TEXT_HEIGHT.withPrizes : TEXT_HEIGHT.alone;
    // The window can be shown again for another mail, and the text would otherwise keep the scroll
    // position of the last one.
    view.getComponent(ScrollView)?.scrollToTop();
  }

  private get isAward(): boolean {
    return DataModelManager.getModel('MailModel').isAwardMail(this.mail);
  }

  /**
   * Closes without waiting for the answer; collect.ts reports success or failure on its own.
   */
  _onButtonTouchEnd(): void {
    if (this.isAward) collectPrizes([this.mail]);
    else deleteMail(this.mail);
    this.close();
  }
}
registerComponent('MailInfo', MailInfo);
