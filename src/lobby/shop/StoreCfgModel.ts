import { assign } from '@/base/assign';
import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { OnOnlyRefreshCoins } from '@/core/session/refreshCoins';
import { tell } from '@/core/ui/tell';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { clock } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { BUY_TYPE } from '@/protocol/goods';
import type { CRspAdItemInfoMsgPara } from '@/protocol/lobby/shop';
import { FOR_VIDEO, SHOP_RESULT } from '@/protocol/lobby/shop';
import { AdManager } from '@/rewards/AdManager';
import { tellNewPrice } from '@/shop/newPrice';
import { paymentService } from '@/shop/payments';
import { fetchBelongings } from '@/shop/payWithMoney';
import { shopItems } from '@/shop/shopItems';
import type { Price } from '@/shop/VantryFbModel';
import { textOf } from '@/text';
import { GoodsItems } from './GoodsItems';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player has bought a product; the way to pay is a value of `ShopBuyType`. */
    ShopBuyFinish: [productID: string, buyType: number];
    /** What is given for videos was asked for anew, or is not known and can be asked for again. */
    ShopShowReload: undefined;
  }
}

const { ShopBuyType, goodsType } = ConstDefine;

/** Ms that the host may take for its prices before the shop sells without them. */
const PATIENCE = 5000;

let rows: GoodsItems[] = [];
/** The table that the rows were made from. */
let table: unknown;
/** What things cost where the host does not say it. */
let usualPrices: readonly Price[] = [];
let arePricesKnown = false;
let areVideosKnown = false;
/** What the shop waits for: the first prices, and what is given for videos. */
let isAskingPrices = false;
let isAskingVideos = false;
/** The placement of the videos, to have one ready. */
let placement = '';
let hasBoughtCards = false;

const windows = () => UIManager.getInstance();

