import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { openCompliancePanel } from '@/core/util/pages';
import { type GameNode, registerComponent } from '@/engine';
import { textOf } from '@/text';
import type { GoodsItems } from './GoodsItems';
import { ShopBuyMode } from './ShopBuyMode';
import { ShopGoodsItem } from './ShopGoodsItem';
import { StoreCfgModel } from './StoreCfgModel';

/** A single card, for a video. */
const FREE = 'itemcard_01';
const packs = ['itemcard_02', 'itemcard_03', 'itemcard_04'] as const;

/** Sells item cards wherever the player is, also during a match. */
export class MysteryShopPanel extends UIBaseWindow {
  _Items!: GameNode;
  _Failed!: GameNode;
  _Terms!: GameNode;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_CloseMysteryShopPanel);
    const redraw = () => this.node.active && this.showOffers(StoreCfgModel.isBuyItemCard());
    MessageCenter.addListen(this, redraw, 'TablesInUse');
    MessageCenter.addListen(this, redraw, MessageIDS.MsgID_ShopShowReload);
  }

  override ShowWindow(args?: undefined, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.showOffers(StoreCfgModel.isBuyItemCard());
    StoreCfgModel.checkBuyItemCard((hasBought) => this.isValid && this.showOffers(hasBought));
  }

  /** Who has never bought any, and does not play yet, can have a card for a video in place of the largest pack. */
  private showOffers(hasBought: boolean): void {
    const free = StoreCfgModel.getShopData(FREE);
    const hasBegun = DataModelManager.getModel('GameInfoModel').gameStartTime !== 0;
    const isPlaying = hasBegun && SceneManager.isInMatch();
    const isFree = !hasBought && !isPlaying && free?.isShow() && free.videosLeft > 0;
    const [small, medium, large] = packs.map(StoreCfgModel.getShopData);
    const offers = [small, medium, isFree ? free : large];
    for (const [index, node] of this._Items.children.entries()) {
      const item = offers[index];
      const cell = node.getComponent(ShopGoodsItem);
      node.active = item?.isShow() === true;
      if (!item || !cell || !node.active) continue;
      cell.init(item);
      cell.chosen = () => ShopBuyMode.onGoodsBuy(item.row.productID);
      cell.looked = () => this.choose(item);
    }
    const isEmpty = this._Items.children.every(({ active }) => !active);
    this._Failed.active = isEmpty;
    this._Terms.active = !isEmpty;
  }

  /** The whole card takes touches; while a video has to wait it says how long. */
  private choose(item: GoodsItems): void {
    if (item.isReadyToBuy) ShopBuyMode.onGoodsBuy(item.row.productID);
    else {
      toast(`${textOf('Tips.Ads_coolCd_tips')} (${item.secondsToVideo}s)`);
    }
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }
}
registerComponent('MysteryShopPanel', MysteryShopPanel);
