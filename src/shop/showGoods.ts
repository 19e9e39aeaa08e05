import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { claimSprite, loadIcon } from '@/core/res/remotePictures';
import { setText } from '@/core/ui/setText';
import { FormatCoins1 } from '@/core/util/amounts';
import { type GameNode, Sprite } from '@/engine';
import { consumeType, GIFT_DAYS } from '@/protocol/goods';
import { textOf } from '@/text';
import { limitedEmojiFrame } from './emojiTables';
import { daysText } from './timeLeft';

/** The picture that coins have as a reward, whatever their number. */
const COINS = 4;
/** What stands for goods without a picture. */
const UNKNOWN = 'img_none_name_items';

const goods = () => DataModelManager.getModel('GoodsModel');

/** A reward's entry in the catalogue. */
export function rewardStyle(id: number | string): GoodsStyle | undefined {
  const isCoins = goods().isGoodsType(id, GoodsCfgId.Gold);
  return isCoins ? goods().getGoodsStyle(GoodsCfgId.Gold, COINS) : goods().getGoodsStyle(id);
}

/** The name of goods' picture. Limited emoji are drawn with all others of the chat. */
export function goodsFrame({ id, type, localUrl }: GoodsStyle): string {
  const isLimited = Number(type) === ConstDefine.goodsType.LimitEmoji;
  const emoji = isLimited && limitedEmojiFrame(Number(id));
  return emoji || `goods/${localUrl || UNKNOWN}`;
}

/** Puts the goods' picture on a sprite; one from an address follows when it has come. */
export function setIcon(sprite: Sprite | null | undefined, style: GoodsStyle): void {
  if (!sprite) return;
  // An address that the sprite waits for is not wanted any more.
  claimSprite(sprite);
  sprite.frame = goodsFrame(style);
  if (style.serverUrl) loadIcon(style.serverUrl, sprite);
}

export const goodsName = ({ name }: GoodsStyle): string => textOf(name) || 'Unknown';

/** How long so many units of timed goods last, such as "30d"; empty for all others. */
export function getUseTime(style: GoodsStyle, count: number): string {
  if (style.consumeType !== consumeType.Time) return '';
  return daysText(goods().isGoodsType(style.id, GoodsCfgId.Gift) ? GIFT_DAYS : count);
}

/** How much of a reward there is: days of timed goods, pieces of all others. */
export function amountOf(style: GoodsStyle, count: number): string {
  const isGift = goods().isGoodsType(style.id, GoodsCfgId.Gift);
  return (!isGift && getUseTime(style, count)) || `x${FormatCoins1(count)}`;
}

/** Puts a reward on a node with an "Icon" and a "Count". */
export function showReward(cell: GameNode, { id, count }: { id: number | string; count: number }): void {
  const style = rewardStyle(id);
  const icon = cell.find('Icon');
  const label = cell.find('Count');
  if (icon) icon.active = style !== undefined;
  if (style) setIcon(icon?.getComponent(Sprite), style);
  if (label) setText(label, style ? amountOf(style, count) : `x${count}`);
}
