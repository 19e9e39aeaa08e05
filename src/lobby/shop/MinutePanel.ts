import type { MovingSet } from '@/chat/EmojiModel';
import { EmojiCollection } from '@/chat/emoji/EmojiCollection';
import { clack } from '@/core/audio/clack';
import type { GoodsStyle } from '@/core/config/GoodsModel';
import { ConstDefine } from '@/core/const/ConstDefine';
import { GoodsCfgId } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { openCompliancePanel } from '@/core/util/pages';
import { type GameNode, registerComponent, type Touch } from '@/engine';
import { luckyBoxText } from '@/match/panel/LuckyBoxAward';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { amountOf, goodsFrame, goodsName, rewardStyle } from '@/shop/showGoods';
import { OVER } from '@/shop/timeLeft';
import { textOf } from '@/text';
import {
  amountLeft,
  goToUse,
  isLuckyBox,
  nameOf,
  pictureOf,
  showNumber,
  styleOf,
  type Use,
  useOf,
} from '../backpack/ownedItems';
import type { GoodsItems } from './GoodsItems';
import { ShopBuyMode } from './ShopBuyMode';
import { SkinPreview } from './SkinPreview';
import { StoreCfgModel } from './StoreCfgModel';
import { isPriceShown, labelOf, showPrice } from './showPrice';

/** Something that can be won. */
interface Reward {
  rewardId: number;
  rewardNum: number;
  /** What is told of it here, in place of its own description. */
  note?: string;
}

/** Products of the shop, things that the player owns, or rewards, and the first of them to look at. */
type Looked = { index: number } & (
  | { items: readonly GoodsItems[] }
  | { owned: readonly BackpackItemInfo[] }
  | { rewards: readonly Reward[] }
);

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_MinutePanel: Looked;
  }
}

/** What is told of a thing. */
interface Details {
  id: number;
  name: string;
  picture: string;
  /** Empty where there is none. */
  description: string;
  style?: GoodsStyle;
}

const { ShopBuyType, goodsType } = ConstDefine;
/** Height of the buttons, which rewards lack. */
const BUTTON_ROOM = 130;
/** How far a finger goes to turn a page, in units. */
const SWIPE = 80;

/** Shows one thing after the other: what it is, what it costs or how long it lasts, and what can be done with it. */
export class MinutePanel extends UIBaseWindow {
  _Goods!: GameNode;
  _SkinStage!: GameNode;
  _PlayBtn!: GameNode;
  _GoodsName!: GameNode;
  _Describe!: GameNode;
  _EmojiCollection!: GameNode;
  _Product!: GameNode;
  _Select1!: GameNode;
  _Select2!: GameNode;
  _Select3!: GameNode;
  _CurNum!: GameNode;
  _OriginalNum!: GameNode;
  _Coin!: GameNode;
  _BuyBtn!: GameNode;
  _ADWatchNum!: GameNode;
  _WatchNum!: GameNode;
  _Terms!: GameNode;
  _Owned!: GameNode;
  _GoodsCount!: GameNode;
  _Num!: GameNode;
  _NumLab!: GameNode;
  _UseBtn!: GameNode;
  _UsingBtn!: GameNode;
  _BtnGoToUse!: GameNode;
  _BtnOpen!: GameNode;
  _LeftBtn!: GameNode;
  _RightBtn!: GameNode;

  /** The frame around everything. */
  panel!: GameNode;
  private height = 0;

