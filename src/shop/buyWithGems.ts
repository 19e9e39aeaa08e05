import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIManager } from '@/core/ui/UIManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { BUY_TYPE } from '@/protocol/lobby/shop';
import { textOf } from '@/text';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player has bought a product of the shop; the way to pay is a value of `ShopBuyType`. */
    ShopBuyFinish: [productID: string, buyType: number];
  }
}

const { ShopBuyType, goodsType } = ConstDefine;

interface Product {
  productID: string;
  /** What the player is shown when it is his. */
  goods: number;
  price: number;
}

/** Buys a product of the shop with gems. Who has too few is led to those; `left` is called when he goes there. */
export function buyWithGems({ productID, goods, price }: Product, left?: () => void): void {
  const windows = UIManager.getInstance();
  if (DataModelManager.getModel('PersonalInfoModel').Gem < price) {
    const tipContent = textOf('ChatEmoji.Not_Enough_Gem');
    windows.CommonOpenShopAlert({ tipContent, selectGoodType: goodsType.Gem, confirmFun: left });
    return;
  }
  const bought = (_result: number, answer?: { Result: { tvalue: number } }) => {
    if (answer?.Result.tvalue !== 0) {
      windows.alertTips({ text: textOf('AlertText.Common_Netword_Fail') });
      return;
    }
    MessageCenter.sendMessage(MessageIDS.MsgID_ShopBuyFinish, [productID, ShopBuyType.Gem]);
    DataModelManager.getModel('BackpackDataModel').getBackpackData();
    windows.CommonOpenReceiveAwardPanel({ rewardInfo: [{ itemId: goods, itemNum: 1 }] });
  };
  MirvoFacade.getHallManager().reqBuyItemMsgPara(bought, BUY_TYPE.BUY_TYPE_GEMSTONE, productID);
}
