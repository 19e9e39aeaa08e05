import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode } from '@/engine';
import { timeLeft } from '@/shop/timeLeft';
import { textOf } from '@/text';
import type { GiftChoice } from './giftChoice';

/** A gift to choose: from the shop with its price, or from the backpack with the time that is left. */
export class GiftCell extends BoundComponent {
  _Bg!: GameNode;
  _Spr!: GameNode;
  _Name!: GameNode;
  _Buy!: GameNode;
  _Price!: GameNode;
  _Note!: GameNode;
  _Own!: GameNode;
  _OwnLab!: GameNode;

  private gift?: GiftChoice;
  private isOwn = false;

  /** `isOwn` is set in the backpack's list. */
  show(gift: GiftChoice, isOwn: boolean): void {
    this.gift = gift;
    this.isOwn = isOwn;
    setFrame(this._Spr, DataModelManager.getModel('EmojiModel').getGiftSprite(gift.id) ?? '');
    setText(this._Name, textOf(gift.style.name));
    this._Buy.active = !gift.item;
    setText(this._Price, FormatCoins2(gift.style.price ?? 0));
    this._Own.active = gift.count > 0;
    setText(this._OwnLab, String(gift.count));
    this.updateTime();
  }

  mark(isChosen: boolean): void {
    setFrame(this._Bg, isChosen ? 'common/option_on' : 'common/option');
  }

  updateTime(): void {
    const item = this.gift?.item;
    this._Note.active = item !== undefined;
    if (item) setText(this._Note, this.isOwn ? timeLeft(item.validTime) : textOf('Shop.Button_AD_Free'));
  }
}
