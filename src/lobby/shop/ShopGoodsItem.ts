import { ConstDefine } from '@/core/const/ConstDefine';
import { consumeType } from '@/core/const/PublicEnum';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';

const { ShopBuyType, labelType } = ConstDefine;
const { Sale, Hot, New, BestDeal, ExtarNum, ExtarRatio } = labelType;

const icons: { readonly [buyType: number]: string } = {
  [ShopBuyType.Coins]: 'lobby/coin',
  [ShopBuyType.Gem]: 'lobby/gem',
  [ShopBuyType.AD]: 'lobby/video',
};

const percent = (part: number) => `${Math.round(part * 10_000) / 100}%`;

/** What the corner of a product says; empty for nothing. */
export function labelOf(item: GoodsItems): string {
  const { labelType: label, labelNum } = item.row;
  const free = textOf('Shop.Button_AD_Free');
  if (label === Hot) return textOf('Shop.Shop_Label_Hot');
  if (label === New) return textOf('Shop.Shop_Label_New');
  if (label === BestDeal) return textOf('Shop.Shop_Label_BestDeal');
  if (label === Sale && item.isDiscount()) return `${percent(1 - labelNum)} ${textOf('Shop.Shop_Label_Off')}`;
  if (label === ExtarRatio && item.isExtarTime()) return `${percent(labelNum)} ${free}`;
  if (label !== ExtarNum || !item.isExtarTime()) return '';
  const isTimed = item.style?.consumeType === consumeType.Time;
  return `${free} +${isTimed ? labelNum + textOf('Shop.Shop_Day_day') : FormatCoins2(labelNum)}`;
}

/** Writes a price, with the sign of what it is paid with. */
export function showPrice(item: GoodsItems, label: GameNode, icon: GameNode): void {
  setText(label, item.priceText());
  const frame = icons[item.getBuyType()];
  icon.active = frame !== undefined;
  if (frame) setFrame(icon, frame);
}

/** A product in the shop. */
export class ShopGoodsItem extends BoundComponent {
  _GoodsSprite!: GameNode;
  _GoodsName!: GameNode;
  _Coin!: GameNode;
  _CurNum!: GameNode;
  _OriginalNum!: GameNode;
  _Hint!: GameNode;
  _HintLabel!: GameNode;

  /** The player wants it, or to know more of it. */
  chosen: () => void = () => {};
  looked: () => void = () => {};

  init(item: GoodsItems): void {
    setFrame(this._GoodsSprite, `goods/${item.row.iconUrl}`);
    setText(this._GoodsName, item.getName());
    showPrice(item, this._CurNum, this._Coin);
    setText(this._OriginalNum, item.fullPriceText());
    const label = labelOf(item);
    this._Hint.active = label !== '';
    setText(this._HintLabel, label);
  }

  _onBuyBtnTouchEnd(): void {
    this.chosen();
  }

  _onGroundTouchEnd(): void {
    this.looked();
  }
}
registerComponent('ShopGoodsItem', ShopGoodsItem);
