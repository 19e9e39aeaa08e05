import { setText } from '@/core/ui/setText';
import { showEach } from '@/core/ui/showEach';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { openCompliancePanel } from '@/core/util/pages';
import { UITool } from '@/core/util/UITool';
import { type GameNode, type Prefab, registerComponent, Sprite } from '@/engine';
import { type GiftPack, PopGiftBagModel } from '@/shop/PopGiftBagModel';
import { showReward } from '@/shop/showGoods';
import { currentTable, textOf } from '@/text';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The pack's `GiftID`. */
    WindowID_PopGiftBagPanel: string;
  }
}

/** The address of a pack's picture, by language; the English one where a language has none. */
const pictures: { readonly [table: string]: keyof GiftPack } = {
  Hindi: 'HIBgUrl',
  Indonesian: 'INBgUrl',
  French: 'FRBgUrl',
  Arabic: 'ARBgUrl',
  LatinAmericanSpanish: 'LASBgUrl',
  BrazilianPortuguese: 'BPHIBgUrl',
};

/** Sells a gift pack: its picture, or else what is in it, and its price. */
export class PopGiftBagPanel extends UIBaseWindow {
  _Ground!: GameNode;
  _Banner!: GameNode;
  _Rewards!: GameNode;
  _Price!: GameNode;
  _PriceText!: GameNode;
  _Terms!: GameNode;
  _Time!: GameNode;
  _TimeText!: GameNode;

  /** One thing in the pack. */
  cell!: Prefab;

  private pack?: GiftPack;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    this.schedule(this.countDown, 1);
  }

  override ShowWindow(giftID: string, callback?: (window: GameNode) => void): void {
    super.ShowWindow(giftID, callback);
    this.pack = PopGiftBagModel.GetCurWindowInfo(giftID);
    if (!this.pack || !PopGiftBagModel.isLimit(this.pack.LimitID)) {
      this.close();
      return;
    }
    this.countDown();
    this.showRewards(this.pack);
    this.showPicture(this.pack);
  }

  /** What is in the pack stands there until its picture has come, and stays if none comes. */
  private showRewards({ Reward }: GiftPack): void {
    showEach(this._Rewards, this.cell, Reward, (cell, { ItemID, ItemCount }) =>
      showReward(cell, { id: ItemID, count: Number(ItemCount) }),
    );
  }

  private showPicture(pack: GiftPack): void {
    const address = pack[pictures[currentTable()] ?? 'ENBgUrl'] || pack.ENBgUrl;
    this._Banner.active = false;
    this._Ground.active = this._Rewards.active = true;
    if (!address) {
      this.offer(pack);
      return;
    }
    this._Price.active = this._Terms.active = false;
    UIManager.getInstance().showLoading({ showDelay: 0 });
    const end = (hasCome: boolean) => {
      UIManager.getInstance().hideLoading();
      if (!this.isValid || this.pack !== pack) return;
      this._Banner.active = hasCome;
      this._Ground.active = this._Rewards.active = !hasCome;
      if (hasCome) this.fitPicture();
      this.offer(pack);
    };
    UITool.loadIcon(String(address), this._Banner.getComponent(Sprite), {
      successCall: () => end(true),
      failCall: () => end(false),
    });
  }

  /** Makes the picture as large as its place allows. */
  private fitPicture(): void {
    const picture = this._Banner.getComponent(Sprite)?.spriteFrame;
    if (!picture) return;
    const { width, height } = this._Ground;
    const scale = Math.min(width / picture.width, height / picture.height);
    this._Banner.setSize(picture.width * scale, picture.height * scale);
  }

  private offer(pack: GiftPack): void {
    setText(this._PriceText, PopGiftBagModel.ToShowPrice(pack) ?? '');
    this._Price.active = this._Terms.active = true;
  }

  /** Tells how long the pack is still sold; then the window closes. */
  private readonly countDown = (): void => {
    if (!this.node.active || !this.pack) return;
    const { BeginTime, EndTime, IsShowTime } = this.pack;
    if (!PopGiftBagModel.IsShowTime(BeginTime, EndTime)) {
      this.close();
      return;
    }
    const date = EndTime === -1 ? 0 : PopGiftBagModel.TimeFormat(EndTime);
    this._Time.active = IsShowTime && date > 0;
    setText(this._TimeText, textOf('label_text.Gift_Bag_Time', { date }));
  };

  _onPriceTouchEnd(): void {
    if (this.pack) PopGiftBagModel.CheckCountToBuy(this.pack);
    this.close();
  }

  override HideWindow(callback?: () => void): void {
    this.pack = undefined;
    super.HideWindow(callback);
  }

  /** Opens what a purchase is subject to. */
  handler(): void {
    openCompliancePanel();
  }
}
registerComponent('PopGiftBagPanel', PopGiftBagPanel);
