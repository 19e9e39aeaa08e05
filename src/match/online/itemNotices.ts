import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import * as so from '@/protocol/logic';
import { newPriceText } from '@/shop/newPrice';
import { setLuckyNumber } from '../state/turn';
import { localSeat } from './seats';

// What the server tells of power items.

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The kind that was bought. */
    PropByuSucceeds: number;
  }
}

const { LuckyNumData, AvoidKickData } = ConstDefine.PropsType;

/** The items that lie on the board, by the server's squares. */
export function resetPropsItemPosInfo(items: readonly InstanceType<typeof so.TItemPosInfo>[]): void {
  DataModelManager.getModel('GameInfoModel').ItemPosInfo = items.map(({ ItemPos, ItemID }) => ({
    ItemPos: ItemPos.tvalue,
    ItemID: ItemID.tvalue,
  }));
}

/** A lucky number holds for the whole table; a shield ends. */
export function notifyPlayerItemChange(change: InstanceType<typeof so.TCMD_NOTIFY_ROUND_ITEM_CHANGE>): void {
  const serverSeat = change.SeatID.tvalue;
  for (const { ID, RoundItemData } of change.RoundItem.tvalue) {
    if (ID.tvalue === LuckyNumData) {
      const number = RoundItemData.LuckyNumData.LuckyNum.tvalue;
      setLuckyNumber(DataModelManager.getModel('GameInfoModel'), Math.max(0, number));
    } else if (ID.tvalue === AvoidKickData && serverSeat !== -1) {
      const seat = localSeat(serverSeat);
      if (seat >= 0) MessageCenter.sendMessage(MessageIDS.MsgID_ShowAvoidKickProps, [seat, 0]);
    }
  }
}

/** A table that has come anew, and waits to be shown, is older than what is told now: that must follow it. */
const isTableAwaited = () => MessageCenter.isWaiting(MessageIDS.MsgID_RconnectInfo);

/** Goes on as an item that was used with a roll. */
export function notifyPlayerUseItemResult(use: InstanceType<typeof so.TCMD_NOTIFY_USE_ROUND_ITEM>): void {
  if (use.Result.tvalue !== 0) return;
  const type = so.GAME_EVENT_TYPE.EVENT_TYPE_ROUND_ITEM;
  const event = new so.TTarvoGameEvent().fill({ Type: type });
  event.Event.setMember(type, use.RoundItem);
  const used = { EventNum: { tvalue: 1 }, Event: { tvalue: [event] } };
  MessageCenter.sendMessage(MessageIDS.MsgID_PlayerUseProps, [used, use.SeatID.tvalue], isTableAwaited());
}

export function notifyPlayerGetPropsGift(gift: InstanceType<typeof so.TCMD_NOTIFY_PRESENT_ITEM>): void {
  const seat = localSeat(gift.SeatID.tvalue);
  if (gift.Result.tvalue === 0 && seat >= 0)
    MessageCenter.sendMessage(MessageIDS.MsgID_ShareProps, [seat, 1, 1]);
}

export function notifyBuyItemResult(purchase: InstanceType<typeof so.TCMD_NOTIFY_BUY_ITEM_RESULT>): void {
  if (localSeat(purchase.SeatID.tvalue) !== ConstDefine.MyLocalSeatID) return;
  const store = DataModelManager.getModel('GamePropsModel');
  store.isRequesting = false;
  if (purchase.Result.tvalue === so.OTHER_PRICE) {
    const entry = store.getPropsInfo(store.buyID);
    if (!entry) return;
    entry.remainNum = purchase.RemainNum.tvalue;
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo);
    toast(newPriceText(entry.getPrice()));
    return;
  }
  if (purchase.Result.tvalue !== 0) {
    UIManager.getInstance().openShop(ConstDefine.goodsType.Prop);
    return;
  }
  const entry = store.getPropsInfo(store.buyID);
  if (!entry) return;
  DataModelManager.getModel('BackpackDataModel').cardNum -= entry.getPrice();
  entry.remainNum = purchase.RemainNum.tvalue;
  // At once, whatever is animated: the next touch would buy another one, at another price.
  MessageCenter.sendMessage(MessageIDS.MsgID_PropByuSucceeds, entry.id, isTableAwaited());
  MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo, undefined, false);
}
