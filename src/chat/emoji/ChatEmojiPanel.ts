/*
 * Runs the emoji picker over a chat: shows a tab for each set of EmojiModel, sends what the player
 * taps through an EmojiHost, and offers packs that are not in the backpack. ShowPanel stores the
 * host and takes the sets; MsgID_UpdateEmojiData takes them again while the picker is open. Both
 * ways end in onSwitchEmoji, which decides from the chosen set what lies below the tabs. A check
 * every second renews the times shown and, once something has ended, has the backpack asked for.
 */
import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setChecked } from '@/core/ui/setChecked';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { BoundComponent, type GameNode, instantiate, type Prefab } from '@/engine';
import { durationText, isOver } from '@/shop/timeLeft';
import { textOf } from '@/text';
import type { EmojiSetEntry, MovingSet, ThemePack } from '../EmojiModel';
import { goodsOf } from '../emojiSets';
import { faceFrame } from '../faces';
import { payIcon } from '../payIcon';
import { EmojiCollection } from './EmojiCollection';

/** The window that emoji are chosen for. */
export interface EmojiHost {
  /** Sends one of the emoji that everybody has; true when it went out. */
  sendFace(index: number): boolean;
  /** Sends an emoji of a set. */
  sendEmoji(set: MovingSet, index: number): boolean;
  /** The player goes to buy a pack. */
  leaveForShop?(): void;
}

const { EmojiType } = ConstDefine;
/** Until the backpack is asked for again, when something in it has ended. */
const REFRESH_SECONDS = 1;

const backpack = () => DataModelManager.getModel('BackpackDataModel');

const nameOf = (id: number): string =>
  textOf(DataModelManager.getModel('GoodsModel').getGoodsStyle(id)?.name ?? '');

/** The emoji that everybody has, those of the packs in the shop, and those that the player was given for a time. */
export class ChatEmojiPanel extends BoundComponent {
  _EmojiTabs!: GameNode;
  _CommonEmoji!: GameNode;
  _EmojiCollection!: GameNode;
  _BuyPanel!: GameNode;
  _BuyIcon!: GameNode;
  _BuyPrice!: GameNode;
  _BuyLabel!: GameNode;
  _EmptyPanel!: GameNode;

  tab!: Prefab;

  private host?: EmojiHost;
  private sets: readonly EmojiSetEntry[] = [];
  private current = 0;
  /** Something has ended, and the backpack is being asked for. */
  private isRefreshing = false;

  private get collection(): EmojiCollection {
    return this._EmojiCollection.part(EmojiCollection);
  }

  override onLoad(): void {
    this.collection.onChosen = (index) => this.onSendDynamicEmojiChat(index);
    for (const [index, face] of this._CommonEmoji.children.entries()) {
      // The place among the children is the number of the face, so this node may hold nothing but
      // faces, in their order. The picker closes only when sendFace returns true.
      face.on('click', () => this.host?.sendFace(index) && this.ShowPanel(false));
    }
    MessageCenter.addListen(this, this.getEmojiTabData, MessageIDS.MsgID_UpdateEmojiData);
    this.schedule(() => this.checkTimes(), 1);
  }

  /** Opens the picker for a window on the tab that was shown last, or closes it. */
  ShowPanel(isShown: boolean, host = this.host): void {
    this.host = host;
    this.node.active = isShown;
    if (isShown) this.getEmojiTabData();
  }

  /** Takes the sets as they are now. */
  private getEmojiTabData(): void {
    // A closed picker ignores updates. ShowPanel makes the node active before it calls this, so
    // opening catches up and also ends a refresh that was answered while the picker was closed.
    if (!this.node.active) return;
    this.isRefreshing = false;
    this.sets = DataModelManager.getModel('EmojiModel').getEmojiData();
    for (const [index, set] of this.sets.entries()) {
      // Tabs are made once and matched by index. That holds because EmojiModel only appends to its
      // list: with three tabs and four sets, just index 3 gets a new one.
      const tab = this._EmojiTabs.children[index] ?? this.addTab(index);
      setFrame(tab.findDeep('Picture'), tabPicture(set));
    }
    this.onSwitchEmoji(this.current);
  }

  private addTab(index: number): GameNode {
    const tab = instantiate(this.tab);
    tab.name = `emojiTab${index}`;
    this._EmojiTabs.addChild(tab);
    tab.on('toggle', () => {
      clack();
      this.onSwitchEmoji(index);
    });
    return tab;
  }

