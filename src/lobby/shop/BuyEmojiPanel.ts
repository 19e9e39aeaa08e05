import type { ThemePack } from '@/chat/EmojiModel';
import { EmojiCollection } from '@/chat/emoji/EmojiCollection';
import { payIcon } from '@/chat/payIcon';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent } from '@/engine';
import { durationText } from '@/shop/timeLeft';
import { textOf } from '@/text';
import { ShopBuyMode } from './ShopBuyMode';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_BuyEmojiPanel: ThemePack;
  }
}

/** Sells a pack of emoji. */
export class BuyEmojiPanel extends UIBaseWindow {
  _Title1!: GameNode;
  _UseTime!: GameNode;
  _BuyIcon!: GameNode;
  _BuyPrice!: GameNode;
  _EmojiCollection!: GameNode;

  private pack?: ThemePack;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_ShopBuyFinish);
    // Who has too few gems may go to the shop for more.
    MessageCenter.addListen(this, this.close, MessageIDS.MsgID_UpdateShopType);
    this.schedule(this.showPrice, 1);
  }

  override ShowWindow(pack: ThemePack): void {
    super.ShowWindow();
    this.pack = pack;
    const style = DataModelManager.getModel('GoodsModel').getGoodsStyle(pack.EmoId);
    setText(this._Title1, textOf(style?.name ?? ''));
    setText(this._UseTime, textOf('ChatEmoji.Duration', { value: durationText(pack.EmoUseTime / 1000) }));
    const icon = payIcon(pack.EmoBuyType);
    this._BuyIcon.active = icon !== '';
    if (icon) setFrame(this._BuyIcon, icon);
    this.showPrice();
    this._EmojiCollection.getComponent(EmojiCollection)?.ShowEmoji(pack);
  }

  /** Offers begin and end. */
  private readonly showPrice = (): void => {
    if (this.pack) setText(this._BuyPrice, FormatCoins2(this.pack.EmoPrice));
  };

  _onBuyBtnTouchEnd(): void {
    if (this.pack) ShopBuyMode.onGoodsBuy(this.pack.EmoProductID);
  }
}

registerComponent('BuyEmojiPanel', BuyEmojiPanel);
