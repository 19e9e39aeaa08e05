import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { clock } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { AdManager } from '@/rewards/AdManager';
import { payWithMoney } from '@/shop/payWithMoney';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';
import { offerMore, StoreCfgModel } from './StoreCfgModel';

const { ShopBuyType, goodsType } = ConstDefine;

const windows = () => UIManager.getInstance();
const tell = (key: string) => windows().showTips({ hintText: textOf(key) });

/** Sells what the shop has. */
export const ShopBuyMode = {
  /** Buys a product in the way that it is sold now. */
  onGoodsBuy(productID: string): void {
    const item = StoreCfgModel.getShopData(productID);
    if (!item) {
      MirvoFacade.getLogger().info(`ShopBuyMode sells no ${productID}`);
      return;
    }
    if (!NetworkManager.onlineNetworkCheck()) return;
    const buyType = item.getBuyType();
    if (buyType === ShopBuyType.Money) ShopBuyMode.moneyPay(item, () => showBought(item));
    else if (buyType === ShopBuyType.AD) watchVideo(item);
    else payWithBalance(item, buyType);
  },

  /** Sells a product for money. `paid` is called when the player has paid, `failed` when he has not. */
  moneyPay({ row: { productID } }: GoodsItems, paid: () => void, failed: () => void = () => {}): void {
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
  else StoreCfgModel.reqBuyItem(item, buyType, () => showBought(item));
}

/** Gives a product for a video. */
function watchVideo(item: GoodsItems): void {
  const { productID, adId } = item.row;
  const gone = (clock.now() - LocalManager.getAppAdCoolCdTime(productID)) / 1000;
  if (gone < item.getGapSecond()) tell('Tips.Ads_coolCd_tips');
  else if (!item.adItems?.leftLookNum) tell('Tips.Ads_times_tips');
  else {
    const watched = () =>
      StoreCfgModel.reqBuyItem(item, ShopBuyType.AD, () => {
        item.updateADInfo();
        LocalManager.setAppAdCoolCdTime(productID, clock.now());
        showBought(item);
      });
    AdManager.getInstance().showAds(adId, watched, {
      shareType: ShareSubTypes.SST_Shop,
      shareFinishFun: watched,
    });
  }
}

/** Shows what the player has got. A skin is put on at once. */
function showBought({ row, style }: GoodsItems): void {
  windows().HideWindow(windowID.WindowID_MinutePanel);
  const isSkin = DataModelManager.getModel('GoodsModel').isGoodsType(row.minuteKey, GoodsCfgId.Skin);
  const rewardInfo = row.goods.map(({ id, num }) => ({ itemId: Number(id), itemNum: num }));
  windows().CommonOpenReceiveAwardPanel({ rewardInfo });
  DataModelManager.getModel('BackpackDataModel').getBackpackData(() => {
    if (isSkin && row.goods.length === 1) {
      MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [Number(row.minuteKey), false]);
    }
  });
  if (row.goods.length > 1) tell('Shop.Shop_BuyGift_Success');
  else if (isSkin && style) {
    windows().showTips({ hintText: textOf('Shop.Shop_Buy_Success', { spin: textOf(style.name) }) });
  }
}
