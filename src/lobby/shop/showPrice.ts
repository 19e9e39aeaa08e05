import { payIcon } from '@/chat/payIcon';
import { ConstDefine } from '@/core/const/ConstDefine';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, Label, Layout, Sprite } from '@/engine';
import { consumeType } from '@/protocol/goods';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';

const { ShopBuyType, labelType } = ConstDefine;
const { Sale, Hot, New, BestDeal, ExtarNum, ExtarRatio } = labelType;

/** Where a product's price stands. */
interface PriceTag {
  _BuyBtn: GameNode;
  _Coin: GameNode;
  _CurNum: GameNode;
  /** The price without the discount, struck through. */
  _OriginalNum: GameNode;
  /** How many videos are left today. */
  _ADWatchNum: GameNode;
  _WatchNum: GameNode;
}

/** Room at both sides of a price on its button, together. */
const AROUND = 28;

/** Writes a price, with the sign of what it is paid with. A video that has to wait cannot be asked for. */
export function showPrice(item: GoodsItems, tag: PriceTag): void {
  const buyType = item.getBuyType();
  const isReady = item.isReadyToBuy;
  setText(tag._CurNum, item.priceText());
  const fullPrice = item.fullPriceText();
  tag._OriginalNum.active = fullPrice !== '';
  setText(tag._OriginalNum, fullPrice);

  const frame = payIcon(buyType);
  tag._Coin.active = frame !== '';
  if (frame) setFrame(tag._Coin, frame);
  const icon = tag._Coin.getComponent(Sprite);
  if (icon) icon.grey = !isReady;
  fitInto(tag._BuyBtn, tag._CurNum.parent);
  setUsable(tag._BuyBtn, isReady);
  tag._ADWatchNum.active = buyType === ShopBuyType.AD && isReady;
  setText(tag._WatchNum, String(item.videosLeft));
}

/** Prices of some currencies are long. */
function fitInto(button: GameNode, price: GameNode | null): void {
  price?.getComponent(Layout)?.updateLayout();
  if (price) price.scale = Math.min(1, (button.width - AROUND) / price.width);
}

/** Whether a tag still tells what the product costs. If not it does so now, and the touch was meant for something else. */
export function isPriceShown(item: GoodsItems, tag: PriceTag): boolean {
  const buyType = item.getBuyType();
  const isPaidHere = buyType === ShopBuyType.Coins || buyType === ShopBuyType.Gem;
  if (!isPaidHere || tag._CurNum.getComponent(Label)?.text === item.priceText()) return true;
  showPrice(item, tag);
  return false;
}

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
  return `${free} +${isTimed ? `${labelNum} ${textOf('Shop.Shop_Day_day')}` : FormatCoins2(labelNum)}`;
}
