/*
 * Fills a balloon with the texts and pictures of one kind of item, places it over the spot that
 * was touched, and offers the kind for sale or says whether the seat holds it. ShowWindow stores
 * the kind first, because the mode, the store part and a later purchase all read it from the
 * field. After that, two messages keep the window current: one redraws the offer, the other just
 * the number of cards. A touch on one of the closing nodes ends it, unless the caller's callback
 * claims that touch.
 */
import { sellsItems } from '@/core/const/gameModes';
import { itemKind } from '@/core/const/itemKinds';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import {
  type GameNode,
  type Label,
  type Point,
  registerComponent,
  type Sprite,
  screen,
  type Touch,
} from '@/engine';
import { textOf } from '@/text';
import { faceTheSeat } from './faceTheSeat';

/**
 * The window's declared arguments and ShowWindow share this tuple, so a change of its order
 * reaches both the callers and the destructuring.
 */
type Explanation = readonly [kind: number, seat: number, place: Point, isOther?: (touch: Touch) => boolean];

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /**
     * The kind that is explained, the seat whose bar was touched, and where the bar shows that kind. The last one is told of
     * touches beside the window, and says whether another kind was meant.
     */
    WindowID_PropsUsedExplainPanel: Explanation;
    /**
     * Declared here because this window opens the shop. TypeScript merges such declarations, and a
     * second one of the same key must have the same type.
     */
    WindowID_MysteryShopPanel: undefined;
  }
}

/** From the tip of the arrow to the frame, and from there to the sides of the screen: the cross stands out. */
const ARROW = 12;
const MARGIN = 38;

/** Explains a kind of item, and sells it where there is a store. */
export class PropsUsedExplainPanel extends UIBaseWindow {
  panel!: GameNode;
  title!: Label;
  miniTitle!: Label;
  explainSprite!: Sprite;
  closeNodes!: GameNode[];

  _PropItem!: GameNode;
  _PropIcon!: GameNode;
  _BuyProp!: GameNode;
  _Hint!: GameNode;
  _CarNum!: GameNode;
  _PropNum!: GameNode;
  _Select!: GameNode;
  _NoItemLabel!: GameNode;
  _NoItemText!: GameNode;

  private kind = 0;
  /**
   * Replaced at each opening, also by undefined, so a callback from an earlier opening is not
   * asked again.
   */
  private isOther?: (touch: Touch) => boolean;
  private readonly game = DataModelManager.getModel('GameInfoModel');
  private readonly store = DataModelManager.getModel('GamePropsModel');

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    for (const node of this.closeNodes) {
      node.on('touchend', this.closeUnlessOther, this);
    }
    MessageCenter.addListen(this, this.showCards, MessageIDS.MsgID_UpdateBackpackItemList);
    MessageCenter.addListen(this, this.showStore, MessageIDS.MsgID_UpdatePropBuyInfo);
  }

  private closeUnlessOther(touch: Touch): void {
    // Without a callback the optional call gives undefined, and each touch closes the window.
    if (!this.isOther?.(touch)) this.close();
  }

  override ShowWindow([kind, seat, place, isOther]: Explanation): void {
    super.ShowWindow();
    this.kind = kind;
    this.isOther = isOther;
    // A kind that has no bar entry falls back to the defaults, so the destructuring does not fail
    // on undefined.
    const { texts = '', explains = '', icon = '' } = itemKind(kind)?.bar ?? {};
    this.title.text = textOf(`label_text.Common_Game_Props_GetTipsTitle_${texts}`);
    this.miniTitle.text = textOf(`label_text.Common_Game_Props_ShowTips_${texts}_`);
    this.explainSprite.frame = explains;
    setFrame(this._PropIcon, icon);
    this.showMode(seat);
    this.showStore();
    // The turn has to come before `pointAt`, which converts the place into the window's own
    // coordinates: those depend on its rotation.
    faceTheSeat(this.node);
    this.pointAt(place);
    UIManager.getInstance().HideWindow(windowID.WindowID_ChatPanel);
  }

  /** Stands over a place, as far as the sides of the screen let it. */
  private pointAt(place: Point): void {
    const { panel } = this;
    const { x, y } = this.node.toLocal(place.x, place.y);
    // The furthest the panel's middle may go to either side. With a screen of 720 and a panel of
    // 500 it is 110 - 38 = 72, so a place at x = 200 puts the panel at 72. The panel must be at
    // least 76 narrower than the screen for the two limits to keep their order.
    const most = (screen.width - panel.width) / 2 - MARGIN;
    panel.setPosition(Math.max(-most, Math.min(most, x)), y + ARROW + panel.height / 2);
    // The arrow makes up for what the limit took away, so it still points at the place: 200 - 72 =
    // 128 within the panel.
    this._Select.x = x - panel.x;
  }

  private showMode(seat: number): void {
    const sells = sellsItems(this.game.mode);
    this._PropItem.active = sells;
    this._NoItemLabel.active = !sells;
    const player = DataModelManager.getModel('PlayerInfoModel').getPlayer(seat);
    // A seat without a player counts as holding none.
    const has = (player?.getItemIdPropsCount(this.kind) ?? 0) > 0;
    setText(this._NoItemText, textOf(`label_text.Common_Game_Props_${has ? 'Haved' : 'NotHaved'}`));
  }

  private showStore(): void {
    const offer = this.store.getPropsInfo(this.kind);
    // Store news can arrive while the window is hidden; it is dropped then, since ShowWindow draws
    // this part again. Without an offer for the kind nothing changes here, the number of cards
    // included.
    if (!offer || !this.node.active) return;
    const isLeft = offer.remainNum > 0;
    this._BuyProp.active = this._PropIcon.active = isLeft;
    // The hint takes the place of both the buying part and the icon once the limit is used up:
    // with a limit of 3 and 0 remaining it names the 3.
    this._Hint.active = !isLeft;
    setText(this._Hint, textOf('label_text.Common_Game_item_purchaseoverbuy', { num: offer.limitNum }));
    setText(this._CarNum, String(offer.getPrice()));
    this.showCards();
  }

  private showCards(): void {
    setText(this._PropNum, String(DataModelManager.getModel('BackpackDataModel').cardNum));
  }

  _onBuyPropTouchEnd(): void {
    // Redraws nothing itself and leaves the window open; new numbers appear when the store or
    // backpack message arrives.
    this.store.buyItemInStore(this.kind);
  }

  _onPropCardTouchEnd(): void {
    UIManager.getInstance().ShowWindow(windowID.WindowID_MysteryShopPanel);
  }
}

registerComponent('PropsUsedExplainPanel', PropsUsedExplainPanel);