  private onSwitchEmoji(index: number): void {
    this.current = index;
    const set = this.sets[index];
    if (!set) return;
    setChecked(this._EmojiTabs.children[index]);
    const isCommon = set.EmoType === EmojiType.Common;
    // The limited set keeps its tab with nothing in it; then EmoNum is 0 and a notice takes the
    // place of the grid.
    const isEmpty = set.EmoType === EmojiType.Special && set.EmoNum === 0;
    this._CommonEmoji.active = isCommon;
    this._EmptyPanel.active = isEmpty;
    this._EmojiCollection.active = !isCommon && !isEmpty;
    if (!isCommon && !isEmpty) this.collection.ShowEmoji(set);
    // A pack for sale keeps its grid, so its emoji can be looked at before buying. Index 0 serves
    // for the whole pack, because goodsOf uses the index only for limited emoji.
    const isForSale = set.EmoType === EmojiType.Dynamic && !this.isHeld(set, 0);
    this._BuyPanel.active = isForSale;
    if (isForSale) this.showBuyEmojiPanel(set);
  }

  private isHeld(set: MovingSet, index: number): boolean {
    const { type, id } = goodsOf(set, index);
    return backpack().getItemNumById(type, id) > 0;
  }

  // Packs for sale

  private showBuyEmojiPanel({ EmoBuyType, EmoPrice, EmoUseTime }: ThemePack): void {
    const icon = payIcon(EmoBuyType);
    this._BuyIcon.active = icon !== '';
    if (icon) setFrame(this._BuyIcon, icon);
    setText(this._BuyPrice, FormatCoins2(EmoPrice));
    // EmoUseTime is in ms and durationText takes seconds: a pack for 3 days has 259,200,000, which
    // gives 259,200.
    setText(this._BuyLabel, textOf('ChatEmoji.Purchase', { value: durationText(EmoUseTime / 1000) }));
  }

  _onBuyEmojiTouchEnd(): void {
    const set = this.sets[this.current];
    // Asked again at the tap, because the pack may have come into the backpack since the button
    // was shown.
    if (set?.EmoType !== EmojiType.Dynamic || this.isHeld(set, 0)) return;
    this.host?.leaveForShop?.();
    UIManager.getInstance().ShowWindow(windowID.WindowID_BuyEmojiPanel, set);
  }

  // Sending

  private onSendDynamicEmojiChat(index: number): void {
    const set = this.sets[this.current];
    if (!set || set.EmoType === EmojiType.Common) return;
    // The backpack decides, not the time on the cell. Without the goods nothing is sent and the
    // picker stays open, as it does when the host returns false.
    if (!this.isHeld(set, index)) {
      const value = nameOf(goodsOf(set, index).id);
      toast(textOf('ChatEmoji.EmojiExpired', { value }));
    } else if (this.host?.sendEmoji(set, index)) this.ShowPanel(false);
  }

  _onCloseEmojiTouchEnd(): void {
    this.ShowPanel(false);
  }

  // What the player has for a time

  private checkTimes(): void {
    // Stands before the check of isRefreshing, so that the times go on while the backpack is
    // awaited.
    if (this._EmojiCollection.active) this.collection.updateTimes();
    if (this.isRefreshing) return;
    // The search stops at the first set that has ended, so one pass gives one notice. The flag
    // then keeps that notice from coming back every second until getEmojiTabData clears it.
    this.isRefreshing = this.sets.some((set) => tellIfOver(set));
    if (this.isRefreshing) this.scheduleOnce(() => backpack().getBackpackData(), REFRESH_SECONDS);
  }
}

function tabPicture(set: EmojiSetEntry): string {
  const model = DataModelManager.getModel('EmojiModel');
  if (set.EmoType === EmojiType.Common) return faceFrame(0);
  const isPack = set.EmoType === EmojiType.Dynamic;
  return (isPack ? model.getThemeEmojiSprite(set.EmoId) : model.getLimitEmojiSprite()) ?? '';
}

/** Tells the player when a pack, or one of his other emoji, has ended. */
function tellIfOver(set: EmojiSetEntry): boolean {
  // EmoBackPackData is missing for a pack that the player does not have, so such a pack is never
  // reported.
  if (set.EmoType === EmojiType.Dynamic && set.EmoBackPackData && isOver(set.EmoBackPackData.validTime)) {
    UIManager.getInstance().ask({
      alertTitle: textOf('ChatEmoji.TipTitle'),
      mainText: textOf('ChatEmoji.EmojiExpired', { value: nameOf(set.EmoId) }),
      singleText: textOf('AlertText.Button_Common_Yes'),
    });
    return true;
  }
  if (set.EmoType !== EmojiType.Special) return false;
  const isAnyOver = set.EmoSpecialIdList.some(({ SpecialBackPackData }) =>
    isOver(SpecialBackPackData.validTime),
  );
  if (isAnyOver) {
    toast(textOf('ChatEmoji.Limit_Emoji_Expired'));
  }
  return isAnyOver;
}
