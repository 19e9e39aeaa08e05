import { ConstDefine } from '@/core/const/ConstDefine';
import { AdAlertType, GoodsCfgId } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { getNumUint } from '@/core/util/textOf';
import { clock } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { payWithMoney } from '@/shop/payWithMoney';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';
import { offerMore, StoreCfgModel } from './StoreCfgModel';
import { asksBeforeVideo } from './videos';

const { ShopBuyType, goodsType } = ConstDefine;

const windows = () => UIManager.getInstance();

/** Ms after a purchase, or on a new price, in which touches were meant for what stood there before. */
const REST = 500;
let restsUntil = 0;

/** Sells what the shop has. */
export const ShopBuyMode = {
  /** What can be bought has changed under the player's finger. */
  rest(): void {
    restsUntil = clock.now() + REST;
  },
  /** Whether a touch was meant for what stood there before. Quick touches belong together, however many they are. */
  isResting(): boolean {
    const isResting = clock.now() < restsUntil;
    if (isResting) ShopBuyMode.rest();
    return isResting;
  },

  /** Buys a product in the way that it is sold now. */
  onGoodsBuy(productID: string): void {
    if (ShopBuyMode.isResting()) return;
    const item = StoreCfgModel.getShopData(productID);
    if (!item) {
      MirvoFacade.getLogger().info(`ShopBuyMode sells no ${productID}`);
      return;
    }
    if (!NetworkManager.loginCheck()) return;
    const buyType = item.getBuyType();
    if (buyType === ShopBuyType.Money) ShopBuyMode.moneyPay(productID, () => paySucceed(item, buyType));
    else if (buyType === ShopBuyType.AD) offerVideo(item);
    else payWithBalance(item, buyType);
  },

  /** Sells a product for money. `paid` is called when the player has paid, `failed` when he has not. */
  moneyPay(productID: string, paid: () => void, failed: () => void = () => {}): void {
    if (host.isInstantGame()) {
      host.logEvent('purchase', 12, { custom_property: `fb_order_id = ${productID}` });
      host.logEvent('purchase', 13, { custom_property: 'fb_currency = 1' });
      host.logEvent('purchase', 14, { custom_property: '_valueToSum = 1' });
    }
    payWithMoney(productID, paid, failed);
  },
};

function payWithBalance(item: GoodsItems, buyType: number): void {
  const { Bean, Gem } = DataModelManager.getModel('PersonalInfoModel');
  const isForGems = buyType === ShopBuyType.Gem;
  if (item.price > (isForGems ? Gem : Bean)) offerMore(isForGems ? goodsType.Gem : goodsType.Coins);
  else StoreCfgModel.reqBuyItem(item, buyType, () => paySucceed(item, buyType));
}

/** Asks whether the player wants to watch a video for it, where that is wished. */
function offerVideo(item: GoodsItems): void {
  if (!asksBeforeVideo()) {
    watchVideo(item);
    return;
  }
  const { type, iconUrl, curNum } = item.row;
  const text =
    type === goodsType.Coins
      ? textOf('AdsText.Ad_Confirm_Cions', { num: FormatCoins2(curNum) })
      : textOf('AdsText.Ad_Confirm_Spin', { spin: item.getName() });
  windows().ShowWindow(windowID.WindowID_AdConfirmAlert, {
    num: item.amountText(),
    text,
    type: AdAlertType.Picture,
    picture: `goods/${iconUrl}`,
    onConfirm: () => watchVideo(item),
  });
}

/** Gives a product for a video. */
function watchVideo(item: GoodsItems): void {
  if (item.secondsToVideo > 0) toast(textOf('Tips.Ads_coolCd_tips'));
  else if (item.videosLeft <= 0) toast(textOf('Tips.Ads_times_tips'));
  else {
    const watched = () =>
      StoreCfgModel.reqBuyItem(item, ShopBuyType.AD, () => {
        item.updateADInfo();
        paySucceed(item, ShopBuyType.AD);
      });
    AdManager.getInstance().showAds(item.row.adId, watched, {
      shareType: ShareSubTypes.SST_Shop,
      shareFinishFun: watched,
    });
  }
}

/** Shows what the player has got. A skin is put on at once. */
function paySucceed(item: GoodsItems, buyType: number): void {
  ShopBuyMode.rest();
  const { row, style } = item;
  windows().HideWindow(windowID.WindowID_MinutePanel);
  const isSeveral = row.goods.length > 1;
  const isSkin =
    !isSeveral && DataModelManager.getModel('GoodsModel').isGoodsType(row.minuteKey, GoodsCfgId.Skin);
  DataModelManager.getModel('BackpackDataModel').getBackpackData(() => {
    if (isSkin) MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [Number(row.minuteKey), false]);
    if (row.type !== goodsType.Prop) return;
    MessageCenter.sendMessage(MessageIDS.MsgID_UpdatePropBuyInfo);
    MessageCenter.sendMessage(MessageIDS.MsgID_CloseMysteryShopPanel);
  });

  const isShown =
    buyType === ShopBuyType.AD || buyType === ShopBuyType.Coins || row.type === goodsType.ThemeEmoji;
  if (isSeveral) {
    const rewardInfo = row.goods.map(({ id, num }) => ({ itemId: Number(id), itemNum: num }));
    windows().CommonOpenReceiveAwardPanel({ rewardInfo });
    toast(textOf('Shop.Shop_BuyGift_Success'));
  } else if (isShown) {
    const name = style?.awardName ? textOf(style.awardName, { num: row.curNum }) : '';
    windows().ShowWindow(
      windowID.WindowID_ReceiveAward,
      [row.minuteKey, row.curNum, getNumUint(row.curNum, name), undefined, undefined, '', true, row.iconUrl],
      null,
      undefined,
      false,
    );
  } else if (isSkin && style) toast(textOf('Shop.Shop_Buy_Success', { spin: textOf(style.name) }));
  else toast(textOf('Shop.Shop_Buy_Success_Prop'));
}
