import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { BoundComponent, type GameNode, instantiate, type Prefab } from '@/engine';
import { isOver } from '@/shop/timeLeft';
import { textOf } from '@/text';
import { GiftCell } from './GiftCell';
import { type GiftChoice, giftForSale, giftMessage, ownGifts } from './giftChoice';

/** The window that gifts are chosen for. */
export interface GiftHost {
  /** Sends a gift by its message; true when it went out. */
  sendGift(message: string): boolean;
}

/** Something in the backpack. */
interface Held {
  itemID: number;
  seq: number;
}

const { Gift, Gem } = ConstDefine.goodsType;
/** The names of the shop's tabs, by their number in the goods table. */
const titles: { readonly [tab: number]: string } = { 1: 'ChatEmoji.Classic', 2: 'ChatEmoji.Royal' };
const USUAL_TITLE = 'ChatEmoji.Classic';
/** Until the backpack is asked for again, when something in it has ended. */
const REFRESH_SECONDS = 1;

const backpack = () => DataModelManager.getModel('BackpackDataModel');

/** Chooses a gift for the chat: from the shop, or from the backpack, whose tab is the last one. */
export class ChatGiftPanel extends BoundComponent {
  _GiftTabs!: GameNode;
  _GiftList!: GameNode;
  _NoGifts!: GameNode;

  tab!: Prefab;

  private host?: GiftHost;
  /** The shop's gifts, by tab. */
  private shelves: GiftChoice[][] = [];
  private current = 0;
  /** The gift that is chosen on each tab. */
  private readonly chosen = new Map<number, GiftChoice>();
  private isRefreshing = false;

  override onLoad(): void {
    MessageCenter.addListen(this, this.HandleGift, MessageIDS.MsgID_UpdateBackpackItemList);
    MessageCenter.addListen(this, this.HandleGift, 'TablesInUse');
    this.schedule(() => this.checkTimes(), 1);
  }

  /** Opens the picker for a window, or closes it. `held` is what to give, when the player comes from his backpack. */
  ShowPanel(isShown: boolean, host = this.host, held?: Held): void {
    this.host = host;
    this.node.active = isShown;
    if (!isShown) return;
    this.HandleGift();
    const gift = held && ownGifts().find(({ id, item }) => id === held.itemID && item?.seq === held.seq);
    if (gift) this.chosen.set(this.ownTab, gift);
    this.chosen.delete(0); // the shop's first gift is chosen anew
    this.onSwitchGift(held ? this.ownTab : 0);
  }

  private get ownTab(): number {
    return this.shelves.length;
  }
  private get gifts(): GiftChoice[] {
    return this.shelves[this.current] ?? ownGifts();
  }
  private get list(): LoopScrow {
    return this._GiftList.part(LoopScrow);
  }

  /** Takes what the shop sells and the player has now. */
  private HandleGift(): void {
    if (!this.node.active) return;
    this.isRefreshing = false;
    const tabs = [...DataModelManager.getModel('GoodsModel').getGiftList()];
    this.shelves = tabs.map(([, styles]) => styles.map(giftForSale));
    const names = [...tabs.map(([tab]) => titles[tab] ?? USUAL_TITLE), 'label_text.Main_Backpack'];
    for (const [index, name] of names.entries()) {
      const tab = this._GiftTabs.children[index] ?? this.addTab(index);
      const label = tab.findDeep('Label');
      if (label) setText(label, textOf(name));
    }
    this.onSwitchGift(this.current);
  }

  private addTab(index: number): GameNode {
    const tab = instantiate(this.tab);
    tab.name = `giftTab${index}`;
    this._GiftTabs.addChild(tab);
    tab.on('toggle', () => {
      clack();
      this.onSwitchGift(index);
    });
    return tab;
  }

  private onSwitchGift(index: number): void {
    this.current = index;
    setChecked(this._GiftTabs.children[index]);
    const { gifts } = this;
    this._NoGifts.active = gifts.length === 0;
    this._GiftList.active = gifts.length > 0;
    this.choose(gifts.find((gift) => this.isChosen(gift)) ?? gifts[0]);
    if (gifts.length > 0) this.list.initData(gifts.length, (_slot, at, cell) => this.show(cell, gifts[at]));
  }

  private show(cell: GameNode, gift?: GiftChoice): void {
    const view = cell.getComponent(GiftCell);
    if (!gift || !view) return;
    view.show(gift, this.current === this.ownTab);
    view.mark(this.isChosen(gift));
    cell.off('click');
    cell.on('click', () => {
      this.choose(gift);
      for (const other of this.list.items) other.getComponent(GiftCell)?.mark(other === cell);
    });
  }

  /** Two entries of the backpack are two gifts, those of the shop one. */
  private isChosen({ id, item }: GiftChoice): boolean {
    const chosen = this.chosen.get(this.current);
    return id === chosen?.id && (this.current !== this.ownTab || item?.seq === chosen.item?.seq);
  }

  private choose(gift?: GiftChoice): void {
    if (gift) this.chosen.set(this.current, gift);
    else this.chosen.delete(this.current);
  }

  _onSendGiftTouchEnd(): void {
    const gift = this.chosen.get(this.current);
    if (!gift) toast(textOf('ChatEmoji.Select_Gift'));
    else if (gift.item && isOver(gift.item.validTime)) {
      toast(textOf('ChatEmoji.Item_Expired', { value: textOf(gift.style.name) }));
    } else if (!gift.item && (gift.style.price ?? 0) > DataModelManager.getModel('PersonalInfoModel').Gem) {
      const tipContent = textOf('ChatEmoji.Not_Enough_Gem');
      UIManager.getInstance().CommonOpenShopAlert({ tipContent, selectGoodType: Gem });
    } else if (this.host?.sendGift(giftMessage(gift))) this.ShowPanel(false);
  }

  _onCloseGiftTouchEnd(): void {
    this.ShowPanel(false);
  }

  /** Tells the player when a gift in his backpack has ended. */
  private checkTimes(): void {
    for (const cell of this.list.items) cell.getComponent(GiftCell)?.updateTime();
    if (this.isRefreshing) return;
    const over = backpack()
      .getDesignateList(Gift)
      ?.find((item) => isOver(item.validTime));
    if (!over) return;
    this.isRefreshing = true;
    const value = over.num > 1 ? `${over.name} x${over.num}` : over.name;
    toast(textOf('ChatEmoji.Item_Expired', { value }));
    this.scheduleOnce(() => backpack().getBackpackData(), REFRESH_SECONDS);
  }
}
