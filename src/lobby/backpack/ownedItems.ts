import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GameTypes } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { ServerTime } from '@/core/util/ServerTime';
import type { GameNode } from '@/engine';
import { consumeType } from '@/protocol/goods';
import { CHATSVR_CHANNEL_TYPE } from '@/protocol/lobby/chat';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { goodsFrame, goodsName } from '@/shop/showGoods';
import { timeLeft } from '@/shop/timeLeft';
import { onChatSwitch } from '@/social/chat/onChatSwitch';
import { textOf } from '@/text';
import { storePattern } from '../stakes/StakeWindow';
import { setUpOnline } from '../stakes/setUpOnline';

const { LUCKY_BOX_ID, goodsType } = ConstDefine;
const { Dice, Bubble, Theme, Prop, Gift } = goodsType;

const skins: readonly number[] = [Dice, Bubble, Theme];
/** What is used elsewhere. */
const taken: readonly number[] = [Prop, Gift];

/** What a player can do with a thing of his: put it on, use it elsewhere, open it; or it is in use, or still closed. */
export type Use = 'use' | 'using' | 'go' | 'open' | 'closed';

export const isLuckyBox = ({ itemID }: BackpackItemInfo): boolean => itemID === LUCKY_BOX_ID;

/** Whether a player has it without having bought or won anything: such things lack the number that the hall gives. */
export const isEverybodys = (item: BackpackItemInfo): boolean => item.seq === 0 && !isLuckyBox(item);

export const styleOf = ({ itemID }: BackpackItemInfo): GoodsStyle | undefined =>
  DataModelManager.getModel('GoodsModel').getGoodsStyle(itemID);

export function pictureOf(item: BackpackItemInfo): string {
  const style = styleOf(item);
  return style ? goodsFrame(style) : 'emoji/ziya';
}

export function nameOf(item: BackpackItemInfo): string {
  const style = styleOf(item);
  return style ? goodsName(style) : item.name;
}

export function useOf(item: BackpackItemInfo): Use {
  const { itemID, itemType, openTime = 0 } = item;
  if (isLuckyBox(item)) return openTime <= ServerTime.now() / 1000 ? 'open' : 'closed';
  if (taken.includes(itemType)) return 'go';
  const isWorn = DataModelManager.getModel('BackpackDataModel').getUsingSkinId(item) === itemID;
  return skins.includes(itemType) && !isWorn ? 'use' : 'using';
}

/** How many there are, or how long it lasts; a box that waits says until when. */
export function amountLeft(item: BackpackItemInfo): string {
  const style = styleOf(item);
  if (useOf(item) === 'closed') return textOf(style?.describe ?? '', { num: timeLeft(item.openTime ?? 0) });
  const isCounted = style?.consumeType === consumeType.Number && !isLuckyBox(item);
  return isCounted ? `x${item.num}` : timeLeft(item.validTime);
}

/** Shows on a dot how many gifts there are; `amountLeft` tells how long they last. */
export function showNumber(item: BackpackItemInfo | undefined, dot: GameNode, number: GameNode): void {
  dot.active = item?.itemType === Gift;
  setText(number, String(item?.num));
}

/** Gifts are sent in the chat; cards pay for items in a power match. */
export function goToUse(item: BackpackItemInfo): void {
  const windows = UIManager.getInstance();
  if (item.itemType === Gift) {
    const { E_CHATSVR_CHANNEL_TYPE_WORLD: world } = CHATSVR_CHANNEL_TYPE;
    const choose = () => windows.ShowWindow(windowID.WindowID_MainChatPanel, [world, 0, item]);
    onChatSwitch(choose, choose);
  } else if (!SceneManager.isInMatch()) {
    storePattern(GameTypes.GT_PropsOnline, DataModelManager.getModel('GameInfoModel').playerNum);
    setUpOnline(GameTypes.GT_PropsOnline);
  }
  windows.HideWindow(windowID.WindowID_MinutePanel);
  windows.HideWindow(windowID.WindowID_BackpackPanel);
  windows.HideWindow(windowID.WindowID_ShopPanel);
}
