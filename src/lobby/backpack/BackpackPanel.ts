/*
 * Lists what the player owns of one kind and watches for things that expire. `choose` is the way
 * to every change of kind: it sets tabs and list size, then `showList` fills the cells from the
 * model. Opening the window also requests fresh data, and the update message draws the list again.
 * Once a second `countDown` refreshes the times; at the first expired item it tells the player,
 * pauses itself and has the data fetched again, and the next `showList` lets it go on.
 */
import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, type Prefab, registerComponent, ScrollView } from '@/engine';
import type { BackpackItemInfo } from '@/shop/BackpackDataModel';
import { isOver, OVER } from '@/shop/timeLeft';
import { textOf } from '@/text';
import { BackpackItem } from './BackpackItem';
import { isEverybodys, isLuckyBox } from './ownedItems';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The kind of goods to begin with; without one, that of the last time. */
    WindowID_BackpackPanel: number | undefined;
  }
}

const { Dice, Bubble, Theme, Prop, ThemeEmoji, LimitEmoji, Gift } = ConstDefine.goodsType;

/** Edges of the list, from the middle of the window. */
const LIST = { top: 341, belowTabs: 257, bottom: -505 };

/** The tabs of each kind of goods with their texts, and what stands there when there is nothing. */
const kinds: {
  /**
   * `tabs` are node names and `names` are text keys, both from the upper tab to the lower one. A
   * second entry in `tabs` means that the lower row is shown.
   */
  readonly [kind: number]: { tabs: readonly string[]; names: readonly string[]; empty: string };
} = {
  [Dice]: {
    tabs: ['_SkinBtn', '_DicTab'],
    names: ['Shop.Shop_Tab_Spin', 'Shop.Shop_Tab_Spin_DiceTab'],
    empty: 'AlertText.Backpack_items_empty',
  },
  [Bubble]: {
    tabs: ['_SkinBtn', '_BubbleTab'],
    names: ['Shop.Shop_Tab_Spin', 'Shop.Shop_Tab_Spin_BubbleTab'],
    empty: 'AlertText.Backpack_items_empty',
  },
  [Theme]: {
    tabs: ['_SkinBtn', '_ThemeTab'],
    names: ['Shop.Shop_Tab_Spin', 'Shop.Shop_Tab_Spin_ThemeTab'],
    empty: 'AlertText.Backpack_items_empty',
  },
  [Prop]: { tabs: ['_PropBtn'], names: ['Shop.Shop_Tab_Items'], empty: 'AlertText.Backpack_items_empty' },
  [ThemeEmoji]: {
    tabs: ['_EmojiBtn', '_ThemeEmojiTab'],
    names: ['ChatEmoji.Emoji', 'ChatEmoji.Theme'],
    empty: 'ChatEmoji.Not_Theme_Emoji',
  },
  [LimitEmoji]: {
    tabs: ['_EmojiBtn', '_LimitEmojiTab'],
    names: ['ChatEmoji.Emoji', 'ChatEmoji.Limited'],
    empty: 'ChatEmoji.Backpack_LimitEmoji_Empty',
  },
  [Gift]: { tabs: ['_GiftBtn'], names: ['ChatEmoji.Gift'], empty: 'ChatEmoji.Backpack_Gift_Empty' },
};

const backpack = () => DataModelManager.getModel('BackpackDataModel');
const windows = () => UIManager.getInstance();

/** What the player owns, kind by kind. */
export class BackpackPanel extends UIBaseWindow {
  _SkinTabs!: GameNode;
  _EmojiTabs!: GameNode;
  _List!: GameNode;
  _ItemGrid!: GameNode;
  _Empty!: GameNode;
  _EmptyText!: GameNode;
  _ShopBtn!: GameNode;

  /** Something that the player owns. */
  cell!: Prefab;