  private looked!: Looked;
  private index = 0;
  private variants: readonly GoodsItems[] = [];
  private variant!: GoodsItems;
  private touchedAt = 0;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.height = this.panel.height;
    MessageCenter.addListen(this, this.onTablesInUse, 'TablesInUse');
    this.schedule(this.countDown, 1);
  }

  override ShowWindow(looked: Looked, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.looked = looked;
    const spare = 'rewards' in looked ? BUTTON_ROOM : 0;
    this.panel.height = this.height - spare;
    this.panel.y = spare / 2;
    this.turnTo(looked.index);
  }

  private get things(): readonly unknown[] {
    const { looked } = this;
    if ('items' in looked) return looked.items;
    return 'owned' in looked ? looked.owned : looked.rewards;
  }

  private get own(): BackpackItemInfo | undefined {
    return 'owned' in this.looked ? this.looked.owned[this.index] : undefined;
  }

  private turnTo(index: number): void {
    if (index < 0 || index >= this.things.length) return;
    this.index = index;
    this._LeftBtn.active = index > 0;
    this._RightBtn.active = index < this.things.length - 1;
    const { looked } = this;
    this._Product.active = 'items' in looked;
    this._Owned.active = !this._Product.active;
    if ('items' in looked) this.showProduct(looked.items[index] as GoodsItems);
    else if ('owned' in looked) this.showOwned(looked.owned[index] as BackpackItemInfo);
    else this.showReward(looked.rewards[index] as Reward);
  }

  private get preview(): SkinPreview {
    return this._SkinStage.part(SkinPreview);
  }

  private showDetails({ id, name, picture, description, style }: Details): void {
    showNumber(this.own, this._Num, this._NumLab);
    setText(this._GoodsName, name);
    setFrame(this._Goods, picture);
    setText(this._Describe, description);
    const pack = packOf(id);
    const isPack = pack !== undefined;
    this._EmojiCollection.active = isPack;
    const { preview } = this;
    this._Goods.active = !preview.show(style) && !isPack;
    this._PlayBtn.active = preview.canPlay;
    if (isPack) this._EmojiCollection.getComponent(EmojiCollection)?.ShowEmoji(pack);
  }

  /** Shows a skin as it is in a match. */
  private play(): void {
    const show = (isOver: boolean) => {
      this._Goods.active = this._PlayBtn.active = isOver;
    };
    if (!this.preview.canPlay) return;
    this.preview.play(() => show(true));
    show(false);
  }

  _onPlayBtnTouchEnd(): false {
    this.play();
    return false;
  }

  // Products

  private showProduct(item: GoodsItems): void {
    const alike = StoreCfgModel.getAlikeItems(item);
    this.variants = alike.length > 1 ? alike : [item];
    this.showVariants();
    this.select(0);
  }

  /** Products are others now; one that is not sold any more is left. */
  private onTablesInUse(): void {
    if (!this.node.active || !('items' in this.looked)) return;
    const { productID } = this.variant.row;
    const items = this.looked.items.flatMap(({ row }) => StoreCfgModel.getShopData(row.productID) ?? []);
    this.looked = { items, index: 0 };
    const index = items.findIndex(({ row }) => row.productID === productID);
    if (items[index]?.isShow()) this.turnTo(index);
    else this.close();
  }

  private showVariants(): void {
    const slots = [this._Select1, this._Select2, this._Select3];
    for (const [slot, node] of slots.entries()) {
      const variant = this.variants[slot];
      node.active = variant !== undefined;
      if (!variant) continue;
      const [amount, discount, told] = ['Label', 'Discount', 'DiscountLabel'].map((name) =>
        node.findDeep(name),
      );
      const label = labelOf(variant);
      if (amount) setText(amount, variant.amountText());
      if (discount) discount.active = label !== '';
      if (told) setText(told, label);
    }
  }

  private select(slot: number): void {
    const variant = this.variants[slot];
    if (!variant) return;
    this.variant = variant;
    ShopBuyMode.rest();
    setChecked([this._Select1, this._Select2, this._Select3][slot]);
    const { style, row } = variant;
    const isPicturedByStyle = style && row.type !== goodsType.Coins && row.type !== goodsType.Gem;
    this.showDetails({
      id: Number(row.minuteKey),
      name: style ? goodsName(style) : variant.getName(),
      picture: isPicturedByStyle ? goodsFrame(style) : `goods/${row.iconUrl}`,
      description:
        row.describe && row.describe !== '0' ? textOf(`Shop.${row.describe}`) : textOf(style?.describe ?? ''),
      style,
    });
    showPrice(variant, this);
    this._Terms.active = variant.getBuyType() === ShopBuyType.Money;
  }

  private choose(slot: number): boolean {
    this.select(slot);
    return clack();
  }

  _onSelect1TouchEnd = () => this.choose(0);
  _onSelect2TouchEnd = () => this.choose(1);
  _onSelect3TouchEnd = () => this.choose(2);

  _onBuyBtnTouchEnd(): void {
    if (isPriceShown(this.variant, this)) ShopBuyMode.onGoodsBuy(this.variant.row.productID);
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }

  // What the player owns

  private showOwned(item: BackpackItemInfo): void {
    const use = useOf(item);
    const isBox = isLuckyBox(item);
    this.showDetails({
      id: item.itemID,
      name: (isBox && luckyBoxText(1)) || nameOf(item),
      picture: pictureOf(item),
      description: isBox ? luckyBoxText(use === 'open' ? 3 : 0) : textOf(styleOf(item)?.describe ?? ''),
      style: styleOf(item),
    });
    this.offer(use);
    this.countDown();
  }

  private offer(use?: Use): void {
    const buttons: [GameNode, Use][] = [
      [this._UseBtn, 'use'],
      [this._UsingBtn, 'using'],
      [this._BtnGoToUse, 'go'],
      [this._BtnOpen, 'open'],
    ];
    for (const [button, shownFor] of buttons) button.active = use === shownFor;
    // A box that waits shows what will be possible.
    if (use === 'closed') this._BtnOpen.active = true;
    setUsable(this._BtnOpen, use === 'open');
  }

  private showReward({ rewardId, rewardNum, note }: Reward): void {
    const style = rewardStyle(rewardId);
    if (!style) return;
    this.showDetails({
      id: rewardId,
      name: goodsName(style),
      style,
      picture: goodsFrame(style),
      description: note ?? textOf(style.describe || 'EndlessGfit.Item_Details'),
    });
    setText(this._GoodsCount, amountOf(style, rewardNum));
    this.offer();
  }

  /** What ends while it is looked at is gone. */
  private readonly countDown = (): void => {
    if (!this.node.active) return;
    if ('items' in this.looked) {
      this.showVariants();
      showPrice(this.variant, this);
    }
    const item = this.own;
    if (!item) return;
    const left = amountLeft(item);
    const isTime = useOf(item) !== 'closed' && !left.startsWith('x');
    setText(this._GoodsCount, isTime ? `${textOf('label_text.Item_Duration_Duration')} ${left}` : left);
    if (left === OVER) this.close();
  };

  _onUseBtnTouchEnd(): void {
    const { own } = this;
    this.close();
    if (own) MessageCenter.sendMessage(MessageIDS.MsgID_UseSkin, [own.itemID, true]);
  }

  _onBtnGoToUseTouchEnd(): void {
    if (this.own) goToUse(this.own);
  }

  _onBtnOpenTouchEnd(): void {
    this.close();
    DataModelManager.getModel('BackpackDataModel').openChest();
  }

  // Pages

  _onLeftBtnTouchEnd(): void {
    this.turnTo(this.index - 1);
  }

  _onRightBtnTouchEnd(): void {
    this.turnTo(this.index + 1);
  }

  _onPageTouchStart({ x }: Touch): void {
    this.touchedAt = x;
  }

  /** Pages are turned with a finger, too. */
  _onPageTouchEnd({ x }: Touch): false {
    const way = x - this.touchedAt;
    if (Math.abs(way) > SWIPE) this.turnTo(this.index - Math.sign(way));
    else this.play();
    return false;
  }
}

/** The emoji of a pack, which the player may see for the first time. */
function packOf(id: number): MovingSet | undefined {
  if (!DataModelManager.getModel('GoodsModel').isGoodsType(id, GoodsCfgId.ThemeEmoji)) return undefined;
  const emojis = DataModelManager.getModel('EmojiModel');
  if (!emojis.getEmojiDataById(id)) emojis.HandleEmoji();
  const pack = emojis.getEmojiDataById(id);
  return pack && 'EmoNum' in pack ? pack : undefined;
}

registerComponent('MinutePanel', MinutePanel);
