import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { getCoolingTimeStr } from '@/core/util/durations';
import { isShowVersion } from '@/core/util/Version';
import { clock } from '@/engine';
import { consumeType, hasExtra, isDiscounted, isForVideos, isIn, priceOf } from '@/protocol/goods';
import { type ShopItem, shopTime } from '@/shop/shopItems';
import { textOf } from '@/text';
import { dividedPrice } from './dividedPrice';
import { areVideosOffered } from './videos';

const { ShopBuyType, goodsType } = ConstDefine;
const { Coins, Gem, Money, AD } = ShopBuyType;

/** How often a product can be had for watching a video today. */
export interface AdItemCounters {
  /** Least seconds to wait, by the videos watched today. */
  lookGapSecond: readonly number[];
  lookedNum: number;
  leftLookNum: number;
}

/** No video follows another one sooner, in seconds. */
const LEAST_GAP = 30;

/** A product of the shop, as it is sold now. */
export class GoodsItems {
  /** Prices in money come from the host, with their currency. */
  moneyPrice = '';
  adItems?: AdItemCounters;

  constructor(readonly row: ShopItem) {}

  get style(): GoodsStyle | undefined {
    return DataModelManager.getModel('GoodsModel').getGoodsStyle(this.row.minuteKey);
  }

  /** Whether it can be paid for in this way now. */
  private isReady(buyType: number): boolean {
    if (buyType === Money) return this.moneyPrice !== '';
    return buyType === AD ? isForVideos(this.row) && this.adItems !== undefined : true;
  }

  /**
   * How it is paid for now; a video comes before coins as long as there is one. The hall decides in the same way, and
   * takes no coins then: also not on a device without videos, which does not show the product.
   */
  getBuyType(): number {
    const { buyType } = this.row;
    const [first = Coins, second] = buyType;
    if (!this.isReady(first)) return buyType.findLast((type) => this.isReady(type)) ?? first;
    return first === AD && second !== undefined && !this.adItems?.leftLookNum ? second : first;
  }

  isShow(): boolean {
    const { showVersion, putawayTime } = this.row;
    const buyType = this.getBuyType();
    const isOnSale = isShowVersion(showVersion) && isIn(putawayTime, shopTime()) && this.isReady(buyType);
    return isOnSale && this.style !== undefined && (buyType !== AD || areVideosOffered());
  }

  getName(): string {
    const { type, name, curNum } = this.row;
    if (type === goodsType.ThemeEmoji && this.style) return textOf(this.style.name);
    return textOf(`Shop.${name}`, { num: FormatCoins2(curNum) });
  }

  isDiscount(): boolean {
    return isDiscounted(this.row, shopTime());
  }

  isExtarTime(): boolean {
    return hasExtra(this.row, shopTime());
  }

  /** What coins or gems it costs now. */
  get price(): number {
    return priceOf(this.row, shopTime());
  }

  /** The price as it is written. */
  priceText(): string {
    const buyType = this.getBuyType();
    if (buyType === Money) return this.moneyPrice;
    if (buyType !== AD) return FormatCoins2(this.price);
    const isWaiting = this.videosLeft > 0 && this.secondsToVideo > 0;
    return isWaiting ? getCoolingTimeStr(this.secondsToVideo) : textOf('Shop.Button_AD_Free');
  }

  /** What it costs when there is no discount; empty without one. */
  fullPriceText(): string {
    const buyType = this.getBuyType();
    if (!this.isDiscount() || buyType === AD) return '';
    if (buyType === Coins || buyType === Gem) return FormatCoins2(this.row.price);
    return dividedPrice(this.moneyPrice, this.row.labelNum);
  }

  /** How much of it there is, or for how long. */
  amountText(): string {
    const { curNum } = this.row;
    const kind = this.style?.consumeType;
    if (kind === consumeType.Perpetual) return textOf('label_text.Item_Duration_Permanent');
    return kind === consumeType.Time ? `${curNum} ${textOf('Shop.Shop_Day_day')}` : FormatCoins2(curNum);
  }

  /** How often it can still be had for a video today. */
  get videosLeft(): number {
    return this.adItems?.leftLookNum ?? 0;
  }

  /** Seconds until the next video for it may be watched; 0 when none has to pass. A start in the future counts from now. */
  get secondsToVideo(): number {
    const { productID } = this.row;
    const gone = Math.floor((clock.now() - LocalManager.getAppAdCoolCdTime(productID)) / 1000);
    if (gone < 0) LocalManager.setAppAdCoolCdTime(productID, clock.now());
    return Math.max(0, this.getGapSecond() - Math.max(0, gone));
  }

  /** Whether the player can have it now, as far as he has to wait for anything. */
  get isReadyToBuy(): boolean {
    return this.getBuyType() !== AD || (this.videosLeft > 0 && this.secondsToVideo === 0);
  }

  /** Least seconds between two videos. */
  getGapSecond(): number {
    const { lookGapSecond = [], lookedNum = 0 } = this.adItems ?? {};
    const gap = lookGapSecond[lookedNum] ?? lookGapSecond.at(-1);
    return gap === undefined ? 0 : Math.max(LEAST_GAP, gap);
  }

  /** One more video was watched. */
  updateADInfo(): void {
    LocalManager.setAppAdCoolCdTime(this.row.productID, clock.now());
    if (!this.adItems) return;
    this.adItems.lookedNum++;
    this.adItems.leftLookNum--;
  }
}
