/*
 * Shows one owned thing in a cell and passes taps on. `initItem` has to come first, since the
 * other methods read the item it stores; it asks `useOf` which single button or mark fits. After
 * that the owner of the cell calls `updateTime` to keep the remaining time current.
 */
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { amountLeft, goToUse, nameOf, pictureOf, showNumber, useOf } from './ownedItems';

/** Something that the player owns. */
export class BackpackItem extends BoundComponent {
  _Picture!: GameNode;
  _Name!: GameNode;
  _Time!: GameNode;
  _Num!: GameNode;
  _NumLab!: GameNode;
  _Using!: GameNode;
  _UseBtn!: GameNode;
  _GoBtn!: GameNode;
  _OpenBtn!: GameNode;

  /** The player wants to look at it. */
  looked: (item: BackpackItemInfo) => void = () => {};
  private item!: BackpackItemInfo;

  initItem(item: BackpackItemInfo): void {
    this.item = item;
    setFrame(this._Picture, pictureOf(item));
    setText(this._Name, nameOf(item));
    showNumber(item, this._Num, this._NumLab);
    const use = useOf(item);
    // A box that is still closed shows the same button as one that can be opened, but the button
    // cannot be used.
    this._OpenBtn.active = use === 'open' || use === 'closed';
    setUsable(this._OpenBtn, use === 'open');
    this._UseBtn.active = use === 'use';
    this._GoBtn.active = use === 'go';
    this._Using.active = use === 'using';
    this.updateTime();
  }

  get itemName(): string {
    return nameOf(this.item);
  }

  /**
   * The text is returned as well as shown, so that the caller can compare it with `OVER` and
   * notice that the item has expired.
   */
  updateTime(): string {
    const text = amountLeft(this.item);
    setText(this._Time, text);
    return text;
  }

  _onGroundTouchEnd(): void {
    this.looked(this.item);
  }

  _onUseBtnTouchEnd(): void {
    MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [this.item.itemID, true]);
  }

  _onGoBtnTouchEnd(): void {
    goToUse(this.item);
  }

  _onOpenBtnTouchEnd(): void {
    DataModelManager.getModel('BackpackDataModel').openChest();
  }
}
registerComponent('BackpackItem', BackpackItem);
