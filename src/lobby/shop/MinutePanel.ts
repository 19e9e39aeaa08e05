import { clack } from '@/core/audio/clack';
import { consumeType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { setChecked } from '@/core/ui/setChecked';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent } from '@/engine';
import { goodsFrame } from '@/shop/showGoods';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';
import { ShopBuyMode } from './ShopBuyMode';
import { labelOf, showPrice } from './ShopGoodsItem';
import { StoreCfgModel } from './StoreCfgModel';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The products that can be looked at, and the first of them. */
    WindowID_MinutePanel: { items: readonly GoodsItems[]; index: number };
  }
}

const Z_INDEX = 5;

/** One product after the other, each in its variants. */
export class MinutePanel extends UIBaseWindow {
  _Goods!: GameNode;
  _GoodsName!: GameNode;
  _Describe!: GameNode;
  _Select1!: GameNode;
  _Select2!: GameNode;
  _Select3!: GameNode;
  _CurNum!: GameNode;
  _Coin!: GameNode;
  _Hint!: GameNode;
  _HintLabel!: GameNode;
  _LeftBtn!: GameNode;
  _RightBtn!: GameNode;

  private items: readonly GoodsItems[] = [];
  private index = 0;
  private variants: readonly GoodsItems[] = [];
  private variant!: GoodsItems;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.curWindowId = windowID.WindowID_MinutePanel;
    this.node.zIndex = Z_INDEX;
  }

  override ShowWindow(
    { items, index }: { items: readonly GoodsItems[]; index: number },
    callback?: (window: GameNode) => void,
  ): void {
    super.ShowWindow(undefined, callback);
    this.items = items;
    this.showItem(index);
  }

  private showItem(index: number): void {
    const item = this.items[index];
    if (!item) return;
    this.index = index;
    this._LeftBtn.active = index > 0;
    this._RightBtn.active = index < this.items.length - 1;
    const alike = StoreCfgModel.getAlikeItems(item);
    this.variants = alike.length > 1 ? alike : [item];
    const slots = [this._Select1, this._Select2, this._Select3];
    for (const [slot, node] of slots.entries()) {
      const variant = this.variants[slot];
      node.active = variant !== undefined;
      const label = node.findDeep('Label');
      if (variant && label) setText(label, amountText(variant));
    }
    this.select(0);
  }

  private select(slot: number): void {
    const variant = this.variants[slot];
    if (!variant) return;
    this.variant = variant;
    setChecked([this._Select1, this._Select2, this._Select3][slot]);
    const { style, row } = variant;
    setText(this._GoodsName, style ? textOf(style.name) : variant.getName());
    setFrame(this._Goods, style ? goodsFrame(style) : `goods/${row.iconUrl}`);
    setText(this._Describe, row.describe === '0' ? '' : textOf(`Shop.${row.describe}`));
    showPrice(variant, this._CurNum, this._Coin);
    const label = labelOf(variant);
    this._Hint.active = label !== '';
    setText(this._HintLabel, label);
  }

  private choose(slot: number): boolean {
    this.select(slot);
    return clack();
  }

  _onSelect1TouchEnd = () => this.choose(0);
  _onSelect2TouchEnd = () => this.choose(1);
  _onSelect3TouchEnd = () => this.choose(2);

  _onLeftBtnTouchEnd(): void {
    this.showItem(this.index - 1);
  }

  _onRightBtnTouchEnd(): void {
    this.showItem(this.index + 1);
  }

  _onBuyBtnTouchEnd(): void {
    ShopBuyMode.onGoodsBuy(this.variant.row.productID);
  }
}

/** How much of a thing a variant is. */
function amountText({ row, style }: GoodsItems): string {
  if (style?.consumeType === consumeType.Perpetual) return textOf('label_text.Item_Duration_Permanent');
  const isTimed = style?.consumeType === consumeType.Time;
  return isTimed ? `${row.curNum} ${textOf('Shop.Shop_Day_day')}` : FormatCoins2(row.curNum);
}
registerComponent('MinutePanel', MinutePanel);
