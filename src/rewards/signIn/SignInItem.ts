import { GoodsCfgId } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { setUsable } from '@/core/ui/setUsable';
import { getNumUint } from '@/core/util/textOf';
import { BoundComponent, type GameNode, registerComponent, Sprite } from '@/engine';
import { setIcon } from '@/shop/showGoods';
import { textOf } from '@/text';
import type { DayState } from '../days';
import type { SignInDay } from '../SignInModel';

/** One day of the calendar. */
export class SignInItem extends BoundComponent {
  _Day!: GameNode;
  _Amount!: GameNode;
  _Picture!: GameNode;
  _SignInMask!: GameNode;
  _TodayLight!: GameNode;

  /** What a touch of today's cell does. */
  collect = () => {};

  override onLoad(): void {
    this.node.on('click', () => this.collect(), this);
  }

  /** Without a day, or with goods that this version does not know, there is no cell. */
  show(day: SignInDay | undefined, state: DayState): void {
    const goods = DataModelManager.getModel('GoodsModel');
    const style = day && goods.getGoodsStyle(day.ItemID, day.DayIndex);
    this.node.active = !!style;
    if (!day || !style) return;
    const { DayIndex, ItemID, ItemNum } = day;
    const isCoins = goods.isGoodsType(ItemID, GoodsCfgId.Gold);
    setText(this._Day, textOf('DailyBonus.Lobby_Bonus_Day', { num: DayIndex }));
    const name = () => getNumUint(Number(ItemNum), textOf(style.awardName ?? style.name, { num: ItemNum }));
    setText(this._Amount, isCoins ? `x${ItemNum}` : name());
    setIcon(this._Picture.getComponent(Sprite), style);
    this._SignInMask.active = state === 'collected';
    this._Amount.active = state !== 'collected';
    this._TodayLight.active = state === 'today';
    setUsable(this.node, state === 'today');
  }
}
registerComponent('SignInItem', SignInItem);
