import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, registerComponent } from '@/engine';
import type { GoodsItems } from './GoodsItems';
import { isPriceShown, labelOf, showPrice } from './showPrice';

/** A product in the shop. */
export class ShopGoodsItem extends BoundComponent {
  _GoodsSprite!: GameNode;
  _GoodsName!: GameNode;
  _BuyBtn!: GameNode;
  _Coin!: GameNode;
  _CurNum!: GameNode;
  _OriginalNum!: GameNode;
  _ADWatchNum!: GameNode;
  _WatchNum!: GameNode;
  _Hint!: GameNode;
  _HintLabel!: GameNode;

  /** The player wants it, or to know more of it. */
  chosen: () => void = () => {};
  looked: () => void = () => {};

  private item?: GoodsItems;

  override onLoad(): void {
    this.schedule(this.countDown, 1);
  }

  init(item: GoodsItems): void {
    this.item = item;
    this.show(item);
  }

  private show(item: GoodsItems): void {
    setFrame(this._GoodsSprite, `goods/${item.row.iconUrl}`);
    setText(this._GoodsName, item.getName());
    showPrice(item, this);
    const label = labelOf(item);
    this._Hint.active = label !== '';
    setText(this._HintLabel, label);
  }

  /** Offers begin and end, and what is given for videos has to wait after each. */
  private readonly countDown = (): void => {
    if (this.item) this.show(this.item);
  };

  _onBuyBtnTouchEnd(): void {
    if (this.item && isPriceShown(this.item, this)) this.chosen();
  }

  _onGroundTouchEnd(): void {
    this.looked();
  }
}
registerComponent('ShopGoodsItem', ShopGoodsItem);