/** What the shop sells, for coins, gems, money and watched videos. */
export const StoreCfgModel = {
  /** Prices for where the host has none. */
  loadStoreCashCfgInfo(): void {
    loadTable<[{ GoodsCash?: Price[] }]>(ConstDefine.ConfigsType.StoreCfg, ([first]) => {
      usualPrices = first?.GoodsCash ?? [];
    });
  },

  /** All products; made anew when the table has changed, with what is known of them. */
  all(): readonly GoodsItems[] {
    if (table !== shopItems.all()) {
      table = shopItems.all();
      const known = new Map(rows.map((item) => [item.row.productID, item]));
      rows = shopItems.all().map((row) => {
        const item = new GoodsItems(row);
        const { moneyPrice, adItems } = known.get(row.productID) ?? item;
        return assign(item, { moneyPrice, adItems });
      });
    }
    return rows;
  },

  /** What is shown of a kind of goods: of the variants of a thing, the first. Coins are all different. */
  getShopItems(kind: number): GoodsItems[] {
    const shown = StoreCfgModel.all().filter((item) => item.row.type === kind && item.isShow());
    return shown.filter(({ row: { groupType } }, index) => {
      const isFirst = shown.findIndex(({ row }) => row.groupType === groupType) === index;
      return kind === goodsType.Coins || groupType === 0 || isFirst;
    });
  },

  /** The variants of a thing that are sold now. */
  getAlikeItems({ row: { groupType } }: GoodsItems): GoodsItems[] {
    if (groupType === 0) return [];
    return StoreCfgModel.all().filter((item) => item.row.groupType === groupType && item.isShow());
  },

  getShopData(productID: string): GoodsItems | undefined {
    return StoreCfgModel.all().findLast(({ row }) => row.productID === productID);
  },

  /** Asks the host for the prices in money. The usual ones stand in for what it does not say, or not soon. */
  checkVantryInit(done: () => void = () => {}): void {
    const service = paymentService();
    const products = StoreCfgModel.all().filter(({ row }) => row.buyType.includes(ShopBuyType.Money));
    if (!service || products.length === 0) {
      done();
      return;
    }
    isAskingPrices = products.every((item) => !item.moneyPrice);
    const goOn = (prices?: readonly Price[]) => {
      for (const { productID, price } of prices ?? usualPrices) {
        const item = StoreCfgModel.getShopData(productID);
        // What the host has said once holds until it says otherwise.
        if (item && (prices || !item.moneyPrice)) item.moneyPrice = price;
      }
      isAskingPrices = false;
      done();
    };
    const late = clock.setTimeout(() => goOn(), PATIENCE);
    service.prices(
      products.map(({ row }) => row.productID),
      (prices) => {
        clock.clearTimeout(late);
        arePricesKnown = true;
        goOn(prices);
      },
    );
  },

  /** Forgets what the last player was told. */
  vantryUnInit(): void {
    arePricesKnown = areVideosKnown = isAskingPrices = isAskingVideos = false;
  },

  /** Asks what is given for videos today. From then on it is counted here. */
  initADData(done: () => void = () => {}): void {
    if (areVideosKnown) {
      done();
      return;
    }
    isAskingVideos = true;
    MirvoFacade.getHallManager().reqGetAdItemInfoMsgPara((_result, answer) => {
      isAskingVideos = false;
      areVideosKnown = answer?.Result.tvalue === 0;
      if (answer && areVideosKnown) takeVideos(answer);
      else MessageCenter.sendMessage(MessageIDS.MsgID_ShopShowReload);
      done();
    });
  },

  /** Asks again what is given for videos: one may have been counted unheard, or there are new offers. */
  renewVideos(): void {
    areVideosKnown = false;
    StoreCfgModel.initADData(() => MessageCenter.sendMessage(MessageIDS.MsgID_ShopShowReload));
  },

  /** Whether the player has ever bought item cards, as far as it is known: then none are given for videos. */
  isBuyItemCard: (): boolean => hasBoughtCards,

  /** Asks the hall for it, as long as he has not. */
  checkBuyItemCard(done: (hasBought: boolean) => void): void {
    if (hasBoughtCards) {
      done(true);
      return;
    }
    MirvoFacade.getHallManager().reqGetAdItemInfoMsgPara((_result, answer) => {
      if (answer?.Result.tvalue === 0) hasBoughtCards = answer.Reserve0.tvalue === 1;
      done(hasBoughtCards);
    });
  },

  /** Whether an answer is still awaited. */
  isAsking: (): boolean => isAskingPrices || isAskingVideos,

  /** Whether something could be asked for again. */
  isIncomplete: (): boolean =>
    !areVideosKnown || (!host.isInstantGame() && paymentService() !== undefined && !arePricesKnown),

  /** Has a video ready, where something is given for it. */
  loadVideo(): void {
    if (placement) AdManager.getInstance().loadAds(placement);
  },

  /** Buys a product for coins, gems or a watched video; `bought` is called when it is the player's. */
  reqBuyItem({ row: { productID }, price }: GoodsItems, buyType: number, bought: () => void): void {
    const { BUY_TYPE_GEMSTONE } = BUY_TYPE;
    // Nobody buys twice because the answer takes long.
    windows().showLoading({ showDelay: 1, closeTime: 30 });
    MirvoFacade.getHallManager().reqBuyItemMsgPara(
      (_result, answer) => {
        windows().hideLoading();
        if (!answer) return; // the line was lost: the player hears what has become of it
        const code = answer.Result.tvalue;
        if (code === 0) {
          OnOnlyRefreshCoins();
          bought();
          MessageCenter.sendMessage(MessageIDS.MsgID_ShopBuyFinish, [productID, buyType]);
        } else if (code === SHOP_RESULT.NO_ADS_LEFT_TODAY) {
          // Nobody watches another video for nothing.
          StoreCfgModel.renewVideos();
          tell(textOf('Tips.Ads_times_tips'));
        } else if (code === SHOP_RESULT.NOT_ENOUGH_COINS) {
          // He was shown more than he has.
          fetchBelongings();
          offerMore(buyType === ShopBuyType.Gem ? goodsType.Gem : goodsType.Coins);
        } else if (code === SHOP_RESULT.NOT_DELIVERED_YET) tell(textOf('Shop.Shop_Buy_ItemFail'));
        else if (code === SHOP_RESULT.OTHER_PRICE) tellNewPrice(answer.Reserve0.tvalue);
        else tell(`${textOf('Shop.Shop_Buy_Fail')} (${code})`);
      },
      buyType === ShopBuyType.Gem ? BUY_TYPE_GEMSTONE : 0,
      productID,
      buyType === ShopBuyType.AD ? FOR_VIDEO : price,
    );
  },
};

function takeVideos(answer: InstanceType<typeof CRspAdItemInfoMsgPara>): void {
  hasBoughtCards = answer.Reserve0.tvalue === 1;
  for (const [index, id] of answer.AdItemID.tvalue.entries()) {
    const item = StoreCfgModel.getShopData(id);
    if (!item) continue;
    item.adItems = {
      lookGapSecond: answer.LookGapSecond.tvalue,
      lookedNum: answer.LookedNum.tvalue[index] ?? 0,
      leftLookNum: answer.LeftLookNum.tvalue[index] ?? 0,
    };
    if (!placement && item.row.adId !== '0') placement = item.row.adId;
  }
}

/** Asks a player with too few coins or gems whether he wants more. */
export function offerMore(kind: number): void {
  const text = kind === goodsType.Gem ? 'ChatEmoji.Not_Enough_Gem' : 'AlertText.Store_buy_tips';
  windows().CommonOpenShopAlert({
    tipContent: textOf(text),
    selectGoodType: kind,
    confirmFun: () => windows().HideWindow(windowID.WindowID_MinutePanel),
  });
}
