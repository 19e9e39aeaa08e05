import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { PopGiftBagSceneType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setChecked } from '@/core/ui/setChecked';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { host } from '@/core/util/host';
import { openCompliancePanel } from '@/core/util/pages';
import { type GameNode, type Prefab, registerComponent, ScrollView } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { AdManager } from '@/rewards/AdManager';
import { offerGiftPacks } from '@/shop/offerGiftPacks';
import { shopItems } from '@/shop/shopItems';
import { VantryFbModel } from '@/shop/VantryFbModel';
import { tallRoom } from '@/ui';
import type { GoodsItems } from './GoodsItems';
import { ShopBuyMode } from './ShopBuyMode';
import { ShopGoodsItem } from './ShopGoodsItem';
import { StoreCfgModel } from './StoreCfgModel';

const { Coins, Dice, Bubble, Theme, Prop, Gem, ThemeEmoji } = ConstDefine.goodsType;

/** Edges of the list, from the middle of the window. */
const LIST = { top: 380, belowTabs: 296, bottom: -420 };

/** The tab and the tab below it that show a kind of goods. */
const tabs: { readonly [kind: number]: readonly string[] } = {
  [Coins]: ['_ConinsBtn'],
  [Dice]: ['_SkinBtn', '_DiceBtn'],
  [Bubble]: ['_SkinBtn', '_BubbleBtn'],
  [Theme]: ['_SkinBtn', '_ThemeBtn'],
  [Prop]: ['_PropBtn'],
  [Gem]: ['_GemBtn'],
  [ThemeEmoji]: ['_EmojiBtn'],
};
/** Sold for money, which has its terms. */
const soldForMoney: readonly number[] = [Coins, Prop, Gem];

/** Seconds between two looks at what is still sold. */
const LOOK = 60;
/** For so long the shop itself is seen before it offers anything. */
const SEEN_SECONDS = 2.5;

/** Sells coins, gems, skins, item cards and emoji. */
export class ShopPanel extends UIBaseWindow {
  _SkinToggle!: GameNode;
  _List!: GameNode;
  _ItemGrid!: GameNode;
  _Failed!: GameNode;
  _ReloadBtn!: GameNode;
  _Terms!: GameNode;
  _BackpackTip!: GameNode;

  /** A product. */
  cell!: Prefab;

  private toogleType: number = Dice;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.updateShopType, MessageIDS.MsgID_UpdateShopType);
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_ShopBuyFinish);
    MessageCenter.addListen(this, this.refresh, MessageIDS.MsgID_ShopShowReload);
    MessageCenter.addListen(this, this.refresh, 'TablesInUse');
    this.schedule(this.refresh, LOOK);
    this.fetch();
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.updateShopType(this.toogleType);
    // The day's first answer may have been lost.
    if (StoreCfgModel.isIncomplete() && !StoreCfgModel.isAsking()) StoreCfgModel.initADData(this.refresh);
    this.showWaiting();
    StoreCfgModel.loadVideo();
    AdManager.getInstance().closeBannerAds();
    // What was paid for, and never came, is delivered now.
    if (host.isInstantGame()) VantryFbModel.queryPurchases();
    this.scheduleOnce(this.offerPacks, SEEN_SECONDS);
  }

  private offerPacks(): void {
    offerGiftPacks(PopGiftBagSceneType.ShopDay);
    offerGiftPacks(PopGiftBagSceneType.ShopWeek);
  }

  /** Asks what things cost now. */
  private fetch(): void {
    StoreCfgModel.checkVantryInit(this.refresh);
    StoreCfgModel.initADData(this.refresh);
  }

  private showWaiting(): void {
    if (StoreCfgModel.isAsking()) UIManager.getInstance().showLoading({ showDelay: 0 });
  }

  private readonly refresh = (): void => {
    if (!this.node.isValid) return;
    if (!StoreCfgModel.isAsking()) UIManager.getInstance().hideLoading();
    if (this.node.active) this.updateShopUI();
  };

  /** Goes to the tab of a kind of goods. */
  private updateShopType(kind: number): void {
    this.toogleType = tabs[kind] ? kind : Dice;
    for (const name of tabs[this.toogleType] ?? []) setChecked(this.node.findDeep(name));
    this._SkinToggle.active = (tabs[this.toogleType] ?? []).length > 1;
    // Without the lower tabs their place belongs to the list.
    const top = this._SkinToggle.active ? LIST.belowTabs : LIST.top;
    const room = tallRoom();
    this._List.y = top + room / 2;
    this._List.height = top - LIST.bottom + room;
    this.updateShopUI();
    this._ItemGrid.parent?.getComponent(ScrollView)?.scrollToTop();
  }

  private updateShopUI(): void {
    const items = StoreCfgModel.getShopItems(this.toogleType);
    showEach(this._ItemGrid, this.cell, items, (node, item) => {
      const cell = node.part(ShopGoodsItem);
      cell.init(item);
      cell.looked = () => this.look(item, items);
      cell.chosen = () => this.buy(item, items);
    });
    this._Failed.active = items.length === 0;
    this._ReloadBtn.active = StoreCfgModel.isIncomplete();
    this._Terms.active =
      soldForMoney.includes(this.toogleType) && shopItems.onSale(this.toogleType).length > 0;
    this._BackpackTip.active = !this._Terms.active;
  }

  /** Shows a product with its variants, and leads on to the others. */
  private look(item: GoodsItems, items: readonly GoodsItems[]): void {
    if (ShopBuyMode.isResting() || !NetworkManager.loginCheck()) return;
    const index = items.indexOf(item);
    UIManager.getInstance().ShowWindow(windowID.WindowID_MinutePanel, { items, index });
  }

  /** What comes in several variants, or with a preview, is looked at first. */
  private buy(item: GoodsItems, items: readonly GoodsItems[]): void {
    const hasVariants = StoreCfgModel.getAlikeItems(item).length > 1;
    const isForVideo = item.getBuyType() === ConstDefine.ShopBuyType.AD;
    if ((hasVariants && !isForVideo) || item.row.type === ThemeEmoji) this.look(item, items);
    else ShopBuyMode.onGoodsBuy(item.row.productID);
  }

  private select(kind: number): boolean {
    this.updateShopType(kind);
    return clack();
  }

  _onConinsBtnTouchEnd = () => this.select(Coins);
  _onSkinBtnTouchEnd = () => this.select(Dice);
  _onPropBtnTouchEnd = () => this.select(Prop);
  _onGemBtnTouchEnd = () => this.select(Gem);
  _onEmojiBtnTouchEnd = () => this.select(ThemeEmoji);
  _onDiceBtnTouchEnd = () => this.select(Dice);
  _onBubbleBtnTouchEnd = () => this.select(Bubble);
  _onThemeBtnTouchEnd = () => this.select(Theme);

  _onReloadBtnTouchEnd(): void {
    if (!NetworkManager.loginCheck()) return;
    this._ReloadBtn.active = false;
    this.fetch();
    this.showWaiting();
  }

  _onBackpackBtnTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_BackpackPanel, this.toogleType);
  }

  override HideWindow(callback?: () => void): void {
    super.HideWindow(callback);
    MessageCenter.sendMessage(MessageIDS.MsgID_CloseShopPanel);
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }
}
registerComponent('ShopPanel', ShopPanel);
