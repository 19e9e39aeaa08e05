import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { BuyGiftSendSign, ChatMessageLinkSymbol } from '@/protocol/lobby/chat';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';

const { Gift } = ConstDefine.goodsType;

/** A gift to choose. Without an item the player buys it as he sends it. */
export interface GiftChoice {
  id: number;
  style: GoodsStyle;
  item?: BackpackItemInfo;
  /** How many the player can send. */
  count: number;
}

const backpack = () => DataModelManager.getModel('BackpackDataModel');

/** A gift of the shop. One that the player has costs nothing; what ends first is sent first. */
export function giftForSale(style: GoodsStyle): GiftChoice {
  const id = Number(style.id);
  const item = backpack().getFastestExpiredItemById(Gift, id) ?? undefined;
  return { id, style, item, count: backpack().getItemNumById(Gift, id) };
}

/** All that the player has, each with its own time. */
export function ownGifts(): GiftChoice[] {
  const goods = DataModelManager.getModel('GoodsModel');
  return (backpack().getDesignateList(Gift, true) ?? []).flatMap((item) => {
    const style = goods.getGoodsStyle(item.itemID);
    return style ? { id: item.itemID, style, item, count: item.num } : [];
  });
}

/** The message that gives a gift. */
export const giftMessage = ({ id, item }: GiftChoice): string =>
  [id, 1, item?.seq ?? BuyGiftSendSign].join(ChatMessageLinkSymbol);
