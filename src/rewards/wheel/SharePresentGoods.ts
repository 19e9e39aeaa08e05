import type { GoodsStyle } from '@/core/config/GoodsModel';
import { setText } from '@/core/ui/setText';
import { BoundComponent, type GameNode, registerComponent, Sprite } from '@/engine';
import { setIcon } from '@/shop/showGoods';

/** What stands on a field of the wheel. */
export class SharePresentGoods extends BoundComponent {
  _Count!: GameNode;
  _Picture!: GameNode;

  /** Clockwise from the top, in degrees. */
  angle = 0;
  text = '';

  init(angle: number, text: string, style?: GoodsStyle): void {
    this.angle = angle;
    this.text = text;
    this.node.rotation = angle;
    if (!style) return;
    setText(this._Count, text);
    setIcon(this._Picture.getComponent(Sprite), style);
  }
}
registerComponent('SharePresentGoods', SharePresentGoods);