  /**
   * Outlives the closing of the window, so that opening it without a kind returns to the last one.
   */
  private curItemType: number = Dice;
  /** Something has expired, and the list is being asked for again. */
  private isExpired = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    // A hidden window can skip the update, because `ShowWindow` draws the list anyway.
    const redraw = () => this.node.active && this.showList();
    MessageCenter.addListen(this, redraw, MessageIDS.MsgID_UpdateBackpackItemList);
    // What was in a chest is shown in its place.
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_OpenTreasureMsgPara);
    this.schedule(this.countDown, 1);
  }

  override ShowWindow(kind?: number, callback?: (window: GameNode) => void): void {
    super.ShowWindow(kind, callback);
    backpack().getBackpackData();
    // Draws at once with what the model holds now; the answer to the request above comes through
    // the update message.
    this.choose(kind ?? this.curItemType);
  }

  private choose(kind: number): void {
    // A kind without an entry in the table falls back to dice.
    this.curItemType = kinds[kind] ? kind : Dice;
    const { tabs = [] } = kinds[this.curItemType] ?? {};
    for (const name of tabs) setChecked(this.node.findDeep(name));
    this._SkinTabs.active = tabs.includes('_SkinBtn');
    this._EmojiTabs.active = tabs.includes('_EmojiBtn');
    // Without the lower tabs their place belongs to the list.
    const top = tabs.length > 1 ? LIST.belowTabs : LIST.top;
    // With lower tabs the list is 257 + 505 = 762 high, without them 341 + 505 = 846. Position and
    // height change together, so the bottom edge stays at -505.
    this._List.y = top;
    this._List.height = top - LIST.bottom;
    this.showList();
    this._ItemGrid.parent?.getComponent(ScrollView)?.scrollToTop();
  }

  private showList(): void {
    // A new list lets `countDown` run again.
    this.isExpired = false;
    const owned = backpack().getDesignateList(this.curItemType) ?? [];
    // Expired lucky boxes are left out here at once; other expired things stay until the model no
    // longer has them.
    const items = owned.filter((item) => !isLuckyBox(item) || !isOver(item.validTime));
    // The window gets the filtered list, so the index must be counted in that list and not in
    // `owned`.
    const look = (owned: BackpackItemInfo) =>
      windows().ShowWindow(windowID.WindowID_MinutePanel, { owned: items, index: items.indexOf(owned) });
    showEach(this._ItemGrid, this.cell, items, (node, item) => {
      const cell = node.part(BackpackItem);
      cell.initItem(item);
      cell.looked = look;
    });
    // For an empty list `every` is true as well, so the shop button then appears together with the
    // empty text.
    this._Empty.active = items.length === 0;
    // Who has only what everybody has is shown where there is more.
    this._ShopBtn.active = items.every(isEverybodys);
    setText(this._EmptyText, textOf(kinds[this.curItemType]?.empty ?? ''));
  }

  /** Says what has just expired, and asks for what is left. */
  private readonly countDown = (): void => {
    // Without the second check the same expired item would be announced every second until the new
    // list is there.
    if (!this.node.active || this.isExpired) return;
    for (const node of this._ItemGrid.children.filter(({ active }) => active)) {
      const cell = node.getComponent(BackpackItem);
      // Comparing also refreshes the time on the cell. A node without a `BackpackItem` gives
      // undefined and is passed over.
      if (cell?.updateTime() !== OVER) continue;
      // Tab texts and item name are joined from the general to the particular, as in
      // "upper-lower-item".
      const names = [...(kinds[this.curItemType]?.names ?? []).map((key) => textOf(key)), cell.itemName];
      toast(textOf('ChatEmoji.Item_Expired', { value: names.join('-') }));
      this.isExpired = true;
      this.scheduleOnce(this.fetch, 1);
      // One expired item is enough, as the list is fetched whole; cells after it keep their old
      // time until then.
      return;
    }
  };

  private readonly fetch = () => backpack().getBackpackData();

  _onShopBtnTouchEnd(): void {
    this.close();
    windows().openShop(this.curItemType);
  }

  private select(kind: number): boolean {
    this.choose(kind);
    return clack();
  }

  /**
   * An upper tab with a lower row opens one fixed kind of that row: dice here, theme emojis for
   * `_EmojiBtn`.
   */
  _onSkinBtnTouchEnd = () => this.select(Dice);
  _onPropBtnTouchEnd = () => this.select(Prop);
  _onEmojiBtnTouchEnd = () => this.select(ThemeEmoji);
  _onGiftBtnTouchEnd = () => this.select(Gift);
  _onDicTabTouchEnd = () => this.select(Dice);
  _onBubbleTabTouchEnd = () => this.select(Bubble);
  _onThemeTabTouchEnd = () => this.select(Theme);
  _onThemeEmojiTabTouchEnd = () => this.select(ThemeEmoji);
  _onLimitEmojiTabTouchEnd = () => this.select(LimitEmoji);
}
registerComponent('BackpackPanel', BackpackPanel);
